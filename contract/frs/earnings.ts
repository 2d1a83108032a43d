import type { Listed } from '../values'

/** Whom someone has brought along. */
export interface ShareRecord {
  name: string
  /** "2026-12-23 09:05:00" */
  createDate?: string | null
}
/** Coins that came in. */
export interface IncomeRecord extends ShareRecord {
  num: number
}

/** Of one month: "2026-12". */
interface Month {
  page: number
  limit: number
  createDate: string
}

declare module 'contract' {
  interface Business {
    'GET vaxirecordshare/page': { ask: Month; answer: Listed<ShareRecord> }
    'GET vaxirecordincome/page': { ask: Month; answer: Listed<IncomeRecord> }
  }
}
