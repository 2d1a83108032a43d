import type { Id } from '../values'

/** The user's balances, in yuan. */
export interface FamilyBalances {
  /** Value of the user's gold coins, in yuan. */
  jbMoney: number
  voucher: number
  lsMoney?: number
}

/** A change of the user's voucher balance. */
export interface VoucherRecord {
  text: string
  /** Formatted for display. */
  date: string
  /** 1 income, 2 expense, 0 neither. */
  emoji: 0 | 1 | 2
  /** In yuan, without a sign. */
  price: number
}

declare module 'contract' {
  interface FamilyRoots {
    'POST tgy/tgyMoneySum': { request: { id?: Id }; response: FamilyBalances }
    'GET tgy/userMoneyLogJingBin': { request: { id: Id }; response: VoucherRecord[] | null }
  }
}
