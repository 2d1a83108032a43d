import type { Code, Id } from '../values'
import type { Page, PageQuery } from './profiles'

/** 1 gold, 2 platinum, 3 diamond. */
export type GradeId = Code<1 | 2 | 3>

export interface Grade {
  id: Id
  gradeId: GradeId
  gradeName: string
  /** Benefits, separated by "|". */
  gradeInfo: string
  /** Price per year in yuan. Prices from `/vip/vipPrice` take precedence. */
  price?: number | string | null
  /** List price, shown crossed out. */
  yuanjia?: number | string | null
}

export interface GradePrice {
  /** Needed to buy the membership. */
  costId: Id
  costCode: 'GOLD_VIP_FEE' | 'PLATINUM_VIP_FEE' | 'DIAMOND_VIP_FEE'
  /** Price per year in yuan. */
  price: number | string
  yuanjia?: number | string | null
}

export interface Membership {
  vipId: Id
  gradeId: GradeId
  /** Such as "2026-04-05 00:00:00". */
  expireDate?: string | null
}

export interface MemberRights {
  /** Maximum number of users that a search returns. */
  userNum?: number | null
  /** 1 if the user may ask ordinary teachers for relationship advice. */
  teacher?: number | string | null
  /** 1 if the user may ask gold-level teachers for relationship advice. */
  goldTeacher?: number | string | null
}

export interface CoinEntry {
  detailsId: Id
  name: string
  createDate: string | number
  /** 1 spent, 2 received, 3 refunded. */
  coinType: Code<1 | 2 | 3>
  /** Formatted for display. */
  coinNum: number | string
}

declare module 'contract' {
  interface Dating {
    'GET /grade/list': { response: Grade[] }
    'GET /vip/vipPrice': { response: GradePrice[] }
    /** Returns `null` without a membership. */
    'GET /vip/myVipInfo': { response: Membership | null }
    'POST /vip/userPermission': { response: MemberRights }
    /** Creates an order. `agree` accepts the terms of payment. */
    'POST /vip/buyVip': {
      query: { costId: Id; agree: true; price: number | string }
      response: { order: { orderId: Id } }
    }

    /** `today` is the number of coins received today. */
    'GET /coin/myCoin': { response: { balance: number; today: number } }
    'POST /coin/myCoinDetailsPage': { request: PageQuery; response: Page<CoinEntry> }
  }
}
