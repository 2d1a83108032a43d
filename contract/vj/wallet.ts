/** In yuan, shown as it comes. Missing, null, empty or the number 0: nothing to show; the text "0.00" is shown. */
export type Amount = number | string | null

/** What a user holds in the mini-apps. A group is missing where there is nothing. */
export interface MyMoneyRecord {
  /** Services: the balance. */
  vqapp?: { '1'?: Amount }
  /** Children's: the balance, and what gifts, articles and promotion earned. */
  pmz?: { '1'?: Amount; '2'?: Amount; '3'?: Amount; '4'?: Amount }
  /** Medicine: earnings as a doctor, as a nurse, as a folk doctor. */
  zvra?: { '1'?: Amount; '2'?: Amount; '3'?: Amount }
  /** Education: the balance. */
  dvq?: { '1'?: Amount }
  /** Vouchers. */
  djj?: { '1'?: Amount }
}

/** Vouchers that came or went. */
export interface VoucherMovement {
  title: string
  /** As it is shown. */
  createTime: string
  money: number | string
  /** 2 spent, any other number received. */
  manne: number
}

declare module 'contract' {
  interface Account {
    'GET myMoney': { answer: MyMoneyRecord | null }
    /** Everything together, in yuan. */
    'POST getUserMoney': { answer: { money?: Amount } | null }
    /** `page` counts from 1, `total` all movements. */
    'POST getIncomeRecords': {
      ask: { type: 4; page: number; limit: number }
      answer: { list: VoucherMovement[]; total: number }
    }
  }
}
