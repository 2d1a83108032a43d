import type { Code } from '../values'
import type { Company, OwnCompany } from './enterprises'
import type { MasterCard } from './masters'

/** A housekeeping or repair company, as its owner sees it. */
export interface ListedCompany extends Company {
  /** 2 if approved and paid. */
  verifyStatus: number
  /** Remaining days for which the company is listed. */
  remainingDays?: number | null
}

/** The caller's companies and master profiles. Those that the caller doesn't have are missing. */
export interface OwnRoles {
  /** The caller's recruiting company. */
  companyResult?: OwnCompany | null
  /** The caller's housekeeping company. */
  housewifery?: OwnCompany | null
  /** The caller's repair company. */
  maintain?: OwnCompany | null
  /** The caller as a repair master. */
  waiterResult?: MasterCard | null
  /** The caller as a housekeeping master. */
  jiaZhengResult?: MasterCard | null
}

/**
 * An application of a company. `type`: 0 under review, 1 can be edited and submitted, 2 approved and waiting for
 * payment. `code` isn't 0 if the caller has never applied.
 */
interface Application {
  response: Company | null
  map: { type: Code<0 | 1 | 2> } | null
}

declare module 'contract' {
  interface Services {
    /** Returns another code than 0 if the caller has no housekeeping company. */
    'POST house/isBanding': { response: ListedCompany | null }
    /** Returns another code than 0 if the caller has no repair company. */
    'POST maintain/isBanding': { response: ListedCompany | null }
    'POST house/myInfo': Application
    'POST maintain/myInfo': Application
    /** `shifushenfen` is 0 if the caller isn't a master. */
    'GET store/selectByMid': { response: { shifushenfen: number | string } | null; map: OwnRoles | null }
  }
}
