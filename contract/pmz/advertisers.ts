import type { Id } from '../values'

/** A company that advertises, or that has applied to become an advertiser. */
export interface Advertiser {
  id: Id
  enterpriseName: string
  /** Name of the brand. */
  name: string
  /** Id of the company's category. */
  advType: Id
  /** Three comma-separated URLs of pictures of the company's licences. */
  zizhi: string
  /** Names of province, city and district joined by "-". */
  site: string
  /** Comma-separated six-digit codes of province, city and district. */
  area: string
  /** The codes in `area` as separate fields. */
  province?: string | null
  city?: string | null
  district?: string | null
  phone: string
  email: string
  /** 0 under review, 1 approved, 2 refused. */
  auditType: 0 | 1 | 2
  /** Reason for the refusal. */
  remark?: string | null
  /** In yuan. */
  balance?: number | string | null
  userName?: string | null
}

type AdvertiserForm = Pick<
  Advertiser,
  'enterpriseName' | 'name' | 'advType' | 'zizhi' | 'phone' | 'site' | 'email' | 'area'
>

export interface AdvertisingCategory {
  id: Id
  name: string
}

declare module 'contract' {
  interface Children {
    /**
     * Returns the caller's company, or an empty list if the caller has never applied. `mid` is the caller's user id.
     */
    'POST /pmzAdvertiserEnter/selectList': { request: { mid: Id }; response: Advertiser[] }
    'POST /pmzAdvertiserEnter/save': { request: AdvertiserForm & { mid: Id }; response: null }
    /** Changes an application that isn't approved yet, and submits it again. */
    'POST /pmzAdvertiserEnter/update': {
      request: AdvertiserForm & { id: Id; userId: Id; auditType: 0 }
      response: null
    }
    /** Returns 1 if the caller can't advertise because of a complaint. */
    'POST /pmzAdvertiserEnter/is/dongjie': { response: number | null }
    /** Categories for advertisers ("入驻") or for advertisements ("发布"). */
    'POST /pmzAdvertisingCategory/selectList': { request: { type: '入驻' | '发布' }; response: AdvertisingCategory[] }
  }
}
