import type { Id } from '../values'
import type { Payment, PaymentOrder } from './payments'
import type { PositionCategory, PositionDetail, PositionRow, PositionStatus } from './positions'

/** A position as its enterprise sees it. */
export interface OwnPosition
  extends
    Omit<PositionRow, 'province' | 'pcity' | 'city' | 'jieshaoName' | 'jieshaoHeader' | 'gongsiName'>,
    Pick<PositionDetail, 'status' | 'settlementType' | 'isTop' | 'remainingTime'> {
  /** The city where it is shown; empty for the whole country. */
  address: string
  /** City and name of the place where the work is. */
  companyPcity: string
  workAddressName: string
}

/** One of the enterprise's positions about which it may write to a job seeker. */
export interface OfferedPosition
  extends
    Omit<PositionRow, 'jieshaoName' | 'jieshaoHeader' | 'gongsiName'>,
    Pick<PositionDetail, 'settlementType' | 'remainingTime'> {
  /** 5 stands above the others, 6 will do so. */
  status: PositionStatus | 5 | 6
}

/** Someone who looks for such work. */
export interface Talent {
  vitaeId: Id
  memberId: Id
  header?: string | null
  name: string
  /** One line about the person. */
  info: string
  myInfo?: string | null
}

/** So many days during which an enterprise may read who looks for work of one category. */
export interface RecruitingPlan {
  id: Id
  /** The time, as it is shown. */
  name: string
  /** In yuan. */
  money: number | string
}

declare module 'contract' {
  interface Services {
    /** The company's positions: 0 all, 2 recruiting, 5 above the others, 3 closed. */
    'POST Company/selectAll': {
      ask: { companyId: Id; status: 0 | 2 | 3 | 5; type: 1 }
      answer: OwnPosition[] | null
    }
    /** The categories of the enterprise's own positions. Another code than 0 locks the list of talents. */
    'POST jobExpect/getPullPostTypeList': { answer: PositionCategory[] | null }
    /** Who looks for work of one category. Another code than 0: days have to be bought first. */
    'GET vitae/getVitaeList': { ask: { postId: [Id] }; answer: Talent[] | null }
    /** The enterprise's own positions of a category. */
    'GET CompanyPosition/getPositionListByPostId': { ask: { postId: Id }; answer: OfferedPosition[] | null }

    'POST storeAdvertisingPlacement/zglist': { ask: { type: 2 }; answer: RecruitingPlan[] | null }
    /** `pId` is the category, empty without one; `plId` the plan, `oAmount` its price in yuan. No page sets a time. */
    'POST zgorder/createZgOrder': {
      ask: { oAmount: number | string; pId: Id | ''; startTime: ''; endTime: ''; plId: Id }
      answer: { orderId: Id }
    }
    'POST zgorder/zhiFuZsOrder': { ask: { outTradeNo: Id } & Payment; answer: PaymentOrder }
    /** For a position in the whole country. `plId` is empty without a plan. */
    'POST CompanyPosition/zhiFOrderPositionr': { ask: { pId: Id; plId: Id | '' } & Payment; answer: PaymentOrder }
    /** The same for a position in one city. */
    'POST store/zhiFOrderPositionr': { ask: { pId: Id; plId: Id | '' } & Payment; answer: PaymentOrder }
  }
}
