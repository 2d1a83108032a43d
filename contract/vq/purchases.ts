import type { Code, Id } from '../values'
import type { Countdown } from './orders'
import type { PaymentOrder } from './payments'

/** What the platform payment takes as it is; nothing when the balance or points have paid. */
export type PlatformOrder = string | object | null

/** How an order is paid that customers have given: from the balance, by WeChat Pay or by Alipay. */
export type PayWord = 'yue' | 'wxpay' | 'alipay'

/**
 * Something that masters, companies and enterprises buy, with its price in yuan. `role` says who buys: 1 an enterprise
 * that recruits, 2 a master, 3 a housekeeping company, 4 a repair company.
 */
export type EnterOrder = { money: number | string } & (
  | {
      /** The customer's number. `score`: its price in points. */
      type: '1'
      role: '2'
      params: { score: number | string; woId: Id }
    }
  | {
      /** Days on which a company is listed; `caId` is the company. */
      type: '2'
      role: '3' | '4'
      params: { caId: Id; days: number | string }
    }
  | {
      /** Days above the others: a position, `zwId`. */
      type: '3'
      role: '1'
      params: { zwId: Id } & TopPlacement
    }
  | {
      /** The same for a service, `fwId`; `role` is 3 for repair companies too. */
      type: '4'
      role: '3'
      params: { fwId: Id } & TopPlacement
    }
)

interface TopPlacement {
  /** "2026-12-24 00:00:00", by the phone's clock. */
  startTime: string
  days: string
}

/** So many days for so much. */
export interface DayPrice {
  id: Id
  /** What the choice says. */
  intro: string
  /** In yuan. */
  money: number | string
  days: number | string
}

/** Where a transfer goes. */
export interface TransferAccount {
  name: string
  /** Address of a picture: the code to scan. */
  tupian: string
}

declare module 'contract' {
  interface Services {
    /** The answer is the order's number. With `type` 1, `map` has the time that is left to pay. */
    'POST enterOrder/createOrder': { ask: EnterOrder; answer: string; map: Countdown | null }
    /** `payType`: 1 balance, 2 WeChat Pay, 3 Alipay, 4 transfer, 5 points. */
    'POST enterOrder/payWaiterOrder': {
      ask: {
        payType: `${1 | 2 | 3 | 4 | 5}`
        orderNumber: string
        /** Pictures of a transfer, up to 6 addresses joined by ",". Only with days on which a company is listed. */
        prove?: string
        /** In yuan, or points. This and what follows: only with a customer's number. */
        paymoney?: number | string
        /** Six digits, for the balance; else empty. */
        password?: string
      }
      answer: PlatformOrder
    }
    /** The master doesn't want the customer's number any more. */
    'POST enterOrder/endOrder': { ask: { orderNumber: string }; answer: null }
    /** What days cost: 2 listing a housekeeping company, 3 a repair company; 4 a position, 5 a service above the others. */
    'GET companyTimeLimitMoney/getList': { ask: { type: 2 | 3 | 4 | 5 }; answer: DayPrice[] | null }
    'GET weixinzhifubao/searchList': { answer: TransferAccount[] | null }
    /** What a customer's number costs, in yuan and in points. */
    'GET parameter/getByKey': {
      ask: { key: 'waiter_unlock_order_info_money' | 'waiter_unlock_order_info_score' }
      answer: { value: number | string }
    }

    /** The deposit of a new order. `userid` is the member. */
    'POST member/fuwudingjin': {
      ask: {
        paymoney: number | string
        /** Six digits, for the balance; else empty. */
        paypassword: string
        paytype: PayWord
        userid: Id
        orderid: Id
        wxcode: ''
      }
      answer: PlatformOrder
    }
    /** What the customer pays at the end. */
    'POST member/payWaiterOrder': {
      ask: {
        paymoney: number | string
        /** Six digits, for the balance; else empty. */
        paypassword: string
        paytype: PayWord
        worderid: Id
      }
      answer: PlatformOrder
    }
    /** A new master's fee. `paymentMethod`: 1 balance, 2 WeChat Pay, 3 Alipay. */
    'POST shifuorder/zhifushifujiedan': {
      ask: {
        orderNumber: string
        paymentMethod: Code<1 | 2 | 3>
        /** Six digits, for the balance; else empty. */
        paypassword: string
      }
      answer: PaymentOrder
    }
  }
}
