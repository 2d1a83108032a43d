import type { Id, Listed } from '../values'
import type { CompanyCard } from './companies'
import type { ChosenIndustry, IndustryPart } from './industries'
import type { ProjectCard } from './projects'
import type { BusinessCity } from './regions'

/** What a partner contributes: money, resources or advice. */
export type Contribution = 'giveMoney' | 'givePower' | 'giveLive'
/** "1" for each contribution that the partner makes. */
export type Contributions = Record<Contribution, '0' | '1'>

/** An industry with the chosen sub-industries in `selectedErji` or, if that is missing, in `sonIndustryList`. */
export interface NeedIndustry extends IndustryPart {
  selectedErji?: IndustryPart[] | null
  sonIndustryList?: IndustryPart[] | null
}

/** Paid period in which other users can see a publication. */
export interface Term {
  /** Remaining days of the paid period. */
  remainingDays?: number | null
  /** Such as "2027-01-22 10:30:00". */
  endTime?: string | null
  /** Whether the platform is still checking the user's transfer. */
  inReview?: boolean | null
}

interface NeedText extends Contributions {
  id: Id
  needIntro?: string | null
  vaxiIndustryEntityVoList?: NeedIndustry[] | null
}
export interface OwnNeed extends NeedText, Term {
  projectId?: Id | null
  projectName?: string | null
  /** Experience that the partner should have, such as "1-3年". */
  experience: string
  /** 3 if this search for a partner is hidden from other users. */
  status: number
  /** `region` is the project's province, city and district, joined by "-". */
  vaxiProjectInfoEntity?: { region: string } | null
}
/** A boss's search for a partner, as other users see it. */
export interface PartnerNeed extends NeedText {
  /** User id of the boss. */
  userId: Id
  experienceText: string
  industryLevelTextList?: string[] | null
  vaxiCompanyDTO: CompanyCard
  vaxiProjectInfoDTO?: ProjectCard | null
  userEntity: {
    id: Id
    username: string
    header?: string | null
    /** `sex`: 2 female, anything else male. */
    vaxiUserContextEntity?: { sex?: number | null; introduction?: string | null } | null
  }
}

export interface NeedForm extends Contributions {
  /** Id of the project that needs a partner, if any. */
  projectId: Id
  projectName: string
  industryIdList: (ChosenIndustry | NeedIndustry)[]
  /** Comma-separated names of the industries. */
  postName: string
  experience: string
  /** Chosen contributions, such as ["giveMoney"]. */
  checkboxValue1: Contribution[]
  needIntro: string
}

/** Filters for finding partners. */
export interface PartnerFilter {
  /** Comma-separated ids of sub-industries. */
  industryId?: string
  addressQueryList?: Pick<BusinessCity, 'cityId' | 'city' | 'provinceId'>[]
}
export interface PartnerSearch {
  type: 'all'
  /** Search text. Empty to match all entries. */
  search: string
  page: number
  limit: number
}

declare module 'contract' {
  interface Business {
    /** The caller's searches for partners. */
    'GET vaxicompanyneed/list': { response: OwnNeed[] }
    'GET vaxicompanyneed/:id': { response: OwnNeed }
    'POST vaxicompanyneed': { request: NeedForm; response: { id: Id } }
    /** Replaces the whole record, so include unchanged fields. */
    'PUT vaxicompanyneed': { request: NeedForm & { id: Id }; response: null }
    /** Long ids are sent as strings, as a JavaScript number would lose digits. */
    'DELETE vaxicompanyneed': { request: { id: number | Id }; response: null }

    /** Bosses' searches for partners. */
    'GET vaxicompanyneed/page/companyneed': {
      request: { page: number; limit: number; industry?: Id }
      response: Listed<PartnerNeed>
    }
    /** `experience` holds the ids of the chosen options, comma-separated. */
    'POST vaxicompanyneed/page/companyneedTwo': {
      request: PartnerSearch & PartnerFilter & { experience?: string }
      response: Listed<PartnerNeed>
    }
  }
}
