import type { Id } from '../values'
import type { EnterOrder } from './payments'

/** Who an account belongs to, as on the identity card. That there is a record counts as proof, whatever its status. */
export interface RealNameRecord {
  name?: string | null
  /** The number of the card. */
  idCard?: string | null
  sex?: '男' | '女' | null
  /** The day of birth, in any form that parses as a date. */
  birth?: string | null
  /** Addresses of the pictures: the side with the portrait, the side with the emblem. */
  positiveIdentity?: string | null
  negativeIdentity?: string | null
  /** 1 approved; any other number: not. */
  status: number
  /** Its fee is paid, and it is being looked at. Not every backend tells. */
  isUnderReview?: boolean
}

/** What somebody hands in. */
export interface RealNameForm {
  positiveIdentity: string
  negativeIdentity: string
  name: string
  /** The number of the card; the record calls it `idCard`. */
  card: string
}

/** What a picture of the portrait side says. */
export interface IdCardText {
  name: string
  idCard: string
}

/** What the verification costs, in yuan. */
export interface RealNameFee {
  /** The verification's id; the order of the fee names it. */
  id: Id
  money: string
  /** Before the discount. */
  yuanjia: string
}

/** The order of the fee. `payMethod`: "2" WeChat Pay, "3" Alipay. */
export type RealNameFeeOrder = EnterOrder<'12', '12', { payMethod: '2' | '3'; id: Id }>

declare module 'contract' {
  interface Account {
    /** Code 200 with the record; another code or no data: not verified. */
    'POST getRenzhengByPhone': { answer: RealNameRecord | null }
    /** Reads the picture at this address. */
    'POST orcCard': { ask: Pick<RealNameForm, 'positiveIdentity'>; answer: IdCardText | null }
    'POST renzheng': { ask: RealNameForm; answer: RealNameFee }
    /** Answers the order's number. */
    'POST enterorder/createOrder': { ask: RealNameFeeOrder; answer: string | null }
    'POST enterorder/payEnterOrder': {
      ask: { payType: '2' | '3'; orderNumber: string }
      /** What the platform's payment takes. */
      answer: { payinfo: string } | null
    }
  }
  interface Business {
    /** Teachers verify themselves here as well, without a fee. */
    'POST dvq/user/orcCard': { ask: Pick<RealNameForm, 'positiveIdentity'>; answer: IdCardText | null }
    'POST dvq/user/renzheng': { ask: RealNameForm; answer: null }
  }
}
