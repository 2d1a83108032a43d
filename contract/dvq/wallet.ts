/** A movement in the education wallet. */
export interface EducationBill {
  /** What it was for, in words. */
  name: string
  /** Shown as it is. */
  createDate: string
  /** In yuan, below 0 when money went out. */
  num: number
  /** What was left then, in yuan. */
  blance: number
}

declare module 'contract' {
  interface Business {
    /** All of one month, "2026-04", in the order to show. */
    'GET dvqUserMoney/list': { ask: { date: string }; answer: EducationBill[] | null }
    /** `msg` tells the user about success too. */
    'POST dvq/withdraw': {
      ask: {
        /** 1 WeChat, 2 Alipay; orders have other codes. */
        payType: 1 | 2
        /** In yuan, as typed. */
        money: string
        /** The six digits of the pay password. */
        password: string
        /** Out of the account's real-name record; empty without one. */
        realName: string
      }
      answer: null
    }
  }
}
