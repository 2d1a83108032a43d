import type { Id } from '../values'

/** A company that applied to advertise, or does. */
export interface Advertiser {
  id: Id
  enterpriseName: string
  /** Of the brand. */
  name: string
  /** Id of its `AdvertisingCategory`. */
  advType: Id
  /** Addresses of three pictures of its licences, joined by ",". */
  zizhi: string
  /** Province, city and district by name, joined by "-". */
  site: string
  /** The same as six-digit codes, joined by ",". */
  area: string
  /** The three codes one by one. */
  province?: string | null
  city?: string | null
  district?: string | null
  phone: string
  email: string
  /** 0 under review, 1 approved, 2 refused. */
  auditType: 0 | 1 | 2
  /** Why it was refused. */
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
    /** `mid`: the user. Empty when the user never applied. */
    'POST /pmzAdvertiserEnter/selectList': { ask: { mid: Id }; answer: Advertiser[] }
    'POST /pmzAdvertiserEnter/save': { ask: AdvertiserForm & { mid: Id }; answer: null }
    /** Applies again. */
    'POST /pmzAdvertiserEnter/update': {
      ask: AdvertiserForm & { id: Id; userId: Id; auditType: 0 }
      answer: null
    }
    /** 1: a complaint has frozen the one who asks. */
    'POST /pmzAdvertiserEnter/is/dongjie': { answer: number | null }
    /** Categories of advertisers ("入驻") or of advertisements ("发布"). */
    'POST /pmzAdvertisingCategory/selectList': { ask: { type: '入驻' | '发布' }; answer: AdvertisingCategory[] }
  }
}
