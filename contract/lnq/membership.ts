import type { Code, Id } from '../values'
import type { Page, PageAsk } from './profiles'

/** 1 gold, 2 platinum, 3 diamond. */
export type GradeId = Code<1 | 2 | 3>

/** What a grade is called and brings. */
export interface Grade {
  id: Id
  gradeId: GradeId
  gradeName: string
  /** Benefits, joined by "|". */
  gradeInfo: string
  /** Yuan a year; the prices of `/vip/vipPrice` go first. */
  price?: number | string | null
  /** The list price, shown struck through. */
  yuanjia?: number | string | null
}

/** What a grade costs. */
export interface GradePrice {
  /** What `/vip/buyVip` takes; for a grade that has no price here, the grade's `id`. */
  costId: Id
  costCode: 'GOLD_VIP_FEE' | 'PLATINUM_VIP_FEE' | 'DIAMOND_VIP_FEE'
  /** Yuan a year. */
  price: number | string
  yuanjia?: number | string | null
}

/**
 * The own membership. The grade lies under `isMember` too, as a number, 0 without one. The app event
 * `memberInfoUpdated`, without data, says that it may have changed.
 */
export interface Membership {
  vipId: Id
  gradeId: GradeId
  /** "2026-04-05 00:00:00" */
  expireDate?: string | null
}

/** What the grade of a user permits. */
export interface MemberRights {
  /** How many users an exact search finds. */
  userNum?: number | null
  /** 1: may consult ordinary teachers. */
  teacher?: number | string | null
  /** 1: may consult gold teachers. */
  goldTeacher?: number | string | null
}

/** Coins gained or spent. */
export interface CoinMove {
  detailsId: Id
  /** What for. */
  name: string
  createDate: string | number
  /** 1 spent, 2 gained, 3 taken back. */
  coinType: Code<1 | 2 | 3>
  /** As it is shown. */
  coinNum: number | string
}

declare module 'contract' {
  interface Dating {
    'GET /grade/list': { answer: Grade[] }
    'GET /vip/vipPrice': { answer: GradePrice[] }
    /** Null without a membership. */
    'GET /vip/myVipInfo': { answer: Membership | null }
    'POST /vip/userPermission': { answer: MemberRights }
    /** Makes an order; `agree`: to the terms of recharging. */
    'POST /vip/buyVip': {
      query: { costId: Id; agree: true; price: number | string }
      answer: { order: { orderId: Id } }
    }

    /** `today`: gained today. */
    'GET /coin/myCoin': { answer: { balance: number; today: number } }
    'POST /coin/myCoinDetailsPage': { ask: PageAsk; answer: Page<CoinMove> }
  }
}
