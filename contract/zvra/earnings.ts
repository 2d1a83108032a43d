/** Balances that a user can have: 1 as a doctor, 2 as a nurse, 3 as a folk doctor, 4 as a patient. */
export type EarningsRole = 1 | 2 | 3 | 4

export interface ProviderBill {
  name: string
  /** Formatted for display. */
  createDate: string
  /** In yuan, negative for expenses. */
  num: number | string
  /** Balance after this entry, in yuan. */
  blance: number | string
}

declare module 'contract' {
  interface Business {
    /** Income and expenses of a month. `createDate` is the month, such as "2026-04". */
    'GET zvraUserMoney/page': {
      request: { page: number; limit: number; roleType: EarningsRole; autoQuery: 1; createDate: string }
      response: {
        total: number
        list: ProviderBill[]
        /** Current balance in yuan. */
        map: { balance: number | string }
      }
    }
    'POST zvra/withdraw': {
      request: {
        /** 1 WeChat, 2 Alipay. */
        payType: 1 | 2
        /** In yuan, as typed. At least 0.2. */
        money: string
        /** Pay password, six digits. */
        password: string
        roleType: EarningsRole
      }
      response: null
    }
  }
}
