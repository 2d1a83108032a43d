import type { Id } from '../values'
import type { Advertiser } from './advertisers'

export interface Distributor {
  distributorId: Id
  invitationCode?: string | null
  /** 0: may withdraw what promotion earned; else that is frozen. */
  ifLiquidation?: number | null
}

/** What a user has earned, in yuan, and as what. */
export interface Earnings {
  pmzVideoGiftEarnings?: number | string | null
  articleEarnings?: number | string | null
  /** With promotion. */
  pmzSellProductEarnings?: number | string | null
  /** Missing when the user doesn't promote. */
  distributorId?: Id | null
  pmzDistributor?: Distributor[] | null
  /** Empty when the user never applied as an advertiser. */
  pmzAdvertiserEnter?: Pick<Advertiser, 'id'>[] | null
}

/** A gift that someone gave to a video. */
export interface GivenGift {
  id: Id
  giftId?: Id | null
  giftName?: string | null
  giveCount: number
  /** Who gave it. */
  createName: string
  /** Who got it. */
  userName?: string | null
  /** 1 exchanged for money; 3: earnings that were paid out, with the state of that in `giftId`, 2 when it was refused. */
  status: number
  /** Popularity that it brings. */
  renqizhi: number
  /** What its receiver gets for it, in yuan. */
  earnings: number | string
  /** "2024-05-12 10:30:00" */
  createTime: string
  /** When it was given or exchanged. */
  updateTime: string
}

/** A paid article that someone bought. */
export interface ArticleSale {
  /** Who bought it. */
  userName: string
  title: string
  /** 4: earnings that were paid out, in which case 2 below means refused. */
  paymentMode: number
  paymentState: number
  /** In yuan. */
  earnings: number | string
  updateTime: string
}

export interface Commission {
  /** 1 the mini-app, 2 a region, 3 gifts, 4 articles, 5 and 6 goods, 99 a VIP's reward; any other is shown as it is. */
  orderType: number | string
  /** 4: it was paid out, as `state` 2 of which was refused. */
  district?: number | null
  state?: number | null
  /** In yuan. */
  commission: number | string
  transactionTime: string
}

/** Money that came into the wallet or left it. */
export interface WalletMove {
  text: string
  /** 4, 8, 9 and 10 are told apart from the rest by their sign. */
  orderType: number
  /** In yuan. */
  price: number | string
  /** 1 WeChat Pay, 2 Alipay, 3 the wallet. */
  type: number
  createTime: string
}

/** Coins that were spent on gifts. */
export interface CoinSpending {
  giftImg?: string | null
  giftName: string
  /** How many gifts. */
  coinConsumeCount: number
  totalCoin: number
  createTime: string
}

/** One page of a month's records. */
export interface MonthPage {
  pageNo: number
  pageSize: number
  /** 1 to 12. */
  month: number
  year: number
}

declare module 'contract' {
  /** What the user's own page leaves for the pages about money. */
  interface Stored {
    /** 1: what promotion earned may be withdrawn; 2: it is frozen. */
    ifLiquidation: 1 | 2
    /** Id of the user's first application as an advertiser. */
    advEnterId: Id
  }
  interface Children {
    'POST /pmzUserOrder/getUserInfo': { answer: Earnings }
    'POST /pmzVideoGift/selectPageEarnings': {
      ask: MonthPage & { userId: Id; status: 1 }
      answer: { list: GivenGift[]; total: number }
    }
    /** `createId` is the author. */
    'POST /pmzArticleEarnings/selectPageEarnings': {
      ask: MonthPage & { createId: Id; status: 0 }
      answer: { list: ArticleSale[]; total: number }
    }
    'POST /pmzDistributionOrder/selectPageEarnings': {
      /** Empty or null when the user doesn't promote. */
      ask: MonthPage & { distributorId: Id | null }
      answer: { list: Commission[]; total: number }
    }
    'POST /pmzUserOrder/selectPage': {
      ask: MonthPage & { userId: Id; status: 1 }
      answer: { list: WalletMove[]; total: number }
    }
    'POST /pmzGiftSendRecord/selectPage': {
      /** From "2024-02-01 00:00:00" to "2024-02-29 23:59:59". */
      ask: { pageNo: number; pageSize: number; type: 1; startTime: string; endTime: string }
      answer: { list?: CoinSpending[] | null; total?: number | null }
    }
    /** Gifts that a user gave (`createId`) or got (`userId`). */
    'POST /pmzVideoGift/selectPage': {
      ask: { pageNo: number; pageSize: number; createId?: Id; userId?: Id }
      answer: { list: GivenGift[]; total: number }
    }
    /** Exchanges a gift for its earnings. */
    'POST /pmzVideoGift/update': { ask: { id: Id; status: 1 }; answer: null }
  }
}
