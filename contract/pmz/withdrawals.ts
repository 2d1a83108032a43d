import type { Id } from '../values'

/** Balance to withdraw from: 1 gifts, 2 articles, 3 commissions, 4 wallet. */
export type EarningsType = 1 | 2 | 3 | 4

/** A request for a payout to a bank card. */
export interface Withdrawal {
  /** 0 under review, 1 approved, 2 refused. */
  state: number
  bankCard: string
  applyTime: string
  /** Missing while under review. */
  handleTime?: string | null
  /** In yuan. */
  withdrawalMoney: number | string
}

export interface BankCard {
  bankName: string
  /** Card number. */
  bankCard: string
}

interface WithdrawalForm {
  earningsType: EarningsType
  /** In yuan, as typed. */
  withdrawalMoney: string
  payPassword: string
}

declare module 'contract' {
  interface Children {
    /** `withdrawType`: 1 WeChat, 2 Alipay, 3 bank card. */
    'POST /pmzBuyerWithdrawal/save': {
      request: WithdrawalForm & ({ withdrawType: 1 | 2 } | ({ withdrawType: 3 } & BankCard))
      /** If the withdrawal is refused, `code` is an error code, such as "91004" for a wrong pay password. */
      response: { withdrawalId?: Id; code?: string; msg?: string } | null
    }
    /** Pays out a withdrawal to Alipay immediately. */
    'POST /pmzBuyerWithdrawal/autoHandle': { request: { withdrawalId: Id }; response: null }
    'POST /pmzBuyerWithdrawal/selectList': {
      request: { withdrawType: 3 }
      response: Withdrawal[]
    }
    'GET /bank/getAll': { request: { page: number; pageSize: number }; response: { list: BankCard[]; total: number } }
  }
}
