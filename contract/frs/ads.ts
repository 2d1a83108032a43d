import type { Id, Listed } from '../values'

/** Company that places advertisements. */
export interface AdDealer {
  id: Id
  companyName: string
  brandName: string
  /** Location of the company. Only the province is required. */
  provinceName: string
  cityName: string
  areaName: string
  provinceId: string
  cityId: string
  areaId: string
  /** `provinceName`, `cityName` and `areaName`, joined by "-". */
  actualArea: string
  phone: string
  email: string
  /** Up to 3 comma-separated URLs of certificates. */
  companyQualification: string
}

export interface AdCard {
  id: Id
  /** 1 pictures, 2 video. */
  type: 1 | 2
  /** Up to 6 comma-separated URLs of pictures, or the URL of the video. */
  imgVideo: string
  /** URL of the video's cover. */
  img?: string | null
  title: string
  createDate: string
  /** State of the advertisement, such as "剩余3天". Only sent to the owner. */
  remainingTime?: string | null
}
/** An advertisement (`publishType` 1) or a brand promotion (2). */
export interface Ad extends AdCard {
  publishType: 1 | 2
  content?: string | null
  /** Region that the advertisement is for. */
  provinceId: string
  provinceName: string
  cityId: string
  cityName: string
  /** User id of the owner. */
  userId: Id
  brandName: string
  logo?: string | null
  /** 1 if other users can see the advertisement. */
  status?: number | null
}

export interface AdForm extends Pick<
  Ad,
  'type' | 'imgVideo' | 'title' | 'provinceId' | 'provinceName' | 'cityId' | 'cityName'
> {
  content: string
  /** URL of the video's cover. */
  img?: string
  /** Only set for brand promotions. */
  publishType?: 2
}

declare module 'contract' {
  interface Business {
    /**
     * Returns the caller's company, or `null` if it isn't registered. `unpaid` 1 includes a company that hasn't paid
     * the fee yet.
     */
    'GET vaxiads/getInfo': { request: { unpaid?: 1 }; response: AdDealer | null }
    /**
     * Registers the caller's company as an advertiser and returns its id. If it is already registered but hasn't paid
     * the fee, `msg` is "数据库中已存在该记录", and `data` is its id. The app sends `status` 1 if there is no fee.
     */
    'POST vaxiads': { request: Omit<AdDealer, 'id'> & { status?: 1 }; response: Id }
    'PUT vaxiads': { request: AdDealer; response: null }

    /** Returns published advertisements, or the caller's own if `isMe` is 1. `title` is the search text. */
    'GET vaxiadspublish/page': {
      request: {
        page: number
        limit: number
        type?: 1
        status?: 1
        provinceId?: string
        cityId?: string
        title?: string
        publishType?: 1 | 2
        userId?: Id
        isMe?: 1
      }
      response: Listed<AdCard>
    }
    'GET vaxiadspublish/:id': { response: Ad }
    'POST vaxiadspublish': { request: AdForm; response: { id: Id } }
    'PUT vaxiadspublish': { request: AdForm & { id: Id }; response: null }
    'DELETE vaxiadspublish': { request: [Id]; response: null }
  }
}
