/** In yuan, formatted for display. May be empty or `null` if the balance was never used. */
export type Amount = number | string | null

export interface MyMoneyRecord {
  /** Balance in the services mini-app. */
  vqapp?: { '1'?: Amount }
  /** Children's mini-app: 1 balance, 2 income from gifts, 3 from articles, 4 from promotion. */
  pmz?: { '1'?: Amount; '2'?: Amount; '3'?: Amount; '4'?: Amount }
  /** Medical mini-app: 1 income as a doctor, 2 as a nurse, 3 as a folk doctor. */
  zvra?: { '1'?: Amount; '2'?: Amount; '3'?: Amount }
  /** Balance in the education mini-app. */
  dvq?: { '1'?: Amount }
  /** Balance of vouchers. */
  djj?: { '1'?: Amount }
}

/** An entry in the history of received and spent vouchers. */
export interface VoucherMovement {
  title: string
  /** Formatted for display. */
  createTime: string
  money: number | string
  /** 2 for spent vouchers, anything else for received ones. */
  manne: number
}

declare module 'contract' {
  interface Account {
    'GET myMoney': { response: MyMoneyRecord | null }
    /** Total of the balances in `MyMoneyRecord`, in yuan. */
    'POST getUserMoney': { response: { money?: Amount } | null }
    /** `page` counts from 1. `total` is the number of all entries. */
    'POST getIncomeRecords': {
      request: { type: 4; page: number; limit: number }
      response: { list: VoucherMovement[]; total: number }
    }
  }
}
