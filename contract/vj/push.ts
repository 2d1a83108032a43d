import type { Code, Id } from '../values'
import type { MasterKind } from '../vq/orders'

/** 0 a master's order; otherwise the kind of company: 1 housekeeping, 2 repair. */
type OrderKind = Code<0 | 1 | 2>

/** What a push message carries: it says which page opens, and with what. Any other `type` opens none. */
export type PushPayload =
  /** Services: new orders, for a master or a company. */
  | { type: '1'; isSpecial: OrderKind }
  /** Services: a message by `author`. Without one it opens a list: `flag1` 2 a job seeker's, otherwise the master's, which is told it. */
  | { type: '2'; flag1: Code<number>; author?: Id; shenfen?: number; toshenfen?: number; operationId?: Id }
  /** Services: a notice. */
  | { type: '3' }
  /** Services: a demand order, for the master. */
  | { type: '4'; isSpecial: MasterKind; orderId: Id }
  /** Services: a position, or what a company does by the name that its page has for it. */
  | { type: '5'; pid: Id; zhiweiId?: undefined }
  | { type: '5'; zhiweiId: Id; pid?: undefined }
  /** A thing from the shop, which has no page. */
  | { type: '6'; sid: Id }
  /** Services: an article. */
  | { type: '7'; articleId: Id }
  /** Services: a demand order, for the customer. */
  | { type: '8'; isSpecial: OrderKind; orderId: Id }
  /** Medicine: a home visit, for the patient. */
  | { type: '9'; zvraUpOrderId: Id }
  /** Medicine: a home visit, for the one who makes it. */
  | { type: '10'; zvraUpOrderId: Id }
  /** Business: a message to a boss (2) or an entrepreneur. */
  | { type: '11'; identityLevel: Code<1 | 2> }
  /** Medicine: a patient who waits for the doctor, or for the folk doctor. */
  | { type: '12'; isFolk: Code<0 | 1> }
  /** Family roots: a rite is due in a memorial (1) or an ancestral hall (2), or somebody has come into it. */
  | { type: '13'; hall: Code<1 | 2>; id: Id }
  /** Family roots: an invitation into a hall, else to become relatives. */
  | { type: '14'; hall?: 1 }
  /** Family roots: a message in a group, or from a relative. */
  | { type: '15'; shuju: Id; author?: undefined }
  | { type: '15'; author: Id; shuju?: undefined }
  /** Medicine: a doctor has answered. */
  | { type: '16'; author: Id; toshenfen: number }
  /** Dating: a message; `userType` 2 is a teacher. */
  | { type: '17'; recvId: Id; userType?: Code<number>; teacherId?: Id }

/** What a shared link carries behind its "?": the app is opened with it. */
export interface LaunchArguments {
  /** Children's: 0 a question, 1 a video, 3 a user's page. */
  invitationtype?: Code<0 | 1 | 3>
  /** The same, in the word of the links that the app itself shares. */
  identification?: Code<0 | 1 | 3>
  /** Of that question, video or user, or of the hall into which `leixing` invites. */
  id?: Id
  /** Who wrote the question. */
  authorId?: Id
  /** Who shared it, by their invitation code. */
  invitationuserId?: string
  /** Dating: a post on the square. */
  squareId?: Id
  /** Medicine: an article. */
  zvraId?: Id
  /** Business: a post in the community. */
  frsId?: Id
  /** Invites into the app, by the code of whoever does so. */
  fromcode?: string
  /** Family roots: invites into a memorial (1) or an ancestral hall (2). */
  leixing?: Code<1 | 2>
  inviteUser?: Id
}
