import type { Id } from '../values'
import type { EnterOrder } from '../vj/payments'

/** Orders in the education mini-app. `userId` is the buyer. */
export type EducationOrder =
  | /** A course. */ EnterOrder<'0', '12', { courseId: Id; userId: Id }>
  | /** An article or a video. */ EnterOrder<'0', '13', { knowledgeId: Id; userId: Id }>
  | /** Access to learning material for a number of days (`day`). */ EnterOrder<
      '0',
      '14',
      { day: string; thinkTankId: Id }
    >

declare module 'contract' {
  interface Business {
    /** Returns the order number. */
    'POST dvq/EnterOrder/createOrder': { request: EducationOrder; response: string }
    'POST dvq/EnterOrder/payEnterOrder': {
      /** 2 WeChat Pay, 3 Alipay. */
      request: { payType: '2' | '3'; orderNumber: string }
      response: { payinfo: string }
    }
  }
}
