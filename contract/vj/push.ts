import type { Area } from 'records/mini-apps'
import type { Code, Id } from '../values'
import type { MasterKind } from '../vq/orders'

/** Provider of a service at home: 0 master (tradesperson), 1 housekeeping company, 2 repair company. */
type OrderKind = Code<0 | 1 | 2>

export type PushPayload =
  /** Services mini-app: new orders for a master (tradesperson), or orders of a company. */
  | { type: '1'; isSpecial: OrderKind }
  /**
   * Services mini-app: a chat message from `author`. Without `author`, a list of conversations opens, which `flag1`
   * selects.
   */
  | { type: '2'; flag1: Code<number>; author?: Id; shenfen?: number; toshenfen?: number; operationId?: Id }
  /** A notice, by default of the services mini-app. Other backends never send `area`. */
  | { type: '3'; area?: Area }
  /** Services mini-app: an order for a service at home, sent to the master (tradesperson). */
  | { type: '4'; isSpecial: MasterKind; orderId: Id }
  /** Services mini-app: a new position (`pid`), or a new service of a company (`zhiweiId`, despite its name). */
  | { type: '5'; pid: Id; zhiweiId?: undefined }
  | { type: '5'; zhiweiId: Id; pid?: undefined }
  /** An item from a shop. No page opens for it. */
  | { type: '6'; sid: Id }
  /** Services mini-app: an article. */
  | { type: '7'; articleId: Id }
  /** Services mini-app: an order for a service at home, sent to the customer. */
  | { type: '8'; isSpecial: OrderKind; orderId: Id }
  /** Medical mini-app: a home visit, sent to the patient. */
  | { type: '9'; zvraUpOrderId: Id }
  /** Medical mini-app: a home visit, sent to the doctor or nurse. */
  | { type: '10'; zvraUpOrderId: Id }
  /** Business mini-app: a message from `author` to a boss (2) or an entrepreneur (1). */
  | { type: '11'; identityLevel: Code<1 | 2>; author?: Id }
  /** Medical mini-app: a message from the patient `author`, or a new consultation, for a doctor (0) or a folk doctor (1). */
  | { type: '12'; isFolk: Code<0 | 1>; author?: Id }
  /** Family roots mini-app: news from a memorial (`hall` 1) or an ancestral hall (2). */
  | { type: '13'; hall: Code<1 | 2>; id: Id }
  /**
   * Family roots mini-app: an invitation to a memorial or ancestral hall if `hall` is set, otherwise to become
   * relatives.
   */
  | { type: '14'; hall?: 1 }
  /** Family roots mini-app: a message in the group `shuju`, or news from the relative `author`. */
  | { type: '15'; shuju: Id; author?: undefined }
  | { type: '15'; author: Id; shuju?: undefined }
  /** Medical mini-app: a message from a doctor or folk doctor to a patient. */
  | { type: '16'; author: Id; toshenfen: number }
  /** Dating mini-app: a message. `userType` 2 means that it is from an emotion teacher or the customer service. */
  | { type: '17'; recvId: Id; userType?: Code<number>; teacherId?: Id }

/** Query parameters of a shared link that opens the app. */
export interface LaunchArguments {
  /** The payload of the tapped notification, as JSON. Only the app's own notifications use this. */
  push?: string
  /** Children's mini-app: the link opens an article (0), a video (1) or a user page (3). */
  invitationtype?: Code<0 | 1 | 3>
  /** Other name of `invitationtype`, used in links that the app creates. */
  identification?: Code<0 | 1 | 3>
  /** Id of what the link opens, such as an article or an ancestral hall. */
  id?: Id
  /** Children's mini-app: user id of the author if the link opens an article. */
  authorId?: Id
  /** Children's mini-app: invitation code of the user who shared the link. */
  invitationuserId?: string
  /** Id of a post in the dating mini-app. */
  squareId?: Id
  /** Id of an article in the medical mini-app. */
  zvraId?: Id
  /** Id of a post in the business mini-app. */
  frsId?: Id
  /** Invitation code for the registration. */
  fromcode?: string
  /** Family roots mini-app: invitation to a memorial (1) or an ancestral hall (2). */
  leixing?: Code<1 | 2>
  inviteUser?: Id
}
