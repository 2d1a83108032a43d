import type { Id } from '../values'

/** A video advertisement in the feed. */
export interface Ad {
  id: Id
  /** User id of the advertiser. */
  userId: Id
  /** Id of the advertiser's company. */
  advEnterId: Id
  /** Caption, may be empty. */
  videoName: string
  /** Region in which the advertisement is shown: "全国", or the names of province, city and district joined by "-". */
  site: string
  /** Comma-separated six-digit codes of the region, or ",," for the whole country. */
  area: string
  /** Id of the advertisement's category. */
  advType: Id
  /** Comma-separated interests of the target group. */
  hobby: string
  /** How the advertisement is paid: 1 per view, anything else for a number of days. */
  type: number
  /** In yuan. */
  price: number | string
  payType: 0
  /** Start time, such as "2024-05-12 00:00:00". "2000-01-01 00:00:00" means immediately. */
  periodOfStart: string
  /** Id of the video. Missing until it is uploaded. */
  videoId?: Id | null
  /** 0 shown, 1 hidden. */
  status: 0 | 1
  videoAddress?: string | null
  /** URL of the video's cover. */
  image?: string | null
  /** State of the advertisement, formatted for display, such as "剩余3天" or "已下架". */
  remainingTime?: string | null
  createTime: string
}

/** An option for an advertisement: a number of days, or payment per view. */
export interface AdPackage {
  name: string
  /** How the advertisement is paid: 1 per view, anything else for a number of days. */
  type: number
  /** In yuan. */
  price: number | string
}

/** Data that the form for a new advertisement passes to the payment page. */
export interface AdPlacement {
  /** URL of the video on the phone. */
  video: string
  shuiyin: string
  contents: string
  /** Region in which to show the advertisement: "全国", or names such as "江苏省-苏州市-姑苏区". */
  pickerText: string
  /** Six-digit codes of the region. Empty for the whole country. */
  province: string
  city: string
  district: string
  userId: Id
  balance?: number | string
  /** Id of the advertiser's company. */
  advEnterId: Id
  hobby: string
  advType: Id
}

declare module 'contract' {
  interface Children {
    'POST /pmzAdvertisingPublish/selectPage': {
      request: { userId: Id; pageNo: number; pageSize: number }
      response: { list: Ad[]; total: number }
    }
    /** The request body is the id of the advertisement as a plain string. */
    'POST /pmzAdvertisingPublish/selectById': { request: string; response: Ad }
    'POST /pmzAdvertisingPublish/save': {
      request: Omit<Ad, 'id' | 'videoId' | 'status' | 'videoAddress' | 'image' | 'remainingTime' | 'createTime'>
      response: { id: Id }
    }
    /** Adds the uploaded video to an advertisement. */
    'POST /pmzAdvertisingPublish/update': { request: { id: Id; videoId: Id }; response: Ad }
    /** Shows (0) or hides (1) an advertisement. */
    'POST /pmzAdvertisingPublish/putawayAndDelete': { request: Pick<Ad, 'id' | 'status'> & Partial<Ad>; response: null }
    /** Deletes an unpaid advertisement. The request body is its id as a plain string. */
    'POST /pmzAdvertisingPublish/delete': { request: string; response: null }
    'POST /pmzAdvertisingPublishCategory/selectList': { request: { status: 1 }; response: AdPackage[] }
  }
}
