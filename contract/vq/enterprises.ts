import type { Code, Id } from '../values'

/** 0 recruits, 1 keeps house, 2 repairs and installs. */
export type BusinessType = 0 | 1 | 2

export interface CompanyVideo {
  /** An image as data URL: the video after one second. */
  cover: string
  video: string
}

/**
 * A company as its owner writes it, one for each user and business type. Texts that nobody filled in may read "null".
 */
export interface Company {
  id: Id
  businessType: Code<BusinessType>
  logo: string
  fullName: string
  /** Whom to ask for, at most 7 characters. */
  memberName: string
  contactsPhone: string
  /** At most 7 characters. */
  legalPerson: string
  /** The legal person's identity card number. */
  shenFenZheng: string
  /** At most 30 characters. */
  wxCode?: string | null
  /** The full address of the place chosen on the map, and what people call it. */
  address: string
  addressName: string
  latitude: number | string
  longitude: number | string
  /** Names of province, city and district, and their codes of 6 digits; missing when the address isn't found. */
  province?: string | null
  pcity?: string | null
  city?: string | null
  provincecode?: string | null
  pcitycode?: string | null
  citycode?: string | null
  /** The `content` of a choice; only enterprises that recruit fill it in. */
  staffSize?: string | null
  industryName?: string | null
  industryId?: Id | null
  businessLicense: string
  /** At most 200 characters. */
  companyIntro: string
  /** Up to 6 addresses joined by ",". */
  companyImgs?: string | null
  /** Up to 3. */
  companyVideos?: CompanyVideo[] | null
  /** Both sides of the identity card; only companies that offer services have them. */
  idcardFrount?: string
  idcardVerso?: string
}

/** A company as job seekers read it. */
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

/** The enterprise as its own centre shows it. */
export type OwnCompany = Pick<Company, 'id' | 'logo' | 'fullName' | 'legalPerson' | 'contactsPhone' | 'address'>

declare module 'contract' {
  interface Services {
    /** Code 0: the user has an enterprise that recruits; 500: not yet. */
    'POST Company/panduangongsi': { answer: null }
    /** The user's enterprise that recruits; another code than 0 when there is none. `type` 1: the form may be sent. */
    'POST Company/selectgongsigeren': { answer: Company | null; map: { type: number | string } | null }
    /** Creates a company. `msg` is shown when `data` is empty. */
    'POST Company/companyno1': { ask: Omit<Company, 'id'>; answer: Id | null }
    /** The whole record, with the fields that the form doesn't show. */
    'POST Company/updategongsi': { ask: Company; answer: Id | null }
    'POST Company/companyxiangqing': { ask: { companyId: Id }; answer: CompanyDetail | null }
  }
}
