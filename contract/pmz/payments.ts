import type { Id } from '../values'

/** 1 WeChat Pay, 2 Alipay, 3 wallet, 4 Apple. */
export type PaymentMode = 1 | 2 | 3 | 4

/**
 * 2 article, 4 top-up of the wallet, 5 `BabyOrder`, 7 advertisement, 8 top-up of the advertiser's balance, 17 coins or
 * gifts.
 */
export type OrderType = 2 | 4 | 5 | 7 | 8 | 17

export interface Payment {
  /** In yuan. */
  money: number | string
  /** Id returned when the order was created. */
  orderId: Id
  type: OrderType
  paymentMode: PaymentMode
  /** Number of coins. Only set for orders of coins. */
  coinNum?: number | string
}

export interface WeChatPayment {
  appId: string
  partnerId: string
  prepayId: string
  nonceStr: string
  timeStamp: number | string
  paySign: string
}

/**
 * An order for coins, or for gifts of one type. `giftId`, `giftCount`, `giftName` and `giftImg` are only set for gifts.
 */
export interface GiftOrder {
  userId: Id
  userName: string
  /** Total price in yuan. */
  price: string
  status: 1
  giftId?: Id
  giftCount?: number
  giftName?: string
  giftImg?: string
  /** Popularity points that the gifts bring the receiver. `null` if the order is for coins. */
  renqizhi: number | null
  /** Income that the gifts bring the receiver, in yuan. `null` if the order is for coins. */
  earnings: number | null
}

/** An article that the user is about to buy. */
export interface ArticlePurchase {
  articleId: Id
  /** User id of the reader. */
  userId: Id
  userName: string
  title: string
  /** In yuan. */
  price: number | string
  paymentState: 0
  paymentMode: 3
}

/** An order that another page passes to the payment page. All its fields are sent to the backend. */
export interface BabyOrder {
  /** Amount to pay, in yuan. */
  buyPrice: number | string
  price: number | string
  [field: string]: unknown
}

declare module 'contract' {
  interface Children {
    'POST /pmzGiftOrder/saveDistributor': { request: GiftOrder; response: { id: Id } }
    'POST /pmzArticleEarnings/saveDistributor': {
      request: Omit<ArticlePurchase, 'paymentMode'> & { paymentMode: '1' | '2' | '3' }
      response: { id: Id }
    }
    /** `fangshi` is the payment method. It is missing for payments through Apple. */
    'POST /pmzBabyOrder/save': { request: BabyOrder & { fangshi?: 1 | 2 | 3 }; response: { id: Id } }
    /** Creates an order for a top-up. `type` is the payment method. `orderType`: 4 wallet, 8 advertiser's balance. */
    'POST /pmzUserOrder/save': {
      request: { price: number | string; type: 1 | 2 | 4; userId: Id; orderType: 4 | 8 }
      response: { id: Id }
    }
    /** Pays from the wallet. */
    'POST /pmzUserOrder/balancePay': {
      request: Payment & { paymentMode: 3; payPassword: string }
      /**
       * "", "0" or "200" if the payment has succeeded, "91003" if the balance is too low, "91004" if the pay password
       * is wrong.
       */
      response: { code: string; msg: string }
    }
    'POST /pmzUserOrder/gotoAppPay': { request: Payment & { paymentMode: 1 }; response: WeChatPayment }
    'POST /alipay/getModelOrderInfoSign': { request: Payment & { paymentMode: 2 }; response: { orderStr: string } }
    /**
     * Confirms an order after a payment with WeChat Pay or Alipay. Refused until the payment has reached the backend.
     */
    'POST /pmzUserOrder/pay': { request: Payment & { paymentMode: 1 | 2 }; response: null }
    /** Confirms a top-up of the wallet. Refused until the payment has reached the backend. */
    'POST /pmzUserOrder/topUp': { request: Payment & { type: 4; paymentMode: 1 | 2 | 4 }; response: null }
    /** Confirms a top-up of the advertiser's balance. Refused until the payment has reached the backend. */
    'POST /pmzUserOrder/topUpToAdvertiserEnter': { request: Payment & { type: 8; paymentMode: 1 | 2 }; response: null }
    /** Sends Apple's receipt. An invalid receipt is refused. */
    'POST /pmzUserOrder/applePay': { request: { transactionId: string; payload: string; orderId: Id }; response: null }
  }
}
