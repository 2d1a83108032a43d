import type { Id } from '../values'

/** Whether a mini-app can be entered from the orbit. */
export interface PlanetSwitch {
  /** The mini-app's name. */
  dictValue: string
  /** "1" open, any other text closed. */
  dictLabel: string
}

/** Where a device is. */
export interface DevicePosition {
  /** Degrees, GCJ-02. */
  latitude: number
  longitude: number
  /** Codes of the province, the city and the district, 6 digits each: "320000", "320500", "320506". */
  priovinceId: string
  citiesId: string
  areaId: string
  /** The device's id with the push service. */
  cid: string
}

/** A notice that the user has to confirm before the app goes on. */
export interface FirstEntryPopup {
  hasPopup: boolean
  id?: Id
  title?: string
  /** With line breaks. */
  content?: string
  /** Empty: "取消" and "确认". */
  leftButtonText?: string | null
  rightButtonText?: string | null
}

/** The planet that somebody left the orbit by. It is good for ten minutes. */
export interface HomeReturn {
  /** The planet's place in its list; -1 when it isn't known. */
  index: number
  /** The full orbit, or the one with two planets. */
  list: 'dataList' | 'dataList1'
  /** Unix ms */
  t: number
  /** Only after the flight back: how large the planet is in the end, in rpx. */
  size?: 320
  /** Only after the flight back: the mini-app's name. */
  name?: string
}

declare module 'contract' {
  interface Stored {
    homeReturnAnim: HomeReturn
  }
  interface Account {
    /** The picture of the splash page. */
    'GET redis/cache/getBootPage': { answer: { url: string } | null }
    'GET redis/cache/xingqiu/open': { answer: PlanetSwitch[] | null }
    'POST realTimeArea/add': { ask: DevicePosition; answer: null }
  }
  interface Business {
    'POST api/firstEntryPopup/getCurrentPopup': { answer: FirstEntryPopup | null }
    'POST api/firstEntryPopup/confirm': { ask: { popupId: Id }; answer: null }
  }
}
