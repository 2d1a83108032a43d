export interface EducationBill {
  /** Description of the payment. */
  name: string
  /** Formatted for display. */
  createDate: string
  /** In yuan, negative for expenses. */
  num: number
  /** Balance after this entry, in yuan. */
  blance: number
}

declare module 'contract' {
  interface Business {
    /** All entries of a month such as "2026-04", in display order. */
    'GET dvqUserMoney/list': { request: { date: string }; response: EducationBill[] | null }
    'POST dvq/withdraw': {
      request: {
        /** 1 WeChat, 2 Alipay. */
        payType: 1 | 2
        /** In yuan, as typed. */
        money: string
        /** Pay password, six digits. */
        password: string
        /** The user's verified name, or empty. */
        realName: string
      }
      response: null
    }
  }
}
