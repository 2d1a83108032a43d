import type { Id, Listed, Yuan } from '../values'
import type { EnterOrder } from '../vj/payments'

/** 2 WeChat Pay, 3 Alipay. */
type PlatformPayType = '2' | '3'
/** 1 bank transfer, 4 transfer by QR code. */
type TransferPayType = '1' | '4'

/** A paid period that the user can choose, with its price. */
export interface PaidTerm {
  /** Label such as "30天". */
  data: string
  money: Yuan
}

/** Period in which an advertisement is shown or pinned. */
export interface AdTerm {
  /** Such as "2026-12-23 09:05:00". */
  startTime: string
  /** Such as "2026-12-30 09:05:00". */
  endTime: string
  /** Chosen period, such as "7天". */
  days: string
  adsPublishId: Id | null
  payMethod: PlatformPayType
}

/** Payment for joining as an advertiser or, if `adsId` is `null`, for more questions to the assistant. */
export interface AdFee {
  payMethod: PlatformPayType
  adsId: Id | null
}

export type BusinessOrder =
  /** Publishes an entrepreneur's offer. `dateChoice` is the chosen period, such as "30天". */
  | EnterOrder<'0', '1', { dateChoice: string; entrepreneurId: Id }>
  /** Publishes a boss's search for a partner. Its id is sent as `companyId`. */
  | EnterOrder<'0', '2', { dateChoice: string; companyId: Id }>
  /** Publishes an advertisement (3) or a brand promotion (15), or pins either to the top of lists (4). */
  | EnterOrder<'0', '3' | '4' | '15', AdTerm>
  | EnterOrder<'0', '4', AdFee>

/** A QR code for transfers. */
export interface ReceivingCode {
  name: string
  /** URL of the picture. */
  tupian: string
}
/** A bank account for transfers. */
export interface ReceivingAccount {
  name: string
  /** Account number. */
  kaihu: string
  /** Name of the bank. */
  yinhangka: string
}

declare module 'contract' {
  interface Business {
    /** Periods for which an entrepreneur can publish an offer, with their prices. */
    'GET api/entrepreneur/money/:id': { response: PaidTerm[] }
    /** Periods for which a boss can publish a search for a partner, with their prices. */
    'GET vaxicompanyneed/money/:id': { response: PaidTerm[] }
    'GET weixinzhifubao/page': { request: { page: 1; limit: number }; response: Listed<ReceivingCode> }
    'GET shoukuan/page': { request: { page: 1; limit: number }; response: Listed<ReceivingAccount> }

    /** Returns the order number. */
    'POST vaxienterorder/createOrder': { request: BusinessOrder; response: string }
    'POST vaxienterorder/payEnterOrder': {
      /**
       * `payType` 5 pays with the caller's coins. `prove` holds the URLs of transfer screenshots, each followed by a
       * comma.
       */
      request:
        | { payType: PlatformPayType | '5'; orderNumber: string }
        | { payType: TransferPayType; orderNumber: string; prove: string }
      response: { payinfo: string } | null
    }
  }
}
