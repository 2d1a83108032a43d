import type { Code, Id } from '../values'

/** 0 recruiting, 1 housekeeping, 2 repair and installation. */
export type BusinessType = 0 | 1 | 2

export interface CompanyVideo {
  /** URL of the video's preview image, or empty. */
  cover: string
  video: string
}

/** A company, as its owner edits it. Empty texts may be the string "null". */
export interface Company {
  id: Id
  businessType: Code<BusinessType>
  logo: string
  fullName: string
  /** Contact person, up to 7 characters. */
  memberName: string
  contactsPhone: string
  /** Name of the legal representative, up to 7 characters. */
  legalPerson: string
  /** Identity card number of the legal representative. */
  shenFenZheng: string
  /** WeChat id, up to 30 characters. */
  wxCode?: string | null
  /** Full address from the map. */
  address: string
  /** Name of the place on the map. */
  addressName: string
  latitude: number | string
  longitude: number | string
  /** Names of province, city and district, and their six-digit codes. */
  province?: string | null
  pcity?: string | null
  city?: string | null
  provincecode?: string | null
  pcitycode?: string | null
  citycode?: string | null
  /** Number of employees, such as "20-99人". Only set for recruiting companies. */
  staffSize?: string | null
  industryName?: string | null
  industryId?: Id | null
  businessLicense: string
  /** Up to 200 characters. */
  companyIntro: string
  /** Up to 6 comma-separated URLs. */
  companyImgs?: string | null
  /** Up to 3 videos. */
  companyVideos?: CompanyVideo[] | null
  /**
   * URL of a picture of the legal representative's identity card (front). Only set for housekeeping and repair
   * companies.
   */
  idcardFrount?: string
  /**
   * URL of a picture of the legal representative's identity card (back). Only set for housekeeping and repair
   * companies.
   */
  idcardVerso?: string
}

/** A company, as job seekers see it. */
export type CompanyDetail = Pick<
  Company,
  | 'fullName'
  | 'staffSize'
  | 'logo'
  | 'companyVideos'
  | 'companyImgs'
  | 'address'
  | 'latitude'
  | 'longitude'
  | 'companyIntro'
>

/** Summary of a company for its owner. */
export type OwnCompany = Pick<Company, 'id' | 'logo' | 'fullName' | 'legalPerson' | 'contactsPhone' | 'address'>

declare module 'contract' {
  interface Services {
    /** Returns `code` 0 only if the caller has an approved recruiting company. */
    'POST Company/panduangongsi': { response: null }
    /**
     * Returns the caller's recruiting company, or another code than 0 if there is none. `type` 1 means that the caller
     * can edit it.
     */
    'POST Company/selectgongsigeren': { response: Company | null; map: { type: number | string } | null }
    /** Creates a company. */
    'POST Company/companyno1': { request: Omit<Company, 'id'>; response: Id | null }
    /** Send all fields that were loaded, not only the changed ones. */
    'POST Company/updategongsi': { request: Company; response: Id | null }
    'POST Company/companyxiangqing': { request: { companyId: Id }; response: CompanyDetail | null }
  }
}
