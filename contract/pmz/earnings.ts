import type { Id } from '../values'
import type { Advertiser } from './advertisers'

export interface Distributor {
  distributorId: Id
  invitationCode?: string | null
  /** 0 if commissions can be withdrawn, otherwise they are frozen. */
  ifLiquidation?: number | null
}

/** The caller's balances from gifts, articles and commissions, in yuan. */
export interface Earnings {
  pmzVideoGiftEarnings?: number | string | null
  articleEarnings?: number | string | null
  /** Balance from commissions. */
  pmzSellProductEarnings?: number | string | null
  /** Missing if the user isn't a promoter. */
  distributorId?: Id | null
  pmzDistributor?: Distributor[] | null
  /** Empty if the user has never applied as an advertiser. */
  pmzAdvertiserEnter?: Pick<Advertiser, 'id'>[] | null
}

export interface GivenGift {
  id: Id
  giftId?: Id | null
  giftName?: string | null
  giveCount: number
  /** Name of the sender. */
  createName: string
  /** Name of the receiver. */
  userName?: string | null
  /**
   * 1 if exchanged for money, 3 if the entry is a payout instead of a gift. A payout with the `giftId` 2 was refused.
   */
  status: number
  /** Popularity points for the receiver. */
  renqizhi: number
  /** In yuan. */
  earnings: number | string
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
  /** Time when the gift was exchanged for money, or else when it was given. */
  updateTime: string
}

export interface ArticleSale {
  /** Name of the buyer. */
  userName: string
  title: string
  /** 4 if the entry is a payout instead of a sale. A payout with the `paymentState` 2 was refused. */
  paymentMode: number
  paymentState: number
  /** In yuan. */
  earnings: number | string
  updateTime: string
}

export interface Commission {
  /**
   * Source of the commission: 1 the mini-app, 2 a region, 3 gifts, 4 articles, 5 and 6 products, 99 reward for a VIP.
   * Any other value is the title to show.
   */
  orderType: number | string
  /** 4 if the entry is a payout instead of a commission. A payout with the `state` 2 was refused. */
  district?: number | null
  state?: number | null
  /** In yuan. */
  commission: number | string
  transactionTime: string
}

/** An entry in the wallet's history. */
export interface WalletMove {
  text: string
  /** 4, 8, 9 and 10 are income, all others expenses. */
  orderType: number
  /** In yuan, without a sign. */
  price: number | string
  /** 1 WeChat Pay, 2 Alipay, 3 wallet, 4 Apple. */
  type: number
  createTime: string
}

/** Coins spent on gifts. */
export interface CoinSpending {
  giftImg?: string | null
  giftName: string
  /** Number of gifts. */
  coinConsumeCount: number
  totalCoin: number
  createTime: string
}

export interface MonthPage {
  pageNo: number
  pageSize: number
  /** 1 to 12. */
  month: number
  year: number
}

declare module 'contract' {
  interface Stored {
    /** 1 if commissions can be withdrawn, 2 if they are frozen. */
    ifLiquidation: 1 | 2
    /** Id of the user's company, if it has applied as an advertiser. */
    advEnterId: Id
  }
  interface Children {
    'POST /pmzUserOrder/getUserInfo': { response: Earnings }
    'POST /pmzVideoGift/selectPageEarnings': {
      request: MonthPage & { userId: Id; status: 1 }
      response: { list: GivenGift[]; total: number }
    }
    /** Income from articles. `createId` is their author. */
    'POST /pmzArticleEarnings/selectPageEarnings': {
      request: MonthPage & { createId: Id; status: 0 }
      response: { list: ArticleSale[]; total: number }
    }
    'POST /pmzDistributionOrder/selectPageEarnings': {
      /** `distributorId` is empty if the user isn't a promoter. */
      request: MonthPage & { distributorId: Id }
      response: { list: Commission[]; total: number }
    }
    'POST /pmzUserOrder/selectPage': {
      request: MonthPage & { userId: Id; status: 1 }
      response: { list: WalletMove[]; total: number }
    }
    'POST /pmzGiftSendRecord/selectPage': {
      /** First and last second of the month, such as "2024-02-01 00:00:00" and "2024-02-29 23:59:59". */
      request: { pageNo: number; pageSize: number; type: 1; startTime: string; endTime: string }
      response: { list?: CoinSpending[] | null; total?: number | null }
    }
    /** Gifts that the caller has sent (`createId`) or received (`userId`). */
    'POST /pmzVideoGift/selectPage': {
      request: { pageNo: number; pageSize: number; createId?: Id; userId?: Id }
      response: { list: GivenGift[]; total: number }
    }
    /** Exchanges a received gift for money. */
    'POST /pmzVideoGift/update': { request: { id: Id; status: 1 }; response: null }
  }
}
