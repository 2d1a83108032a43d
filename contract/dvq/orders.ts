import type { Id } from '../values'
import type { EnterOrder } from '../vj/payments'

/** What education sells. `userId` is the buyer. */
export type EducationOrder =
  | /** A course. */ EnterOrder<'0', '12', { courseId: Id; userId: Id }>
  | /** An article or a video. */ EnterOrder<'0', '13', { knowledgeId: Id; userId: Id }>
  | /** Days of a think tank; `day` says how many. */ EnterOrder<'0', '14', { day: string; thinkTankId: Id }>

declare module 'contract' {
  interface Business {
    /** Answers the order's number. */
    'POST dvq/EnterOrder/createOrder': { ask: EducationOrder; answer: string }
    'POST dvq/EnterOrder/payEnterOrder': {
      /** 2 WeChat Pay, 3 Alipay. */
      ask: { payType: '2' | '3'; orderNumber: string }
      /** What the platform's payment takes. */
      answer: { payinfo: string }
    }
  }
}
