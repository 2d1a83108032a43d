import type { Id } from '../values'

/** The user's balances in yuan. */
export interface FamilyBalances {
  /** Gold coins. */
  jbMoney: number
  voucher: number
  lsMoney?: number
}

/** Something that changed the user's vouchers. */
export interface VoucherRecord {
  /** What happened. */
  text: string
  /** Shown as it is. */
  date: string
  /** 1 income, 2 spending, 0 neither. */
  emoji: 0 | 1 | 2
  /** In yuan, without a sign. */
  price: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** The user is known from the token; only some pages name it. */
    'POST tgy/tgyMoneySum': { ask: { id?: Id }; answer: FamilyBalances }
    'GET tgy/userMoneyLogJingBin': { ask: { id: Id }; answer: VoucherRecord[] | null }
  }
}
