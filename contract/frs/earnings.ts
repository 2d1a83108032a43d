import type { Listed } from '../values'

/** A successful invitation by the caller. `name` describes it, such as "邀请小明加入". */
export interface ShareRecord {
  name: string
  /** Such as "2026-12-23 09:05:00". */
  createDate?: string | null
}
/** Coins that the caller has received. `name` says what for. */
export interface IncomeRecord extends ShareRecord {
  num: number
}

interface Month {
  page: number
  limit: number
  /** Month, such as "2026-12". */
  createDate: string
}

declare module 'contract' {
  interface Business {
    'GET vaxirecordshare/page': { request: Month; response: Listed<ShareRecord> }
    'GET vaxirecordincome/page': { request: Month; response: Listed<IncomeRecord> }
  }
}
