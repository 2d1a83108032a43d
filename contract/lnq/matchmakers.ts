import type { Code, Id } from '../values'
import type { Page, PageAsk, Profile } from './profiles'

/** What every applicant tells. */
interface Answers {
  /** Years in the trade: 1 up to one, 2 up to three, 3 up to five, 4 more. */
  year: '1' | '2' | '3' | '4'
  /** People introduced: 1 up to 10, 2 up to 50, 3 more. */
  introNum: '1' | '2' | '3'
  /** Marriages made: 1 up to 10, 2 up to 50, 3 more. */
  marriage: '1' | '2' | '3'
  /** The account's own number. */
  tel: string
  /** Two digits each: where the applicant works; "00" for any, all three empty when not chosen. */
  province: string
  city: string
  region: string
  /** To the matchmakers' terms. */
  agreed: true
}

/** The first step of an application; goes to the second as JSON in the query `formData`. */
export interface PersonalAnswers extends Answers {
  type: '1'
  /** Has been a matchmaker before: 1 yes, 2 no. */
  experience: '1' | '2'
}

export interface PersonalApplication extends PersonalAnswers {
  realName: string
  /** The ID card number. */
  idcard: string
  /** The side with the portrait. */
  cardPic1: string
  /** The side with the emblem. */
  cardPic2: string
}

/** The same for a company. */
export interface CompanyAnswers extends Answers {
  type: '2'
  /** Staff: 1 up to 30, 2 up to 50, 3 more. */
  workerNum: '1' | '2' | '3'
}

export interface CompanyApplication extends CompanyAnswers {
  comName: string
  licensePhoto: string
}

/** Somebody whom the user brought in. */
export interface TeamMember extends Pick<Profile, 'userId' | 'headImage' | 'gender' | 'nickName' | 'regName'> {
  /** As it is shown. */
  createDate: string
  tel?: string | null
}

/** How many users the team brought in. */
export interface TeamCounts {
  month?: number
  today?: number
  total?: number
}

declare module 'contract' {
  interface Dating {
    /** Makes the order for the fee. */
    'POST /match/apply': { ask: PersonalApplication | CompanyApplication; answer: { order: { orderId: Id } } }
    /** The last application: 1 under review, 2 approved, 3 to be made again; `order`: of the fee that is still due. */
    'GET /match/myApply': {
      answer: { reviewStatus?: Code<1 | 2 | 3> | null; order?: { orderId: Id } | null } | null
    }
    /** The picture of the certificate; null until it is issued. */
    'GET /match/myCert': { answer: { certUrl?: string | null } | null }
    /** The same for an agent. */
    'GET /proxy/myCert': { answer: { certUrl?: string | null } | null }

    /** 1 users, 3 matchmakers, 4 agents, 5 brand officers. */
    'POST /team/myTeam': { ask: PageAsk & { partnerType: 1 | 3 | 4 | 5 }; answer: Page<TeamMember> }
    'POST /team/userCount': { query: { userType: 1 }; answer: TeamCounts }
  }
}
