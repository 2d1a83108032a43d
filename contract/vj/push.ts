import type { Id } from '../values'

/** 0 a master's order; otherwise the kind of company: 1 housekeeping, 2 repair. */
type OrderKind = 0 | 1 | 2 | '0' | '1' | '2'

/** What a push message carries; it says which page opens. Any other `type` opens none. */
export type PushPayload =
  /** Services: a new order. */
  | { type: '1'; isSpecial: OrderKind }
  /** Services: a message. `flag1` 2: to a job seeker, otherwise the role whose list opens. */
  | { type: '2'; flag1: number | string }
  /** Services: a notice. */
  | { type: '3' }
  /** Services: a demand order, for the master. */
  | { type: '4'; isSpecial: OrderKind; orderId: Id }
  /** Services: a position. */
  | { type: '5'; pid: Id }
  /** Services: what a company does, by the name that its page has for it. */
  | { type: '5'; zhiweiId: Id }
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
  | { type: '11'; identityLevel: number | string }
  /** Medicine: a patient who waits for the doctor, or for the folk doctor. */
  | { type: '12'; isFolk: 0 | 1 }

/** What a link from the share site hands to the app, behind the "?" of its launch arguments. */
export interface LaunchArguments {
  /** Children's: 0 a question, 1 a video, 3 a user's page. */
  invitationtype?: '0' | '1' | '3'
  /** Of that question, video or user. */
  id?: string
  /** Who wrote the question. */
  authorId?: string
  /** Dating: a post on the square. */
  squareId?: string
  /** Medicine: an article. */
  zvraId?: string
  /** Business: a post in the community. */
  frsId?: string
}
