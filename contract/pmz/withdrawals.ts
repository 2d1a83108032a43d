import type { Id } from '../values'

/** 1 from gifts, 2 from articles, 3 from promotion, 4 the wallet. */
export type EarningsType = 1 | 2 | 3 | 4

/** An application to have money paid out to a bank card. */
export interface Withdrawal {
  /** 0 under review, 1 approved, 2 refused. */
  state: number
  bankCard: string
  applyTime: string
  /** Missing until it is handled. */
  handleTime?: string | null
  /** In yuan. */
  withdrawalMoney: number | string
}

export interface BankCard {
  bankName: string
  /** Its number. */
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
    /** To WeChat (1), Alipay (2) or a bank card (3). */
    'POST /pmzBuyerWithdrawal/save': {
      ask: WithdrawalForm & ({ withdrawType: 1 | 2 } | ({ withdrawType: 3 } & BankCard))
      /** `code` is "91004" when the pay password is wrong; `msg` may say more then, and nothing is filed. */
      answer: { withdrawalId?: Id; code?: string; msg?: string }
    }
    /** Pays an application out at once. */
    'POST /pmzBuyerWithdrawal/autoHandle': { ask: { withdrawalId: Id }; answer: null }
    'POST /pmzBuyerWithdrawal/selectList': {
      /** Without `buyerUserId`: those of the one who asks. */
      ask: { withdrawType: 3; buyerUserId?: Id }
      answer: Withdrawal[]
    }
    'GET /bank/getAll': { ask: { page: number; pageSize: number }; answer: { list: BankCard[]; total: number } }
  }
}
