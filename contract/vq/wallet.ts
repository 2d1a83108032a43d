import type { Code } from '../values'
import type { PaymentOrder, PayType } from './payments'

/** An entry in the history of money or points. */
export interface WalletBill {
  title: string
  /** Formatted for display. */
  createTime: string
  money: number | string
  /** 1 for expenses and withdrawals, 0 for income. */
  manne: 0 | 1
}

export interface WalletTotals {
  /** Available for withdrawal, in yuan. */
  money: number | string
  /** Income in the requested month, in yuan. */
  shouru: number | string
  score: number | string
}

/** Switches for payment methods. */
export interface ServerSwitches {
  /** 0 shows WeChat Pay. Any other value hides it, and withdrawals to WeChat. */
  weixinYinCang: Code<0 | 1>
  /** Any other value than 0 hides withdrawals to WeChat. */
  weixintixianyincang?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    /**
     * The caller's income (`type` 1), points (2), expenses (3) or withdrawals (4) in a month. Year and month are empty
     * if only the totals are needed.
     */
    'GET memberMoneyRecord/searchByMidZhangDan': {
      request: { year: number | ''; month: number | ''; type: 1 | 2 | 3 | 4 }
      response: WalletBill[] | null
      map: WalletTotals | null
    }
    'POST member/searchServerinfo': { response: ServerSwitches | null }
    /** Tops up the balance. `money` is in yuan. */
    'POST member/zhiFuOrder': { request: { money: string; payType: Exclude<PayType, 1> }; response: PaymentOrder }
    /** Requests a withdrawal. `type`: 0 Alipay, 1 WeChat. `mima` is the pay password (six digits). */
    'POST member/yongHuYuTiXian': { request: { type: 0 | 1; money: string; mima: string }; response: null }
  }
}
