/** Whom someone has brought along. */
export interface ShareRecord {
  id: string
  name: string
  /** "2026-12-23 09:05:00" */
  createDate: string
}
/** Coins that came in. */
export interface IncomeRecord extends ShareRecord {
  num: number
}
