import type { Code } from '../values'
import type { Company, OwnCompany } from './enterprises'
import type { MasterCard } from './masters'

/** An approved service company. Passed to its management page as JSON in the query parameter `form`. */
export interface ListedCompany extends Company {
  /** 2 if approved and paid. */
  verifyStatus: number
  /** Remaining days for which it is listed. */
  remainingDays?: number | null
}

/** A member's roles in the services mini-app. Missing ones aren't set. */
export interface OwnRoles {
  /** The recruiting company, the housekeeping company and the repair company. */
  companyResult?: OwnCompany | null
  housewifery?: OwnCompany | null
  maintain?: OwnCompany | null
  /** The repair master and the housekeeping master. */
  waiterResult?: MasterCard | null
  jiaZhengResult?: MasterCard | null
}

/** `type`: 0 under review, 1 can be edited and submitted, 2 approved and waiting for payment. */
interface Application {
  response: Company | null
  map: { type: Code<0 | 1 | 2> } | null
}

declare module 'contract' {
  interface Services {
    /** This endpoint and the next three return another code than 0 if the caller has no such company. */
    'POST house/isBanding': { response: ListedCompany | null }
    'POST maintain/isBanding': { response: ListedCompany | null }
    'POST house/myInfo': Application
    'POST maintain/myInfo': Application
    /** `shifushenfen` is 0 if the caller is no master. */
    'GET store/selectByMid': { response: { shifushenfen: number | string } | null; map: OwnRoles | null }
  }
}
