import type { Code } from '../values'
import type { Company, OwnCompany } from './enterprises'
import type { MasterCard } from './masters'

/** A housekeeping or repair company, as its owner sees it. */
export interface ListedCompany extends Company {
  /** 2 if the company is approved and has paid for its listing. */
  verifyStatus: number
  /** Number of days until the paid listing of the company ends. */
  remainingDays?: number | null
}

export interface OwnRoles {
  /** The caller's recruiting company. */
  companyResult?: OwnCompany | null
  /** The caller's housekeeping company. */
  housewifery?: OwnCompany | null
  /** The caller's repair company. */
  maintain?: OwnCompany | null
  /** The caller's profile as a repair master. */
  waiterResult?: MasterCard | null
  /** The caller's profile as a housekeeping master. */
  jiaZhengResult?: MasterCard | null
}

/**
 * Application of a company to be listed. Returns another code than 0 if the caller hasn't applied. `type`: 0 under
 * review, 1 can be edited and submitted, 2 approved and waiting for payment.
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
    /** `shifushenfen` is 0 if the caller isn't a master (tradesperson). */
    'GET store/selectByMid': { response: { shifushenfen: number | string } | null; map: OwnRoles | null }
  }
}
