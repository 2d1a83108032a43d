import type { Id } from '../values'

/** 1 not yet open, 2 recruiting, 3 closed, 4 refused. */
export type PositionStatus = 1 | 2 | 3 | 4

/** 1 in the whole country, 2 in one city. */
export type SettlementType = 1 | 2

/** What every list says about a position. */
interface PositionSummary {
  id: Id
  postName: string
  /** In yuan; -1 or less is negotiable, whatever the upper bound says. */
  salaryLow: number | string | null
  salaryUp: number | string | null
  /** The `content` of a choice each. */
  expRequire: string
  minEducation: string
}

/** Names of province, city and district where the work is. */
interface Workplace {
  province: string
  pcity: string
  city: string
}

/**
 * A position as lists show it to job seekers, with its recruiter and company. Its own page takes it as JSON text in the
 * query `people`, and reads the `id` alone.
 */
export interface PositionRow extends PositionSummary, Workplace {
  jieshaoName: string
  jieshaoHeader: string
  gongsiName: string
}

/** One of a company's open positions, with its recruiter. */
export interface CompanyPositionRow extends PositionSummary, Workplace {
  header: string
  name: string
}

/** What the recruiter writes. */
export interface PositionForm extends Omit<PositionSummary, 'id'> {
  /** The second-level category whose name is `postName`. */
  postId: Id
  /** 1 to 5 keywords; typed ones have at most 8 characters. */
  skill: string[]
  /** HTML. */
  descr: string
  settlementType: SettlementType
  /** Name and code of the one city; empty for the whole country. */
  address: string
  addressName: string
  /** The same name and code again. */
  pcity?: string
  pcitycode?: string
  /** "2026-04-05", for the whole country; empty for one city. The last day may be empty too. */
  startDate: string
  endDate: string
  type: 1
  /** No page fills it in. */
  momey?: string | null
}

/**
 * The whole position with its company and its recruiter. To edit one, the recruiter's pages leave it under the storage
 * key `list`; the form takes it from there and removes the key.
 */
export interface PositionDetail extends PositionRow, Omit<PositionForm, 'pcity' | 'type'> {
  type?: number | null
  status: PositionStatus
  /** 1 stands above the others, 2 will do so. */
  isTop: 0 | 1 | 2
  /** How long it stands there, in words; null when it neither does nor will. */
  remainingTime?: string | null
  companyId: Id
  /** How many work in the company, in words. */
  guimo: string
  companyAddress?: string | null
  /** What people call the place. */
  companyAddressName?: string | null
  latitude: number | string
  longitude: number | string
  /** The recruiter's member id, and "男", "女" or nothing. */
  jieshaoId: Id
  xingbie: string | null
}

/** What a job seeker looks for. */
export interface PositionSearch {
  /** 1 recommended, 2 nearby, 3 newest. */
  fangshi: 1 | 2 | 3
  sousuo: string
  /** Chosen items of the filter groups, then chosen position categories; missing in the tab of the services home. */
  expRequire?: Id[]
  /** The city's name; empty for all. */
  address: string
  /** The city's code in a list, or empty. */
  pcity: Id[] | ''
  /** Where the seeker is; empty while that is unknown. */
  latitude: number | string
  longitude: number | string
  /** From 1. */
  pageNum: number
  pageSize: number
  /** 3 from the job search and the urgent jobs, 1 from the other lists. */
  type: 1 | 3
  /** Only from the urgent jobs, which leave the next three out. */
  isTop?: 1
  industryId?: 99
  trueTime?: 0
  postId?: 0
}

/** The kind of work: a category of the first or the second level. */
export interface PositionCategory {
  id: Id
  name: string
}

export interface FilterGroup {
  /** Short for the index, then as heading. */
  title: string
  name: string
  /** An item "全部" excludes the others. */
  salaryRangeList: { id: Id; content: string }[]
}

declare module 'contract' {
  interface Stored {
    /** With this value the job seeker's first tab is the job search, else the urgent jobs. */
    zhaogongtype: 'gengduo'
  }
  interface Services {
    'POST CompanyPosition/selectsuoyouzhiwei': { ask: PositionSearch; answer: PositionRow[] | null }
    'POST CompanyPosition/zhiweixaingqing': { ask: { zhiweiId: Id }; answer: PositionDetail | null }
    /** A company's open positions. */
    'POST CompanyPosition/searchByCompanyIdAll': { ask: { companyId: Id }; answer: CompanyPositionRow[] | null }

    /** Answers the new id, and the price in yuan when the position is for the whole country. */
    'POST CompanyPosition/addZhiwei': { ask: PositionForm; answer: Id; map: { orderMoney?: number | string } | null }
    /** The whole record as it was read, with its changes. Answers its id. */
    'POST CompanyPosition/updateZhiwei': {
      ask: PositionForm & { id: Id } & Partial<Omit<PositionDetail, keyof PositionForm>>
      answer: Id
    }
    'POST CompanyPosition/delZhiwei': { ask: { id: Id }; answer: null }
    /** 2 opens a closed position again, 3 closes it. `msg` is always shown. */
    'POST CompanyPosition/updateStatusById': { ask: { id: Id; status: 2 | 3 }; answer: null }

    /** Suggested keywords. */
    'GET CompanyPosition/getPositionKeyWorkList': { answer: string[] | null }
    /** All categories of the first level, and those of the second below the given one; 0 before one is chosen. */
    'POST resume/selectzhuanye1': {
      form: true
      ask: { id: Id }
      answer: { yiji: PositionCategory[]; erji: PositionCategory[] }
    }
    /** The lower bounds of a salary, in yuan. */
    'GET zhaogongxinzi/getAll': { answer: { id: Id; money: number | string }[] | null }
    /** The upper bounds that go with a lower one. */
    'POST zhaogongxinzi/getChildren': { ask: { id: Id }; answer: { money: number | string }[] | null }
    /** Choices: 1 education, 14 experience, 30 size of a company. */
    'POST shaiXuan/selectBySId': { ask: { id: 1 | 14 | 30 }; answer: { content: string }[] | null }
    'GET shaiXuan/selectShaiXuanAll': { answer: null; map: { salaryRanges: FilterGroup[] } }
  }
}
