import type { Id } from '../values'
import type { EnterOrder } from '../vj/payments'
import type { CareKind } from './care'

/** How a patient pays: 2 WeChat Pay, 3 Alipay. */
export type CarePayType = '2' | '3'

type CarePayment<Kind extends string, Paid> = EnterOrder<Kind, Kind, { payMethod: CarePayType } & Paid>

/**
 * What patients pay for, told by `role` and `type` alike: a consultation or a home visit, by the id of its `CareRecord`,
 * or what the provider asks for in a consultation beyond the fee (11), by the id of its chat.
 */
export type CareOrder = CarePayment<`${CareKind}`, { zvraUpServiceRecordId: Id }> | CarePayment<'11', { sessionId: Id }>

declare module 'contract' {
  interface Business {
    /** Answers the order's number. */
    'POST zvra/EnterOrder/createOrder': { ask: CareOrder; answer: string }
    'POST zvra/EnterOrder/payEnterOrder': {
      ask: { payType: CarePayType; orderNumber: string }
      /** What the platform's payment takes. */
      answer: { payinfo: string }
    }
  }
}
