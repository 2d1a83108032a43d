import type { Id } from '../values'

/** Whether a mini-app can be opened from the home page. */
export interface PlanetSwitch {
  /** Name of the mini-app. */
  dictValue: string
  /** "1" if users can open it. */
  dictLabel: string
}

export interface DevicePosition {
  /** In degrees, GCJ-02. */
  latitude: number
  longitude: number
  /** Six-digit codes of province, city and district, such as "320000", "320500", "320506". */
  priovinceId: string
  citiesId: string
  areaId: string
  /** The device's id at the push service. */
  cid: string
}

/** A notice that the user has to confirm before using the app. */
export interface FirstEntryPopup {
  hasPopup: boolean
  id?: Id
  title?: string
  /** May contain line breaks. */
  content?: string
  /** Labels of the buttons, "取消" and "确认" by default. */
  leftButtonText?: string | null
  rightButtonText?: string | null
}

export interface HomeReturn {
  /** Index of the mini-app in `list`, -1 if unknown. */
  index: number
  /**
   * List that the home page shows: all mini-apps (`dataList`), or the short list that it shows at first (`dataList1`).
   */
  list: 'dataList' | 'dataList1'
  /** Unix time in ms. */
  t: number
  /** In rpx. */
  size?: 320
  name?: string
}

declare module 'contract' {
  interface Stored {
    homeReturnAnim: HomeReturn
  }
  interface Account {
    /** Image of the splash page. */
    'GET redis/cache/getBootPage': { response: { url: string } | null }
    'GET redis/cache/xingqiu/open': { response: PlanetSwitch[] | null }
    'POST realTimeArea/add': { request: DevicePosition; response: null }
  }
  interface Business {
    'POST api/firstEntryPopup/getCurrentPopup': { response: FirstEntryPopup | null }
    'POST api/firstEntryPopup/confirm': { request: { popupId: Id }; response: null }
  }
}
