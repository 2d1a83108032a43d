import type { Id } from '../values'

/** 1 WeChat Pay, 2 Alipay, 3 the wallet, 4 Apple. */
export type PaymentMode = 1 | 2 | 3 | 4

/** 2 an article, 4 the wallet's top-up, 5 a baby order, 7 an advertisement, 8 an advertiser's top-up, 17 coins or a gift. */
export type OrderType = 2 | 4 | 5 | 7 | 8 | 17

export interface Payment {
  /** In yuan. */
  money: number | string
  /** What saving the order answered. */
  orderId: Id
  type: OrderType
  paymentMode: PaymentMode
  /** How many coins are bought; only with orders of coins. */
  coinNum?: number | string
}

/** What the platform needs for WeChat Pay. */
export interface WeChatPayment {
  appId: string
  partnerId: string
  prepayId: string
  nonceStr: string
  timeStamp: number | string
  paySign: string
}

/** Coins, or gifts of one kind. */
export interface GiftOrder {
  userId: Id
  userName: string
  /** Of all of them, in yuan. */
  price: string
  status: 1
  /** Missing with coins, as are the count, name and picture. */
  giftId?: Id
  giftCount?: number
  giftName?: string
  giftImg?: string
  /** Popularity and earnings that all of them bring the one who gets them; null with coins. */
  renqizhi: number | null
  earnings: number | null
}

/** What the page that sells a paid article gets, as JSON text in its query `newobj`. */
export interface ArticlePurchase {
  articleId: Id
  /** The reader. */
  userId: Id
  userName: string
  title: string
  /** In yuan. */
  price: number | string
  paymentState: 0
  paymentMode: 3
}

/** What the page that sells a baby order gets, as JSON text in its query `newobj`; further fields pass unchanged. */
export interface BabyOrder {
  /** What is paid, in yuan. */
  buyPrice: number | string
  /** What the button shows, in yuan. */
  price: number | string
  [field: string]: unknown
}

declare module 'contract' {
  interface Children {
    'POST /pmzGiftOrder/saveDistributor': { ask: GiftOrder; answer: { id: Id } }
    'POST /pmzArticleEarnings/saveDistributor': {
      ask: Omit<ArticlePurchase, 'paymentMode'> & { paymentMode: '1' | '2' | '3' }
      answer: { id: Id }
    }
    /** `fangshi` is missing with Apple. */
    'POST /pmzBabyOrder/save': { ask: BabyOrder & { fangshi?: 1 | 2 | 3 }; answer: { id: Id } }
    /** A top-up: 4 of the wallet, 8 of the advertiser's balance. */
    'POST /pmzUserOrder/save': {
      ask: { price: number | string; type: 1 | 2 | 4; userId: Id; orderType: 4 | 8 }
      answer: { id: Id }
    }
    /** Pays from the wallet. */
    'POST /pmzUserOrder/balancePay': {
      ask: Payment & { paymentMode: 3; payPassword: string }
      /** "91003": the balance is too low; "91004": the pay password is wrong; any other code: paid. */
      answer: { code: string; msg: string }
    }
    'POST /pmzUserOrder/gotoAppPay': { ask: Payment & { paymentMode: 1 }; answer: WeChatPayment }
    /** `orderStr` goes to Alipay as it is. */
    'POST /alipay/getModelOrderInfoSign': { ask: Payment & { paymentMode: 2 }; answer: { orderStr: string } }
    /** Settles an order that WeChat Pay or Alipay has confirmed. */
    'POST /pmzUserOrder/pay': { ask: Payment & { paymentMode: 1 | 2 }; answer: null }
    /** Settles a top-up of the wallet once it is confirmed. */
    'POST /pmzUserOrder/topUp': { ask: Payment & { type: 4; paymentMode: 1 | 2 | 4 }; answer: null }
    /** Settles a top-up of the advertiser's balance once it is confirmed. */
    'POST /pmzUserOrder/topUpToAdvertiserEnter': { ask: Payment & { type: 8; paymentMode: 1 | 2 }; answer: null }
    /** Apple's receipt, which the backend has verified before the order counts as paid. */
    'POST /pmzUserOrder/applePay': { ask: { transactionId: string; payload: string; orderId: Id }; answer: null }
  }
}
