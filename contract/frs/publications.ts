import type { Id, Listed } from '../values'
import type { ChosenIndustry } from './industries'
import type { Contribution, Contributions, PartnerFilter, PartnerSearch, Term } from './needs'

/** An entrepreneur's offer, as other users see it. */
export interface EntrepreneurPublication extends Contributions {
  id: Id
  /** Labels of dictionary entries, such as "5-20万" and "3个月内". */
  investableAmount: string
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
  /** 1 if other users can't see the publication. */
  state: number
}

export interface PublicationForm extends Contributions {
  industryIdList: ChosenIndustry[]
  /** Comma-separated names of the industries. */
  postName: string
  /** Lists the contributions whose fields are "1". */
  checkboxValue1: Contribution[]
  investableAmount: string
  investableTime: string
  /** Comma-separated URLs, or empty. */
  zhengshu: string
  myIntro: string
  /** Id of an earlier publication of the caller. */
  cid?: Id
}

declare module 'contract' {
  interface Business {
    /** The caller's publications. */
    'GET api/entrepreneur/page': { request: { page: number; limit: number }; response: Listed<OwnPublication> }
    /** One of the caller's publications, for editing. */
    'GET api/entrepreneur/:id': { response: OwnPublication & Pick<PublicationForm, 'industryIdList'> }
    'POST api/entrepreneur': { request: PublicationForm; response: { id: Id } }
    /** Replaces the whole record, so send all fields that were loaded. The industries can't be changed. */
    'PUT api/entrepreneur': { request: PublicationForm & { id: Id }; response: null }
    /** Returns a message to show. Deleting the last publication ends the caller's role as an entrepreneur. */
    'DELETE api/entrepreneur': { query: { ids: Id }; response: string }

    /**
     * Finds publications by industry, or by text and filters. `investableAmount` and `investableTime` hold
     * comma-separated ids of dictionary entries.
     */
    'POST api/entrepreneur/page/entrepreneur': {
      request:
        | { page: number; limit: number; industry?: Id }
        | (PartnerSearch & PartnerFilter & { investableAmount?: string; investableTime?: string })
      response: Listed<EntrepreneurPublication>
    }
  }
}
