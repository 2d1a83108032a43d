import type { Id } from '../values'

/** State of a job position: 1 not published yet, 2 recruiting, 3 closed, 4 refused. */
export type PositionStatus = 1 | 2 | 3 | 4

/** Where a job position is shown: 1 nationwide, 2 in one city. */
export type SettlementType = 1 | 2

interface PositionSummary {
  id: Id
  postName: string
  /** Monthly salary in yuan. If `salaryLow` is -1 or less, it is negotiable. */
  salaryLow: number | string | null
  salaryUp: number | string | null
  /** Required experience and education, such as "1-3年" and "大专". */
  expRequire: string
  minEducation: string
}

/** Names of province, city and district of the workplace. */
interface Workplace {
  province: string
  pcity: string
  city: string
}

/** A job position in lists for job seekers, with its recruiter and company. */
export interface PositionRow extends PositionSummary, Workplace {
  jieshaoName: string | null
  jieshaoHeader: string
  gongsiName: string
}

/** An open job position of a company, with its recruiter. */
export interface CompanyPositionRow extends PositionSummary, Workplace {
  header: string
  name: string
}

export interface PositionForm extends Omit<PositionSummary, 'id'> {
  /** Id of the position's category. `postName` is its name. */
  postId: Id
  /** 1 to 5 keywords. Custom ones have up to 8 characters. */
  skill: string[]
  /** HTML. */
  descr: string
  settlementType: SettlementType
  /** Name of the city in which the position is shown. Empty for nationwide positions. */
  address: string
  /** Code of the city in which the position is shown. Empty for nationwide positions. */
  addressName: string
  pcity?: string
  pcitycode?: string
  /**
   * First and last day on which a nationwide position is shown, such as "2026-04-05". `endDate` is empty if there is no
   * last day.
   */
  startDate: string
  endDate: string
  type: 1
  /** Unused. */
  momey?: string | null
}

export interface PositionDetail extends PositionRow, Omit<PositionForm, 'pcity' | 'type'> {
  type?: number | null
  status: PositionStatus
  /** 1 pinned to the top of lists, 2 will be pinned later. */
  isTop: 0 | 1 | 2
  /** Remaining time at the top of lists, such as "3天". If the position will be pinned later, the first day. */
  remainingTime?: string | null
  companyId: Id
  /** Number of employees, formatted for display. */
  guimo: string
  companyAddress?: string | null
  /** Name of the place on the map. */
  companyAddressName?: string | null
  latitude: number | string
  longitude: number | string
  /** Member id of the recruiter. */
  jieshaoId: Id
  /** Gender of the recruiter: "男", "女" or `null`. */
  xingbie: string | null
}

export interface PositionSearch {
  /** 1 recommended, 2 nearby, 3 newest. */
  fangshi: 1 | 2 | 3
  sousuo: string
  /** Ids of the chosen filter options and job categories. */
  expRequire?: Id[]
  /** Name of the city, or empty for all cities. */
  address: string
  /** List with the code of the city, or empty for all cities. */
  pcity: Id[] | ''
  /** Last known location of the job seeker, or empty. */
  latitude: number | string
  longitude: number | string
  /** From 1. */
  pageNum: number
  pageSize: number
  /** 3 for the job search and urgent jobs, otherwise 1. */
  type: 1 | 3
  /** 1 returns only positions that are pinned to the top of lists. */
  isTop?: 1
  industryId?: 99
  trueTime?: 0
  postId?: 0
}

export interface PositionCategory {
  id: Id
  name: string
}

export interface FilterGroup {
  title: string
  name: string
  salaryRangeList: { id: Id; content: string }[]
}

declare module 'contract' {
  interface Stored {
    /** Set if the first tab for job seekers opens the job search. Otherwise, it opens urgent jobs. */
    zhaogongtype: 'gengduo'
  }
  interface Services {
    'POST CompanyPosition/selectsuoyouzhiwei': { request: PositionSearch; response: PositionRow[] | null }
    /** For the position's own company, `orderMoney` is the price in yuan while a nationwide position isn't paid. */
    'POST CompanyPosition/zhiweixaingqing': {
      request: { zhiweiId: Id }
      response: PositionDetail | null
      map: { orderMoney?: number | string } | null
    }
    /** Open positions of a company. */
    'POST CompanyPosition/searchByCompanyIdAll': { request: { companyId: Id }; response: CompanyPositionRow[] | null }

    /** Creates a position and returns its id. For nationwide positions, `orderMoney` is the price in yuan. */
    'POST CompanyPosition/addZhiwei': {
      request: PositionForm
      response: Id
      map: { orderMoney?: number | string } | null
    }
    /** Send all fields that were loaded, not only the changed ones. Returns the id. */
    'POST CompanyPosition/updateZhiwei': {
      request: PositionForm & { id: Id } & Partial<Omit<PositionDetail, keyof PositionForm>>
      response: Id
    }
    'POST CompanyPosition/delZhiwei': { request: { id: Id }; response: null }
    /** 2 reopens a position, 3 closes it. */
    'POST CompanyPosition/updateStatusById': { request: { id: Id; status: 2 | 3 }; response: null }

    /** Suggested keywords for a position or service. */
    'GET CompanyPosition/getPositionKeyWorkList': { response: string[] | null }
    /**
     * Job categories: `yiji` has all top-level ones, `erji` the subcategories of `id`. `id` is 0 if none is chosen yet.
     */
    'POST resume/selectzhuanye1': {
      form: true
      request: { id: Id }
      response: { yiji: PositionCategory[]; erji: PositionCategory[] }
    }
    /** Options for the lower limit of a salary or price, in yuan. */
    'GET zhaogongxinzi/getAll': { response: { id: Id; money: number | string }[] | null }
    /** Options for the upper limit of a salary or price. `id` is that of the chosen lower limit. */
    'POST zhaogongxinzi/getChildren': { request: { id: Id }; response: { money: number | string }[] | null }
    /** Options to choose from, by `id`: 1 education, 14 experience, 30 company size. */
    'POST shaiXuan/selectBySId': { request: { id: 1 | 14 | 30 }; response: { content: string }[] | null }
    'GET shaiXuan/selectShaiXuanAll': { response: null; map: { salaryRanges: FilterGroup[] } }
  }
}
