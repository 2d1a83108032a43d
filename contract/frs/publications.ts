import type { Id, Listed } from '../values'
import type { ChosenIndustry } from './industries'
import type { Contribution, Contributions, PartnerFilter, PartnerSearch, Term } from './needs'

/** What an entrepreneur offers, as others see it. Pages hand it on as JSON text in their query `form`. */
export interface EntrepreneurPublication extends Contributions {
  id: Id
  /** Labels of their dictionaries. */
  investableAmount: string
  investableTime: string
  /** Pictures of certificates, up to 6; as one text they are joined by ",". */
  zhengshu?: string | string[] | null
  /** Up to 700 characters. */
  myIntro: string
  vaxiIndustryEntityVoList: ChosenIndustry[]
  /** The entrepreneur. */
  userId: Id
  username: string
  /** Empty without a picture. */
  header?: string | null
  /** 2 a woman, any other value a man. */
  sex?: number | null
  introduction?: string | null
  /** Province, city and district joined by "-". */
  address?: string | null
}
/** One's own. */
export interface OwnPublication extends EntrepreneurPublication, Term {
  /** 1: its owner sees it in grey. */
  state: number
}

/** What the form sends; the flags say the same as `checkboxValue1`. */
export interface PublicationForm extends Contributions {
  industryIdList: ChosenIndustry[]
  /** Names of the industries, joined by ",". */
  postName: string
  checkboxValue1: Contribution[]
  investableAmount: string
  investableTime: string
  /** Joined by ","; empty for none. */
  zhengshu: string
  myIntro: string
  /** An earlier publication that the new one was started from. */
  cid?: Id
}

declare module 'contract' {
  interface Business {
    /** The member's own. */
    'GET api/entrepreneur/page': { ask: { page: number; limit: number }; answer: Listed<OwnPublication> }
    /** One of them, to be changed. Its industries stay as they are. */
    'GET api/entrepreneur/:id': { answer: OwnPublication & Pick<PublicationForm, 'industryIdList'> }
    'POST api/entrepreneur': { ask: PublicationForm; answer: { id: Id } }
    /** The whole record goes back, with the fields that the app doesn't know. */
    'PUT api/entrepreneur': { ask: PublicationForm & { id: Id }; answer: null }
    /** Answers the words to show. With the last one the member is no entrepreneur any more. */
    'DELETE api/entrepreneur': { query: { ids: Id }; answer: string }

    /** By one industry, or searched; amount and time are ids of their dictionaries' entries, joined by ",". */
    'POST api/entrepreneur/page/entrepreneur': {
      ask:
        | { page: number; limit: number; industry?: Id }
        | (PartnerSearch & PartnerFilter & { investableAmount?: string; investableTime?: string })
      answer: Listed<EntrepreneurPublication>
    }
  }
}
