import type { Id } from '../values'

export interface DictionaryEntry {
  dictId: Id
  dictName: string
  dictDescribe?: string | null
}

/**
 * `iospaystatus`: the first `dictName` is "open" if the iOS app only accepts payments through Apple. `downLoad`: URLs
 * of the app for Android and iOS in `dictDescribe`. `sharingKnowledge`: base URL of shared links in the first
 * `dictDescribe`. `switch`: "true" in `dictDescribe` enables promotion, advertisers, VIPs and shops, in this order.
 * `interest`: interests in `dictName`. `pmzBuyerWithdrawal`: `dictDescribe` of entry 0 is "true" if Alipay pays out
 * automatically; entries 3 and 4 are the minimum and maximum withdrawal in yuan.
 */
export type Dictionary = 'iospaystatus' | 'downLoad' | 'sharingKnowledge' | 'switch' | 'interest' | 'pmzBuyerWithdrawal'

export interface GlobalSetting {
  /** Number of videos in the feed between two advertisements. Only multiples of 5 are used. */
  toufangcishu?: number | null
  /**
   * Time until an advertisement is added to the feed, in seconds. Starts when the feed opens, and again when the user
   * leaves an advertisement.
   */
  advertisingRefshTime?: number | null
  /** 0 if WeChat is available for payments and payouts, in addition to Alipay. */
  tixianyincang?: number | null
}

declare module 'contract' {
  /** Storage key with the first entry of this dictionary. */
  interface Stored {
    iospaystatus: string
  }
  interface Children {
    'GET /app/getSelect': { request: { dictName: Dictionary }; response: DictionaryEntry[] }
    /** The request body is the plain string "1". */
    'POST /pmzGlobalSetting/selectById': { request: '1'; response: GlobalSetting }
  }
}
