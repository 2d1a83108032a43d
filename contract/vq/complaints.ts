import type { Code, Id } from '../values'

/** What a member has complained about. */
export interface Complaint {
  /** Who complains: up to 10 characters, and a mobile number. */
  complaintRen: string
  phone: string
  /** The person, up to 10 characters, or the enterprise, up to 20. */
  beiComplaintRen: string
  /** The person's number; empty for an enterprise. */
  beiphone: string
  /** Up to 200 characters. */
  content: string
  /** Up to 6 addresses joined by ",". */
  img: string
  /** 1 about a person, 2 about an enterprise. */
  status: Code<1 | 2>
}

declare module 'contract' {
  interface Services {
    'POST complaintgeren/addComplaintgeren': { ask: Complaint; answer: null }
    /** The member's own. */
    'GET complaintgeren/searchComplaintgeren': {
      ask: Pick<Complaint, 'status'>
      answer: (Pick<Complaint, 'beiComplaintRen' | 'content'> & { img?: string | null })[] | null
    }
    /**
     * Reports a master (`type` 2), a company's service (4) or a customer (5); `waiterId` is the id of any of them, as
     * a number unless that can't hold it.
     * `dictValue`: the reason, from the dictionary 2652198132416512124 of the business backend. `describe`: up to 500
     * characters.
     */
    'POST waiterCollection/addReport': {
      ask: { waiterId: Id | number; dictValue: string; describe: string; type: `${2 | 4 | 5}` | '' }
      answer: null
    }
  }
}
