import type { Id } from '../values'

/** An advertisement: a video that is shown to others in the feed. */
export interface Ad {
  /** Its payment's order id as well. */
  id: Id
  /** The advertiser, as a user. */
  userId: Id
  /** Id of the `Advertiser`. */
  advEnterId: Id
  /** What the advertisement says; may be empty. */
  videoName: string
  /** Where it is shown: "全国", or province, city and district by name, joined by "-". */
  site: string
  /** The same as six-digit codes, joined by ","; "全国" is the two commas alone. */
  area: string
  /** Id of its `AdvertisingCategory`. */
  advType: Id
  /** Whom it is for, by interest. */
  hobby: string
  /** Of its `AdPackage`. 1: paid by click. */
  type: number
  /** In yuan. */
  price: number | string
  payType: 0
  /** "2024-05-12 00:00:00"; "2000-01-01 00:00:00": at once. */
  periodOfStart: string
  /** Its video, once that is uploaded. */
  videoId?: Id | null
  /** 0 shown, 1 taken down. */
  status: 0 | 1
  videoAddress?: string | null
  /** The video's cover. */
  image?: string | null
  /** How long it is still shown, in words. */
  remainingTime?: string | null
  createTime: string
}

/** For how long an advertisement is shown, or that clicks are paid. */
export interface AdPackage {
  name: string
  /** Tells packages apart. 1: paid by click. */
  type: number
  /** In yuan. */
  price: number | string
}

/** What the page that sells the placement gets, as JSON text in its query `data`. */
export interface AdPlacement {
  /** The recorded video on the device, to show and to upload. */
  video: string
  shuiyin: string
  contents: string
  /** As `site` of the `Ad`. */
  pickerText: string
  /** Six-digit codes; empty for the whole country. */
  province: string
  city: string
  district: string
  userId: Id
  balance?: number | string
  /** From the stored key of this name. */
  advEnterId: Id
  hobby: string
  advType: Id
}

declare module 'contract' {
  interface Children {
    'POST /pmzAdvertisingPublish/selectPage': {
      ask: { userId: Id; pageNo: number; pageSize: number }
      answer: { list: Ad[]; total: number }
    }
    /** Asked with the advertisement's id as bare text. */
    'POST /pmzAdvertisingPublish/selectById': { ask: string; answer: Ad }
    'POST /pmzAdvertisingPublish/save': {
      ask: Omit<Ad, 'id' | 'videoId' | 'status' | 'videoAddress' | 'image' | 'remainingTime' | 'createTime'>
      answer: { id: Id }
    }
    /** Gives an advertisement its video. */
    'POST /pmzAdvertisingPublish/update': { ask: { id: Id; videoId: Id }; answer: Ad }
    /** Shows it or takes it down. After `update` the whole answer is sent. */
    'POST /pmzAdvertisingPublish/putawayAndDelete': { ask: Pick<Ad, 'id' | 'status'> & Partial<Ad>; answer: null }
    /** Removes one that wasn't paid. Asked with its id as bare text. */
    'POST /pmzAdvertisingPublish/delete': { ask: string; answer: null }
    'POST /pmzAdvertisingPublishCategory/selectList': { ask: { status: 1 }; answer: AdPackage[] }
  }
}
