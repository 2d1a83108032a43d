import type { Id } from '../values'
import type { Dating } from 'contract'
import type { Page, PageAsk, PartnerCriteria, Profile } from './profiles'

/** What a matchmaker's lists show of a client. */
export type ClientCard = Pick<
  Profile,
  | 'userId'
  | 'headImage'
  | 'gender'
  | 'nickName'
  | 'birthday'
  | 'regName'
  | 'height'
  | 'education'
  | 'declaration'
  | 'isSingle'
>

/** What is missing doesn't matter. */
export interface ClientFilter {
  gender?: 1 | 2
  /** 1 single, 2 not any more. */
  isSingle?: '1' | '2'
  /** Whole years, 18 to 60. */
  minAge?: number
  maxAge?: number
  /** The codes of a profile. */
  income?: '1' | '2' | '3' | '4' | '5'
  /** Names; a municipality has the city "市辖区", Hongkong and Macao "特别行政区". */
  province?: string
  city?: string
  region?: string
  /** Two digits each. */
  provinceCode?: string
  cityCode?: string
  regionCode?: string
}

/** A client as a matchmaker writes it down: the fields of an own profile, some of them a must. */
export type NewClient = Omit<Dating['POST /user/update']['ask'], 'userId'> & {
  headImage: string
  /** The client's mobile number. */
  contact: string
  gender: 1 | 2
  birthday: string
  height: number | ''
  provinceCode: string
  wechatId?: string | null
  /** Of a client who was sent before. */
  userId?: Id
}

/** A number of clients for sale. */
export interface LeadPackage {
  costId: Id
  /** Says how many: digits before "条". */
  title: string
  /** Yuan */
  price: number
}

declare module './profiles' {
  interface OtherProfile {
    /** Both only for the matchmaker who asks with `role` 1. */
    tel?: string | null
    wechatId?: string | null
  }
}

declare module 'contract' {
  interface Dating {
    /** Clients whom the matchmaker wrote down; `total`: of the last answer, 0 at first. */
    'POST /match/myUserPage': { ask: PageAsk & ClientFilter & { total?: number }; answer: Page<ClientCard> }
    /** Clients whom the matchmaker bought. */
    'POST /match/buyUserPage': { ask: PageAsk & ClientFilter & { total?: number }; answer: Page<ClientCard> }

    'POST /match/addOrUpdate': { ask: NewClient; answer: { userId: Id } }
    /** Whom the client wishes to meet. */
    'POST /match/addOrUpdateRequire': { ask: Omit<PartnerCriteria, 'regName'> & { userId: Id }; answer: null }

    'GET /match/buyUserCost': { answer: LeadPackage[] | null }
    /**
     * Makes an order. `regCode`: six digits, of a province, a city or a district; `gender`: 1 male, 2 female; `num`:
     * how many packages.
     */
    'POST /match/buyUserInfo': {
      ask: { regCode: string; costId: Id; gender: '1' | '2'; num: number }
      answer: { orderId: Id }
    }
  }
}
