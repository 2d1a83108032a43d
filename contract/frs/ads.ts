import type { Id, Listed } from '../values'

/** A company that may place advertisements, as its owner sees it. */
export interface AdDealer {
  id: Id
  companyName: string
  brandName: string
  /** Where it works; only the province is always there. */
  provinceName: string
  cityName: string
  areaName: string
  provinceId: string
  cityId: string
  areaId: string
  /** The names joined by "-". */
  actualArea: string
  phone: string
  email: string
  /** Up to three pictures, joined by ",". */
  companyQualification: string
}

/** What a list shows of an advertisement. */
export interface AdCard {
  id: Id
  /** 1 pictures, 2 a video. */
  type: 1 | 2
  /** Up to 6 pictures joined by ",", or the video. */
  imgVideo: string
  /** The video's cover. */
  img?: string | null
  title: string
  createDate: string
  /** For its owner: how long others still see it, as it is shown. */
  remainingTime?: string | null
}
/** An advertisement (`publishType` 1) or a boss's brand promotion (2). */
export interface Ad extends AdCard {
  publishType: 1 | 2
  content?: string | null
  /** Where it is shown. */
  provinceId: string
  provinceName: string
  cityId: string
  cityName: string
  /** Its owner. */
  userId: Id
  brandName: string
  logo?: string | null
  /** 1: others see it now. */
  status?: number | null
}

/** What the form sends. */
export interface AdForm extends Pick<
  Ad,
  'type' | 'imgVideo' | 'title' | 'provinceId' | 'provinceName' | 'cityId' | 'cityName'
> {
  content: string
  /** The video's cover. */
  img?: string
  /** Only with a brand promotion. */
  publishType?: 2
}

declare module 'contract' {
  interface Business {
    /** The member's own; null for those who are no dealer. With `unpaid` also what waits for the fee. */
    'GET vaxiads/getInfo': { ask: { unpaid?: 1 }; answer: AdDealer | null }
    /** Answers the new record's id. `status` 1 when dealers pay nothing; refused to those who have a record. */
    'POST vaxiads': { ask: Omit<AdDealer, 'id'> & { status?: 1 }; answer: Id }
    'PUT vaxiads': { ask: AdDealer; answer: null }

    /** What others see: in a city, or by its title. Or (`isMe`) the member's own. `type` doesn't tell their kind. */
    'GET vaxiadspublish/page': {
      ask: {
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
      answer: Listed<AdCard>
    }
    'GET vaxiadspublish/:id': { answer: Ad }
    'POST vaxiadspublish': { ask: AdForm; answer: { id: Id } }
    'PUT vaxiadspublish': { ask: AdForm & { id: Id }; answer: null }
    /** Ids of advertisements. */
    'DELETE vaxiadspublish': { ask: [Id]; answer: null }
  }
}
