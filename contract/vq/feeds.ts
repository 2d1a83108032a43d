import type { Id } from '../values'
import type { ServiceCategory } from './categories'

/** One card of the home feed and of the home search. */
export interface HomeFeedItem {
  id: Id
  /** 1 position, 2 article, 3 master, 4 service. */
  type: 1 | 2 | 3 | 4
  title: string
  /** Salary, price or experience. */
  subtitle?: string | null
  address?: string | null
  addressInfo?: string | null
  tags?: string[] | null
  header?: string | null
  nickname?: string | null
  /** Address of the picture. A position in the search has a text here, which stands under the name. */
  cover?: string | null
  /** The picture that makes the card tall. */
  image?: string | null
  /** As it is shown. */
  createTime?: string | null
}

/** A master as lists show them. */
export interface MasterRow {
  waiterId: Id
  /** The master as a member: whom to write to. */
  waiterMemberId: Id
  waiterName: string
  waiterHeader?: string | null
  waiterPhone?: string | null
  /** In years. */
  waiterAge?: number | string | null
  waiterExperience?: string | null
  waiterXueli?: string | null
  waiterProvince?: string | null
  waiterCity?: string | null
  waiterCounty?: string | null
  waiterKeyWords?: string[] | null
}

/** What lies around a place: a position, a company's service or a master. */
export type NearbyItem = {
  id: Id
  /** The picture whose proportions the card takes. */
  image?: string | null
} & (
  | {
      type: 1
      cpId: Id
      cpName: string
      cpHeader?: string | null
      /** In yuan a month; -1 is negotiable. */
      cpSalaryLow: number
      cpSalaryUp: number
      cpProvince: string
      cpCity: string
      cpArea: string
      cpCompanyName: string
      cpExpRequire: string
      cpMinEducation: string
    }
  | {
      type: 2
      serviceId: Id
      serviceImgs?: string[] | null
      serviceTitle: string
      serviceCompanyName: string
      serviceKeyWords?: string[] | null
    }
  | ({ type: 3 } & Omit<MasterRow, 'waiterMemberId' | 'waiterPhone'>)
)

export interface RecommendedCompany {
  id: Id
  fullName: string
  /** How long it has been here, in words. */
  enterYears?: string | null
  /** Addresses joined by ",". */
  companyImgs?: string | null
  companyIntro?: string | null
}

declare module 'contract' {
  /** Where the phone was last found, or what city was chosen: each field is a key of its own. */
  interface Stored {
    lat: number | string
    lon: number | string
    /** The city's name and its code of 6 digits. */
    chengshi: string
    chengshibianma: string
  }
  interface Services {
    /** `refresh` 1: from the beginning; 0: what comes after the last answer. `address`: the city's name. */
    'POST home/homePage': { ask: { refresh: 0 | 1; address: string }; answer: HomeFeedItem[] | null }
    /** `type` 0 all, 1 positions, 2 services of companies, 3 masters. The place is empty while it is unknown. */
    'POST home/searchNearbyPage': {
      ask: { longitude: number | ''; latitude: number | ''; type: 0 | 1 | 2 | 3 }
      answer: NearbyItem[] | null
    }
    /** Masters who offer one of these, up to five; an empty list means any. */
    'POST home/selectWaiter': { ask: ServiceCategory[]; answer: MasterRow[] | null }
    'GET home/companyRecommendations': { answer: RecommendedCompany[] | null }

    /** `type` as in the answers. `refresh` 1: from the beginning; 2: what comes after the last answer. */
    'GET home/searchHomePage': { ask: { type: 1 | 2 | 4; str: string; refresh: 1 | 2 }; answer: HomeFeedItem[] | null }
    /** What the member searched for. */
    'GET home/homePageSearchHistory': { answer: { keyword: string }[] | null }
  }
}
