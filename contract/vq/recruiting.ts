import type { Id } from '../values'
import type { Payment, PaymentOrder } from './payments'
import type { PositionCategory, PositionDetail, PositionRow, PositionStatus } from './positions'

/** A job position, as its company sees it. */
export interface OwnPosition
  extends
    Omit<PositionRow, 'province' | 'pcity' | 'city' | 'jieshaoName' | 'jieshaoHeader' | 'gongsiName'>,
    Pick<PositionDetail, 'status' | 'settlementType' | 'isTop' | 'remainingTime'> {
  /** City in which the position is shown, or empty for nationwide positions. */
  address: string
  /** City of the workplace. */
  companyPcity: string
  workAddressName: string
}

/** A job position that a company can offer to a job seeker. */
export interface OfferedPosition
  extends
    Omit<PositionRow, 'jieshaoName' | 'jieshaoHeader' | 'gongsiName'>,
    Pick<PositionDetail, 'settlementType' | 'remainingTime'> {
  /** 5 pinned to the top of lists, 6 will be pinned later. */
  status: PositionStatus | 5 | 6
}

/** A job seeker, as recruiters see them. */
export interface Talent {
  vitaeId: Id
  memberId: Id
  header?: string | null
  name: string
  /** Age, experience, education and availability, formatted for display. */
  info: string
  myInfo?: string | null
}

/** Paid period in which a company can see the job seekers of a category. */
export interface RecruitingPlan {
  id: Id
  /** Length of the period, formatted for display. */
  name: string
  /** In yuan. */
  money: number | string
}

declare module 'contract' {
  interface Services {
    /** Job positions of the company: 0 all, 2 recruiting, 5 pinned to the top of lists, 3 closed. */
    'POST Company/selectAll': {
      request: { companyId: Id; status: 0 | 2 | 3 | 5; type: 1 }
      response: OwnPosition[] | null
    }
    /** Job categories in which the company is recruiting. */
    'POST jobExpect/getPullPostTypeList': { response: PositionCategory[] | null }
    /** Job seekers of a category. Returns another code than 0 if the company hasn't paid to see them. */
    'GET vitae/getVitaeList': { request: { postId: [Id] }; response: Talent[] | null }
    /** The company's open positions in a job category. */
    'GET CompanyPosition/getPositionListByPostId': { request: { postId: Id }; response: OfferedPosition[] | null }

    'POST storeAdvertisingPlacement/zglist': { request: { type: 2 }; response: RecruitingPlan[] | null }
    /**
     * Creates an order for access to the job seekers of the category `pId`. `plId` is the chosen period, `oAmount` its
     * price in yuan.
     */
    'POST zgorder/createZgOrder': {
      request: { oAmount: number | string; pId: Id | ''; startTime: ''; endTime: ''; plId: Id }
      response: { orderId: Id }
    }
    'POST zgorder/zhiFuZsOrder': { request: { outTradeNo: Id } & Payment; response: PaymentOrder }
    /** Pays for the nationwide position `pId`. */
    'POST CompanyPosition/zhiFOrderPositionr': { request: { pId: Id; plId: Id | '' } & Payment; response: PaymentOrder }
  }
}
