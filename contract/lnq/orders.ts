import type { Code, Id } from '../values'

/** 1 Alipay, 2 WeChat Pay, 4 coins, 5 coins and Alipay, 6 coins and WeChat Pay. */
export type PayType = 1 | 2 | 4 | 5 | 6

export interface Order {
  /** In yuan, after the discount. */
  total: number | string
  /** In yuan, before the discount. */
  yuanjia?: number | string | null
  title: string
  /** 2 if paid. */
  status: number | string
  /** 2 if the app has to check the payment with `/order/query`. */
  payStatus?: number | string | null
  /** Order number to show. */
  outTradeNo?: string | null
  createDate?: string | null
}

/** The part of an order that the user's coins can pay. */
export interface CoinShare {
  coinNum: number
  /** Remaining amount in yuan, 0 if the coins are enough. */
  rmb: number | string
}

/** Parameters for the payment app. Alipay needs `alipayString`, WeChat Pay the other fields. */
export interface PaymentParameters {
  payType: Code<PayType>
  /** Signed order for Alipay. */
  alipayString?: string | null
  prepayId?: string | null
  /** Unix time in seconds. */
  timeStamp?: string | number | null
  nonceStr?: string | null
  /** Defaults to `packageValue`, or else to `prepayId` with the prefix "prepay_id=". */
  package?: string | null
  packageValue?: string | null
  /** Used if there is no `paySign`. */
  sign?: string | null
  /** Defaults to "RSA". */
  signType?: string | null
  paySign?: string | null
}

/** A payment method for fees, for example when a user becomes a matchmaker. */
export interface PaymentOption {
  /** 1 if the payment method is available. */
  paySwitch: number | string
  /** URL of a QR code. */
  codeUrl?: string | null
}

export interface PayeeAccount {
  cardId?: Id | null
  bank: string
  /** Name of the account holder. */
  bankName: string
  cardNo: string
  bindTel?: string | null
}

declare module 'contract' {
  interface Dating {
    'GET /order/getById/:id': { response: Order }
    /** Returns how much of an order coins can pay. Codes: 5000 too few coins, 9999 coins can't be used. */
    'GET /user/coinCount': { request: { orderId: Id }; response: CoinShare }
    /** Returns `null` if coins paid the whole order. Codes: 5000 too few coins, 9999 coins can't be used. */
    'POST /order/pay': { query: { orderId: Id; payType: PayType }; response: PaymentParameters | null }
    /** Checks the payment with the provider. Returns status 2 if it is paid. */
    'POST /order/query': { query: { orderId: Id }; response: { status: number | string } | null }

    /** `paymentWay`: 1 payment apps, 2 QR codes and transfers. `userType` 3 stands for matchmakers. */
    'GET /param/paywayList': { request: { paymentWay: '1' | '2'; userType: string }; response: PaymentOption[] | null }
    'GET /wallet/bankcardList': { response: PayeeAccount[] | null }
    /** Submits one to nine URLs of transfer screenshots. */
    'POST /order/transImgList': { request: { orderId: Id; transImgs: string[] }; response: null }
  }
}
