import type { Id } from '../values'
import type { ServiceCategory } from './categories'

/** A card in the home feed or in its search results. */
export interface HomeFeedItem {
  id: Id
  /** 1 job position, 2 article, 3 master (tradesperson), 4 service. */
  type: 1 | 2 | 3 | 4
  title: string
  /** Salary of a job position, price of a service, or experience of a master. */
  subtitle?: string | null
  address?: string | null
  addressInfo?: string | null
  tags?: string[] | null
  header?: string | null
  nickname?: string | null
  /** URL of the card's picture. For job positions, the name of the company instead. */
  cover?: string | null
  image?: string | null
  /** Formatted for display. */
  createTime?: string | null
}

export interface MasterRow {
  waiterId: Id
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

/** A nearby offer: a job position, a company's service or a master (tradesperson). */
export type NearbyItem = {
  id: Id
  image?: string | null
} & (
  | {
      type: 1
      cpId: Id
      cpName: string
      cpHeader?: string | null
      /** Monthly salary in yuan, -1 if negotiable. */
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
  /** Years on the platform, formatted for display. */
  enterYears?: string | null
  /** Comma-separated URLs of pictures. */
  companyImgs?: string | null
  companyIntro?: string | null
}

declare module 'contract' {
  interface Stored {
    lat: number | string
    lon: number | string
    /** Name and six-digit code of the city. */
    chengshi: string
    chengshibianma: string
  }
  interface Services {
    /** `refresh`: 1 first page, 0 next page. `address` is the name of the city. */
    'POST home/homePage': { request: { refresh: 0 | 1; address: string }; response: HomeFeedItem[] | null }
    /**
     * `type`: 0 all, 1 positions, 2 services of companies, 3 masters. The coordinates are empty if the user's location
     * is unknown.
     */
    'POST home/searchNearbyPage': {
      request: { longitude: number | ''; latitude: number | ''; type: 0 | 1 | 2 | 3 }
      response: NearbyItem[] | null
    }
    /** Masters who offer at least one of these services. An empty list means any service. */
    'POST home/selectWaiter': { request: ServiceCategory[]; response: MasterRow[] | null }
    'GET home/companyRecommendations': { response: RecommendedCompany[] | null }

    /** `type`: 1 positions, 2 articles, 4 services. `refresh`: 1 first page, 2 next page. */
    'GET home/searchHomePage': {
      request: { type: 1 | 2 | 4; str: string; refresh: 1 | 2 }
      response: HomeFeedItem[] | null
    }
    'GET home/homePageSearchHistory': { response: { keyword: string }[] | null }
  }
}
