import type { Code } from '../values'
import type { PaymentOrder, PayType } from './payments'

/** A movement of a member's money or points. */
export interface WalletBill {
  title: string
  /** As it is shown. */
  createTime: string
  money: number | string
  /** 1: it went out. */
  manne: 0 | 1
}

export interface WalletTotals {
  /** In yuan, what can be withdrawn. */
  money: number | string
  /** In yuan, what came in. */
  shouru: number | string
  /** Points. */
  score: number | string
}

/** What pages offer; 0 shows it. */
export interface ServerSwitches {
  /** Any payment or withdrawal by WeChat. */
  weixinYinCang: Code<0 | 1>
  /** Withdrawals to WeChat, which need the first one too. */
  weixintixianyincang?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    /** `type` 1 income, 2 points, 3 spending, 4 withdrawals; year and month are empty when only the totals matter. */
    'GET memberMoneyRecord/searchByMidZhangDan': {
      ask: { year: number | ''; month: number | ''; type: 1 | 2 | 3 | 4 }
      answer: WalletBill[] | null
      map: WalletTotals | null
    }
    'POST member/searchServerinfo': { answer: ServerSwitches | null }
    /** Money for the balance, as it was typed: up to 7 characters. */
    'POST member/zhiFuOrder': { ask: { money: string; payType: Exclude<PayType, 1> }; answer: PaymentOrder }
    /** `type` 0 to Alipay, 1 to WeChat. `money` as above; `mima`: the six digits of the pay password. */
    'POST member/yongHuYuTiXian': { ask: { type: 0 | 1; money: string; mima: string }; answer: null }
  }
}
