import type { Id } from '../values'

export interface DictionaryEntry {
  dictId: Id
  dictName: string
  dictDescribe?: string | null
}

export type Dictionary =
  /** `dictName` of the first entry is "open" if payments through Apple are enabled on iPhones. */
  | 'iospaystatus'
  /** `dictDescribe` of the second entry is "true" if users can apply as advertisers. */
  | 'switch'
  /** Interests for the target group of an advertisement. `dictName` is the name. */
  | 'interest'
  /**
   * `dictDescribe` of the first entry is "true" if withdrawals to Alipay are paid out immediately. Those of the fourth
   * and fifth entry are the minimum and maximum withdrawal in yuan.
   */
  | 'pmzBuyerWithdrawal'

export interface GlobalSetting {
  /** Number of videos between two advertisements in the feed, a multiple of 5. */
  toufangcishu?: number | null
  /** Delay before the feed inserts another advertisement, in seconds. */
  advertisingRefshTime?: number | null
  /** 0 if WeChat is available for top-ups and payouts. */
  tixianyincang?: number | null
}

declare module 'contract' {
  interface Stored {
    /** "open" if payments through Apple are enabled on iPhones. */
    iospaystatus: string
  }
  interface Children {
    'GET /app/getSelect': { request: { dictName: Dictionary }; response: DictionaryEntry[] }
    /** The request body is the plain string "1". */
    'POST /pmzGlobalSetting/selectById': { request: '1'; response: GlobalSetting }
  }
}
