export interface EducationBill {
  /** Description. */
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
        /** 1 WeChat, 2 Alipay. Orders use other codes. */
        payType: 1 | 2
        /** In yuan, as typed. */
        money: string
        /** Pay password, six digits. */
        password: string
        /** Name from the account's identity verification, empty without one. */
        realName: string
      }
      response: null
    }
  }
}
