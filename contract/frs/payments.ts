import type { Id, Listed, Yuan } from '../values'
import type { EnterOrder } from '../vj/payments'

/** 2 WeChat Pay, 3 Alipay. */
type PlatformPayType = '2' | '3'
/** 1 to an account, 4 by a scanned code. */
type TransferPayType = '1' | '4'

/** For how long an entry is shown. */
export interface PaidTerm {
  /** Its label, such as a number of days. */
  data: string
  money: Yuan
}

/** For how long an advertisement is shown or stays on top. */
export interface AdTerm {
  /** "2026-12-23 09:05:00", as is the end. */
  startTime: string
  endTime: string
  /** The label that was chosen; it begins with the number of days. */
  days: string
  adsPublishId: Id | null
  payMethod: PlatformPayType
}

/** What an ad dealer pays once, or more questions to the assistant; there `adsId` is null. */
export interface AdFee {
  payMethod: PlatformPayType
  adsId: Id | null
}

/**
 * What business sells: the term of a publication (1) or of a need (2), whose id is `companyId`; days of an advertisement
 * (3) or a brand promotion (15), or of either on top (4); and the fee (4). `dateChoice` is the label of a paid term.
 */
export type BusinessOrder =
  | EnterOrder<'0', '1', { dateChoice: string; entrepreneurId: Id }>
  | EnterOrder<'0', '2', { dateChoice: string; companyId: Id }>
  | EnterOrder<'0', '3' | '4' | '15', AdTerm>
  | EnterOrder<'0', '4', AdFee>

/** A code that takes transfers. */
export interface ReceivingCode {
  name: string
  /** Address of the picture. */
  tupian: string
}
/** An account that takes transfers. */
export interface ReceivingAccount {
  name: string
  /** The account's number. */
  kaihu: string
  /** The bank. */
  yinhangka: string
}

declare module 'contract' {
  interface Business {
    /** What a publication can be paid for. */
    'GET api/entrepreneur/money/:id': { answer: PaidTerm[] }
    /** The same for a need. */
    'GET vaxicompanyneed/money/:id': { answer: PaidTerm[] }
    'GET weixinzhifubao/page': { ask: { page: 1; limit: number }; answer: Listed<ReceivingCode> }
    'GET shoukuan/page': { ask: { page: 1; limit: number }; answer: Listed<ReceivingAccount> }

    /** Answers the order's number. */
    'POST vaxienterorder/createOrder': { ask: BusinessOrder; answer: string }
    'POST vaxienterorder/payEnterOrder': {
      /** 5: from the member's coins. `prove` has pictures of the transfer, each with "," behind it. */
      ask:
        | { payType: PlatformPayType | '5'; orderNumber: string }
        | { payType: TransferPayType; orderNumber: string; prove: string }
      /** `payinfo` goes to WeChat Pay or Alipay as it is; the other ways need only `msg`. */
      answer: { payinfo: string } | null
    }
  }
}
