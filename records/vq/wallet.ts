/** A movement of a member's money or points. */
export interface WalletBill {
  id: string
  title: string
  createTime: string
  money: string
  /** 1: it went out. */
  manne: 0 | 1
}
export type WalletTotals = {
  money: string
  /** What came in during the month. */
  shouru: string
  score: number
}
