import type { Id } from '../values'
import type { EnterOrder } from '../vj/payments'
import type { CareKind } from './care'

/** 2 WeChat Pay, 3 Alipay. */
export type CarePayType = '2' | '3'

type CarePayment<Kind extends string, Paid> = EnterOrder<Kind, Kind, { payMethod: CarePayType } & Paid>

/** A patient's payment for a consultation or home visit, or for an additional fee (11). */
export type CareOrder = CarePayment<`${CareKind}`, { zvraUpServiceRecordId: Id }> | CarePayment<'11', { sessionId: Id }>

declare module 'contract' {
  interface Business {
    /** Returns the order number. */
    'POST zvra/EnterOrder/createOrder': { request: CareOrder; response: string }
    'POST zvra/EnterOrder/payEnterOrder': {
      request: { payType: CarePayType; orderNumber: string }
      /** `payinfo` is passed unchanged to WeChat Pay or Alipay. */
      response: { payinfo: string }
    }
  }
}
