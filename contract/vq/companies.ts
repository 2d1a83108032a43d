import type { Code } from '../values'
import type { Company, OwnCompany } from './enterprises'
import type { MasterCard } from './masters'

/** A company that offers services and has been accepted. Its centre takes it as JSON text in the query `form`. */
export interface ListedCompany extends Company {
  /** 2: accepted and paid for. */
  verifyStatus: number
  /** Whole days for which it is still listed. */
  remainingDays?: number | null
}

/** What a member is in the services mini-app; missing what they aren't. */
export interface OwnRoles {
  /** The enterprise that recruits, the housekeeping company and the repair company. */
  companyResult?: OwnCompany | null
  housewifery?: OwnCompany | null
  maintain?: OwnCompany | null
  /** The repair master and the housekeeping master. */
  waiterResult?: MasterCard | null
  jiaZhengResult?: MasterCard | null
}

/** `type`: 0 is being looked at, 1 may be changed and sent, 2 accepted and to be paid for. */
interface Application {
  answer: Company | null
  map: { type: Code<0 | 1 | 2> } | null
}

declare module 'contract' {
  interface Services {
    /** Another code than 0 when the member has no such company, here and below. */
    'POST house/isBanding': { answer: ListedCompany | null }
    'POST maintain/isBanding': { answer: ListedCompany | null }
    'POST house/myInfo': Application
    'POST maintain/myInfo': Application
    /** `shifushenfen` 0: not a master. */
    'GET store/selectByMid': { answer: { shifushenfen: number | string } | null; map: OwnRoles | null }
  }
}
