import type { Id } from '../values'
import type { EnterOrder } from './payments'

/** Identity of the account's owner. */
export interface RealNameRecord {
  name?: string | null
  /** Number of the identity card. */
  idCard?: string | null
  sex?: '男' | '女' | null
  /** Date of birth, such as "1990-05-01". */
  birth?: string | null
  /** URL of a picture of the identity card's side with the portrait. */
  positiveIdentity?: string | null
  /** URL of a picture of the identity card's side with the emblem. */
  negativeIdentity?: string | null
  /** 1 if the user's identity is verified. */
  status: number
  /** Whether the verification fee is paid and the review is pending. */
  isUnderReview?: boolean
}

export interface RealNameForm {
  positiveIdentity: string
  negativeIdentity: string
  name: string
  /** Number of the identity card. */
  card: string
}

/** Text recognised on a picture of an identity card. */
export interface IdCardText {
  /** Missing if it can't be read with certainty. */
  name?: string | null
  idCard: string
}

/** Fee for verifying the user's identity, in yuan. */
export interface RealNameFee {
  /** Id of the verification. Send it with the order for the fee. */
  id: Id
  money: string
  /** Price before the discount. */
  yuanjia: string
}

/** Order for the verification fee. `payMethod`: "2" WeChat Pay, "3" Alipay. */
export type RealNameFeeOrder = EnterOrder<'12', '12', { payMethod: '2' | '3'; id: Id }>

declare module 'contract' {
  interface Account {
    /** Returns code 200 and the caller's identity, or no data if the caller has never applied for verification. */
    'POST getRenzhengByPhone': { response: RealNameRecord | null }
    /** Reads the text on a picture of an identity card. */
    'POST orcCard': { request: Pick<RealNameForm, 'positiveIdentity'>; response: IdCardText | null }
    'POST renzheng': { request: RealNameForm; response: RealNameFee }
    /** Returns the order number. */
    'POST enterorder/createOrder': { request: RealNameFeeOrder; response: string | null }
    'POST enterorder/payEnterOrder': {
      request: { payType: '2' | '3'; orderNumber: string }
      /** `payinfo` is passed unchanged to WeChat Pay or Alipay. */
      response: { payinfo: string } | null
    }
  }
  interface Business {
    /** Reads the text on a picture of a teacher's identity card. */
    'POST dvq/user/orcCard': { request: Pick<RealNameForm, 'positiveIdentity'>; response: IdCardText | null }
    'POST dvq/user/renzheng': { request: RealNameForm; response: null }
  }
}
