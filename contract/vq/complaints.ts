import type { Code, Id } from '../values'

export interface Complaint {
  /** Name of the complaining user, up to 10 characters. */
  complaintRen: string
  /** Mobile number of the complaining user. */
  phone: string
  /** Name of the accused person (up to 10 characters) or company (up to 20). */
  beiComplaintRen: string
  /** Phone number of the accused person, or empty. */
  beiphone: string
  /** Up to 200 characters. */
  content: string
  /** Up to 6 comma-separated URLs. */
  img: string
  /** 1 about a person, 2 about a company. */
  status: Code<1 | 2>
}

declare module 'contract' {
  interface Services {
    'POST complaintgeren/addComplaintgeren': { request: Complaint; response: null }
    'GET complaintgeren/searchComplaintgeren': {
      request: Pick<Complaint, 'status'>
      response: (Pick<Complaint, 'beiComplaintRen' | 'content'> & { img?: string | null })[] | null
    }
    /**
     * Reports the master (`type` 2), company's service (4) or customer (5) with the id `waiterId`. `dictValue` is the
     * reason, `describe` has up to 500 characters.
     */
    'POST waiterCollection/addReport': {
      request: { waiterId: Id | number; dictValue: string; describe: string; type: `${2 | 4 | 5}` | '' }
      response: null
    }
  }
}
