import type { Code, Id } from '../values'
import type { Page, PageQuery, Profile } from './profiles'

interface Answers {
  /** Years of experience: code 1 for up to one, 2 for up to three, 3 for up to five, 4 for more. */
  year: '1' | '2' | '3' | '4'
  /**
   * Number of people whom the applicant has introduced to partners: code 1 for up to 10, 2 for up to 50, 3 for more.
   */
  introNum: '1' | '2' | '3'
  /** Number of marriages that the applicant has arranged: code 1 for up to 10, 2 for up to 50, 3 for more. */
  marriage: '1' | '2' | '3'
  /** Phone number of the account. */
  tel: string
  /** Region where the applicant works, as two-digit codes. "00" stands for all. Empty if no region was chosen. */
  province: string
  city: string
  region: string
  /** Whether the applicant has accepted the terms for matchmakers. */
  agreed: true
}

/** Answers on the first page of a person's application as a matchmaker. */
export interface PersonalAnswers extends Answers {
  type: '1'
  /** Whether the applicant has worked as a matchmaker: 1 yes, 2 no. */
  experience: '1' | '2'
}

export interface PersonalApplication extends PersonalAnswers {
  realName: string
  idcard: string
  /** Picture of the identity card's side with the portrait. */
  cardPic1: string
  /** Picture of the identity card's side with the emblem. */
  cardPic2: string
}

export interface CompanyAnswers extends Answers {
  type: '2'
  /** Number of employees: code 1 for up to 30, 2 for up to 50, 3 for more. */
  workerNum: '1' | '2' | '3'
}

export interface CompanyApplication extends CompanyAnswers {
  comName: string
  licensePhoto: string
}

export interface TeamMember extends Pick<Profile, 'userId' | 'headImage' | 'gender' | 'nickName' | 'regName'> {
  /** Formatted for display. */
  createDate: string
  tel?: string | null
}

/** Numbers of users whom the caller has invited. */
export interface TeamCounts {
  month?: number
  today?: number
  total?: number
}

declare module 'contract' {
  interface Dating {
    /** Applies as a matchmaker and creates an order for the fee. */
    'POST /match/apply': { request: PersonalApplication | CompanyApplication; response: { order: { orderId: Id } } }
    /**
     * `reviewStatus`: 1 under review, 2 approved, 3 refused or expired. `order` is only set if the fee has to be paid.
     */
    'GET /match/myApply': {
      response: { reviewStatus?: Code<1 | 2 | 3> | null; order?: { orderId: Id } | null } | null
    }
    /** Returns the URL of the caller's certificate as a matchmaker, or `null`. */
    'GET /match/myCert': { response: { certUrl?: string | null } | null }
    /** Returns the URL of the caller's certificate as an agent, or `null`. */
    'GET /proxy/myCert': { response: { certUrl?: string | null } | null }

    /** Returns users whom the caller has invited. `partnerType`: 1 all, 3 matchmakers, 4 agents, 5 brand officers. */
    'POST /team/myTeam': { request: PageQuery & { partnerType: 1 | 3 | 4 | 5 }; response: Page<TeamMember> }
    'POST /team/userCount': { query: { userType: 1 }; response: TeamCounts }
  }
}
