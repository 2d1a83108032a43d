import type { Code, Id } from '../values'
import type { Countdown } from './orders'
import type { PaymentOrder } from './payments'

/** Parameters with which the app opens WeChat Pay or Alipay. Empty for other payment methods. */
export type PlatformOrder = string | object | null

/** Payment method for orders by customers: balance, WeChat Pay or Alipay. */
export type PayWord = 'yue' | 'wxpay' | 'alipay'

/**
 * A purchase by a master or company. `money` is in yuan. `role` is the buyer: 1 recruiting company, 2 master, 3
 * housekeeping company, 4 repair company.
 */
export type EnterOrder = { money: number | string } & (
  | {
      /** Purchase of a customer's phone number. `woId` is the customer's order, `score` the price in points. */
      type: '1'
      role: '2'
      params: { score: number | string; woId: Id }
    }
  | {
      /** Purchase of a listing for the company `caId`, for a number of days. */
      type: '2'
      role: '3' | '4'
      params: { caId: Id; days: number | string }
    }
  | {
      /** Purchase of days at the top of lists for the position `zwId`. */
      type: '3'
      role: '1'
      params: { zwId: Id } & TopPlacement
    }
  | {
      /** Purchase of days at the top of lists for the service `fwId`. `role` is 3 for repair companies, too. */
      type: '4'
      role: '3'
      params: { fwId: Id } & TopPlacement
    }
)

interface TopPlacement {
  /** Start of the time at the top of lists, such as "2026-12-24 00:00:00". */
  startTime: string
  days: string
}

export interface DayPrice {
  id: Id
  intro: string
  /** In yuan. */
  money: number | string
  days: number | string
}

export interface TransferAccount {
  name: string
  /** URL of the QR code for transfers to this account. */
  tupian: string
}

declare module 'contract' {
  interface Services {
    /** Returns the order number. For a customer's phone number (`type` 1), `map` is the time left to pay. */
    'POST enterOrder/createOrder': { request: EnterOrder; response: string; map: Countdown | null }
    /** `payType`: 1 balance, 2 WeChat Pay, 3 Alipay, 4 transfer, 5 points. */
    'POST enterOrder/payWaiterOrder': {
      request: {
        payType: `${1 | 2 | 3 | 4 | 5}`
        orderNumber: string
        /** Up to 6 comma-separated URLs of screenshots that prove a transfer. */
        prove?: string
        /** Price in yuan or points. Only sent when a master buys a customer's phone number. */
        paymoney?: number | string
        /** The six-digit pay password if the user pays from the balance, otherwise empty or missing. */
        password?: string
      }
      response: PlatformOrder
    }
    /** Cancels the purchase of a customer's phone number, so that others can take the order. */
    'POST enterOrder/endOrder': { request: { orderNumber: string }; response: null }
    /**
     * Prices by number of days. `type`: 2 listing of a housekeeping company, 3 listing of a repair company, 4 position
     * at the top of lists, 5 service at the top of lists.
     */
    'GET companyTimeLimitMoney/getList': { request: { type: 2 | 3 | 4 | 5 }; response: DayPrice[] | null }
    'GET weixinzhifubao/searchList': { response: TransferAccount[] | null }
    /** Price that a master pays for a customer's phone number, in yuan or points. */
    'GET parameter/getByKey': {
      request: { key: 'waiter_unlock_order_info_money' | 'waiter_unlock_order_info_score' }
      response: { value: number | string }
    }

    /** Pays the deposit for an order of a service at home. `userid` is the caller. */
    'POST member/fuwudingjin': {
      request: {
        paymoney: number | string
        /** The six-digit pay password if the user pays from the balance, otherwise empty. */
        paypassword: string
        paytype: PayWord
        userid: Id
        orderid: Id
        wxcode: ''
      }
      response: PlatformOrder
    }
    /** Pays the final amount for a service at home. */
    'POST member/payWaiterOrder': {
      request: {
        paymoney: number | string
        /** The six-digit pay password if the user pays from the balance, otherwise empty. */
        paypassword: string
        paytype: PayWord
        worderid: Id
      }
      response: PlatformOrder
    }
    /** Pays the registration fee of a master. `paymentMethod`: 1 balance, 2 WeChat Pay, 3 Alipay. */
    'POST shifuorder/zhifushifujiedan': {
      request: {
        orderNumber: string
        paymentMethod: Code<1 | 2 | 3>
        /** The six-digit pay password if the user pays from the balance, otherwise empty. */
        paypassword: string
      }
      response: PaymentOrder
    }
  }
}
