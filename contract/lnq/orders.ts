import type { Code, Id } from '../values'

/** 1 Alipay, 2 WeChat Pay, 4 coins, 5 coins and Alipay, 6 coins and WeChat Pay. */
export type PayType = 1 | 2 | 4 | 5 | 6

/** A membership, a matchmaker's fee or leads, to be paid. */
export interface Order {
  /** Yuan, after the discount. */
  total: number | string
  /** Yuan, before the discount. */
  yuanjia?: number | string | null
  /** What is bought. */
  title: string
  /** 2 paid. */
  status: number | string
  /** 2: ask `/order/query` whether it is paid. */
  payStatus?: number | string | null
  /** The number that the buyer sees. */
  outTradeNo?: string | null
  createDate?: string | null
}

/** How far the user's coins pay an order. */
export interface CoinCover {
  coinNum: number
  /** Yuan still due; 0 when the coins are enough. */
  rmb: number | string
}

/** What the payment app needs. */
export interface PayReply {
  payType: Code<PayType>
  /** The signed order, for Alipay. */
  alipayString?: string | null
  /** This and what follows: for WeChat Pay. */
  prepayId?: string | null
  /** Unix seconds. */
  timeStamp?: string | number | null
  nonceStr?: string | null
  /** "prepay_id=" and `prepayId` when missing. */
  package?: string | null
  /** Some backends call `package` and `paySign` so. */
  packageValue?: string | null
  sign?: string | null
  /** "RSA" when missing. */
  signType?: string | null
  paySign?: string | null
}

/** A way to pay the fee of a role. */
export interface PayWay {
  /** 1 on. */
  paySwitch: number | string
  /** The picture of a code to scan. */
  codeUrl?: string | null
}

/** A bank account that takes transfers. */
export interface PayeeAccount {
  cardId?: Id | null
  bank: string
  /** Whose account it is. */
  bankName: string
  cardNo: string
  bindTel?: string | null
}

declare module 'contract' {
  interface Dating {
    'GET /order/getById/:id': { answer: Order }
    /** Code 5000: too few coins; 9999: coins can't be used. */
    'GET /user/coinCount': { ask: { orderId: Id }; answer: CoinCover }
    /** Null after a payment with coins alone; codes 5000 and 9999 as above. */
    'POST /order/pay': { query: { orderId: Id; payType: PayType }; answer: PayReply | null }
    /** The backend asks the payment provider; 2 paid. */
    'POST /order/query': { query: { orderId: Id }; answer: { status: number | string } | null }

    /** `paymentWay`: 1 payment apps, 2 codes to scan and transfers; `userType`: 3 matchmaker. */
    'GET /param/paywayList': { ask: { paymentWay: '1' | '2'; userType: string }; answer: PayWay[] | null }
    'GET /wallet/bankcardList': { answer: PayeeAccount[] | null }
    /** Pictures of a transfer, one to nine addresses. */
    'POST /order/transImgList': { ask: { orderId: Id; transImgs: string[] }; answer: null }
  }
}
