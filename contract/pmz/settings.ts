import type { Id } from '../values'

/** An entry of a list that the platform keeps. */
export interface DictionaryEntry {
  dictId: Id
  dictName: string
  dictDescribe?: string | null
}

/**
 * iospaystatus: the first `dictName` is "open" while the iOS app pays through Apple only.
 * downLoad: the app's addresses for Android and iOS, in `dictDescribe`.
 * sharingKnowledge: the root of shared links, in the first `dictDescribe`.
 * switch: "true" in `dictDescribe` opens promotion, advertisers, VIPs and shops, in this order.
 * interest: interests by `dictName`.
 * pmzBuyerWithdrawal: in `dictDescribe` of entry 0 "true" when Alipay pays out by itself, of 3 and 4 the smallest and
 * the largest amount of a withdrawal, in yuan.
 */
export type Dictionary = 'iospaystatus' | 'downLoad' | 'sharingKnowledge' | 'switch' | 'interest' | 'pmzBuyerWithdrawal'

export interface GlobalSetting {
  /** After how many videos of the feed an advertisement follows; only multiples of 5 count. */
  toufangcishu?: number | null
  /** After how many seconds an advertisement is put into the feed. */
  advertisingRefshTime?: number | null
  /** 0: WeChat is offered beside Alipay where money comes in and goes out. */
  tixianyincang?: number | null
}

declare module 'contract' {
  /** Stored key that pages keep up to date from the dictionary of this name. */
  interface Stored {
    iospaystatus: string
  }
  interface Children {
    'GET /app/getSelect': { ask: { dictName: Dictionary }; answer: DictionaryEntry[] }
    /** Asked with the bare text "1". */
    'POST /pmzGlobalSetting/selectById': { ask: '1'; answer: GlobalSetting }
  }
}
