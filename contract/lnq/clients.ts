import type { Id } from '../values'
import type { Dating } from 'contract'
import type { Page, PageQuery, PartnerCriteria, Profile } from './profiles'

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

/** Filter for a matchmaker's clients. Missing fields match everyone. */
export interface ClientFilter {
  gender?: 1 | 2
  /** 1 single, 2 no longer single. */
  isSingle?: '1' | '2'
  /** In years. */
  minAge?: number
  maxAge?: number
  /**
   * Monthly income in yuan: code 1 for less than 8000, 2 for up to 15000, 3 for up to 30000, 4 for up to 60000, 5 for
   * more.
   */
  income?: '1' | '2' | '3' | '4' | '5'
  /** Names of province, city and district. In Beijing and other municipalities, `city` is "市辖区". */
  province?: string
  city?: string
  region?: string
  /** Two-digit codes of province, city and district. */
  provinceCode?: string
  cityCode?: string
  regionCode?: string
}

/** Profile of a client, sent by their matchmaker. */
export type NewClient = Omit<Dating['POST /user/update']['request'], 'userId'> & {
  headImage: string
  /** A mobile number. */
  contact: string
  gender: 1 | 2
  birthday: string
  height: number | ''
  provinceCode: string
  wechatId?: string | null
  /** Missing for new clients. */
  userId?: Id
}

/** A package of client contacts that matchmakers can buy. */
export interface LeadPackage {
  costId: Id
  /** Number of clients, such as "10条". */
  title: string
  /** In yuan. */
  price: number
}

declare module './profiles' {
  interface OtherProfile {
    /** Phone number. Only set if the caller is the user's matchmaker. */
    tel?: string | null
    /** Only set if the caller is the user's matchmaker. */
    wechatId?: string | null
  }
}

declare module 'contract' {
  interface Dating {
    /** Clients whom the caller, a matchmaker, has added. */
    'POST /match/myUserPage': { request: PageQuery & ClientFilter; response: Page<ClientCard> }
    /** Clients whose contact data the caller, a matchmaker, has bought. */
    'POST /match/buyUserPage': { request: PageQuery & ClientFilter; response: Page<ClientCard> }

    'POST /match/addOrUpdate': { request: NewClient; response: { userId: Id } }
    'POST /match/addOrUpdateRequire': { request: Omit<PartnerCriteria, 'regName'> & { userId: Id }; response: null }

    'GET /match/buyUserCost': { response: LeadPackage[] | null }
    /**
     * Orders `num` packages of client contacts. `regCode` is a six-digit region code, `gender` is 1 for men, 2 for
     * women.
     */
    'POST /match/buyUserInfo': {
      request: { regCode: string; costId: Id; gender: '1' | '2'; num: number }
      response: { orderId: Id }
    }
  }
}
