import type { Id, Listed } from '../values'
import type { CompanyCard } from './companies'
import type { ChosenIndustry, IndustryPart } from './industries'
import type { ProjectCard } from './projects'
import type { BusinessCity } from './regions'

/** What a partner brings: money, resources, advice. "1" when they do. */
export type Contribution = 'giveMoney' | 'givePower' | 'giveLive'
export type Contributions = Record<Contribution, '0' | '1'>

/** A need's industry with the chosen parts, which stand under either name. */
export interface NeedIndustry extends IndustryPart {
  selectedErji?: IndustryPart[] | null
  sonIndustryList?: IndustryPart[] | null
}

/** For how long others still see an entry, as far as a backend tells its owner. */
export interface Term {
  /** Of the time that is paid for. */
  remainingDays?: number | null
  /** "2027-01-22 10:30:00" */
  endTime?: string | null
  /** A transfer for it is being checked. */
  inReview?: boolean | null
}

interface NeedText extends Contributions {
  id: Id
  needIntro?: string | null
  vaxiIndustryEntityVoList?: NeedIndustry[] | null
}
/** A boss's own need. */
export interface OwnNeed extends NeedText, Term {
  projectId?: Id | null
  projectName?: string | null
  /** A label of its dictionary. */
  experience: string
  /** 3: its owner sees it in grey. */
  status: number
  /** Province, city and district joined by "-". */
  vaxiProjectInfoEntity?: { region: string } | null
}
/** A need as others see it. Pages hand it on as JSON text in their query `form`. */
export interface PartnerNeed extends NeedText {
  /** The boss. */
  userId: Id
  experienceText: string
  industryLevelTextList?: string[] | null
  vaxiCompanyDTO: CompanyCard
  vaxiProjectInfoDTO?: ProjectCard | null
  userEntity: {
    id: Id
    username: string
    header?: string | null
    /** 2 a woman, any other value a man. */
    vaxiUserContextEntity?: { sex?: number | null; introduction?: string | null } | null
  }
}

/** What the form sends; the flags say the same as `checkboxValue1`. */
export interface NeedForm extends Contributions {
  /** Both empty without a project. */
  projectId: Id
  projectName: string
  industryIdList: (ChosenIndustry | NeedIndustry)[]
  /** Names of the industries, joined by ",". */
  postName: string
  experience: string
  checkboxValue1: Contribution[]
  needIntro: string
}

/** What a filter of needs or publications has in common. */
export interface PartnerFilter {
  /** Ids of parts of industries, joined by ",". */
  industryId?: string
  addressQueryList?: Pick<BusinessCity, 'cityId' | 'city' | 'provinceId'>[]
}
/** A search in all of them. */
export interface PartnerSearch {
  type: 'all'
  /** Empty for all. */
  search: string
  page: number
  limit: number
}

declare module 'contract' {
  interface Business {
    /** All that the member has. */
    'GET vaxicompanyneed/list': { answer: OwnNeed[] }
    /** One of them, to be changed. */
    'GET vaxicompanyneed/:id': { answer: OwnNeed }
    'POST vaxicompanyneed': { ask: NeedForm; answer: { id: Id } }
    /** The whole record goes back, with the fields that the app doesn't know. */
    'PUT vaxicompanyneed': { ask: NeedForm & { id: Id }; answer: null }
    /** The id as a number, unless it has more digits than a number keeps. */
    'DELETE vaxicompanyneed': { ask: { id: number | Id }; answer: null }

    /** Without an industry all. */
    'GET vaxicompanyneed/page/companyneed': {
      ask: { page: number; limit: number; industry?: Id }
      answer: Listed<PartnerNeed>
    }
    /** `experience`: ids of its dictionary's entries, joined by ",". */
    'POST vaxicompanyneed/page/companyneedTwo': {
      ask: PartnerSearch & PartnerFilter & { experience?: string }
      answer: Listed<PartnerNeed>
    }
  }
}
