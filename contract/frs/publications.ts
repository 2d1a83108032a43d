import type { Id, Listed } from '../values'
import type { ChosenIndustry } from './industries'
import type { Contribution, Contributions, PartnerFilter, PartnerSearch, Term } from './needs'

/** An entrepreneur's offer to become a partner, as other users see it. */
export interface EntrepreneurPublication extends Contributions {
  id: Id
  /** Chosen option, such as "5-20万". */
  investableAmount: string
  /** Chosen option, such as "3个月内". */
  investableTime: string
  /** Up to 6 URLs of certificates, comma-separated if it is a string. */
  zhengshu?: string | string[] | null
  /** Up to 700 characters. */
  myIntro: string
  vaxiIndustryEntityVoList: ChosenIndustry[]
  /** User id of the entrepreneur. */
  userId: Id
  username: string
  /** URL of the profile picture. Empty or missing without one. */
  header?: string | null
  /** 2 female, anything else male. */
  sex?: number | null
  introduction?: string | null
  /** Province, city and district joined by "-". */
  address?: string | null
}
export interface OwnPublication extends EntrepreneurPublication, Term {
  /** 1 if the offer is hidden from other users. */
  state: number
}

export interface PublicationForm extends Contributions {
  industryIdList: ChosenIndustry[]
  /** Comma-separated names of the industries. */
  postName: string
  /** Chosen contributions, such as ["giveMoney"]. */
  checkboxValue1: Contribution[]
  investableAmount: string
  investableTime: string
  /** Comma-separated URLs of certificates, or empty. */
  zhengshu: string
  myIntro: string
  cid?: Id
}

declare module 'contract' {
  interface Business {
    /** The caller's offers to become a partner. */
    'GET api/entrepreneur/page': { request: { page: number; limit: number }; response: Listed<OwnPublication> }
    'GET api/entrepreneur/:id': { response: OwnPublication & Pick<PublicationForm, 'industryIdList'> }
    'POST api/entrepreneur': { request: PublicationForm; response: { id: Id } }
    /** Replaces the whole record except for the industries, so include unchanged fields. */
    'PUT api/entrepreneur': { request: PublicationForm & { id: Id }; response: null }
    /** Returns a message to show. */
    'DELETE api/entrepreneur': { query: { ids: Id }; response: string }

    /**
     * Finds entrepreneurs' offers. `investableAmount` and `investableTime` hold the ids of the chosen options,
     * comma-separated.
     */
    'POST api/entrepreneur/page/entrepreneur': {
      request:
        | { page: number; limit: number; industry?: Id }
        | (PartnerSearch & PartnerFilter & { investableAmount?: string; investableTime?: string })
      response: Listed<EntrepreneurPublication>
    }
  }
}
