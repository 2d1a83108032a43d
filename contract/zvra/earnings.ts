/** Who has earned it: 1 doctor, 2 nurse, 3 folk doctor, 4 the user, for whom it is the medical wallet. */
export type EarningsRole = 1 | 2 | 3 | 4

/** A movement of what someone earns. */
export interface ProviderBill {
  name: string
  /** Shown as it comes. */
  createDate: string
  /** In yuan; below 0 it went out. */
  num: number | string
  /** What was left after it. */
  blance: number | string
}

declare module 'contract' {
  interface Business {
    /** One month, "2026-04". */
    'GET zvraUserMoney/page': {
      ask: { page: number; limit: number; roleType: EarningsRole; autoQuery: 1; createDate: string }
      answer: {
        total: number
        list: ProviderBill[]
        /** What there is now, in yuan. */
        map: { balance: number | string }
      }
    }
    /** `msg` tells the user how it went, also when it worked. */
    'POST zvra/withdraw': {
      ask: {
        /** 1 to WeChat, 2 to Alipay. */
        payType: 1 | 2
        /** In yuan, as typed; at least 0.2. */
        money: string
        /** The six digits of the pay password. */
        password: string
        roleType: EarningsRole
      }
      answer: null
    }
  }
}
