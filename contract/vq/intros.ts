import type { Code } from '../values'

export interface IntroPoint {
  title: string
  content: string
}

/** Someone's success. */
export interface IntroCase extends IntroPoint {
  /** Address of the picture. */
  cover: string
  /** Whom it is about. */
  name: string
}

/** What a role is about, told before someone applies for it. */
export interface IntroRecord {
  /** The picture before the video starts. */
  cover?: string | null
  /** Address of an MP4. */
  video?: string | null
  mainTitle: string
  mainContent: string
  advantages?: IntroPoint[] | null
  cases?: IntroCase[] | null
  faqs?: IntroPoint[] | null
}

/**
 * 1 city agent, 2 promotion partner, 3 master, 4 housekeeping company, 5 repair company, 6 children's advertiser,
 * 7 matchmaker, 8 doctor, 9 nurse, 10 textbook search, 11 folk doctor.
 */
export type IntroType = Code<1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11>

declare module 'contract' {
  interface Services {
    'GET home/getIntroPageList': { ask: { type: IntroType }; answer: IntroRecord | null }
    /** An SMS with a code for the application. The answer's own `code` 0: it was sent; its `msg` is for the user. */
    'GET member/smsSend': { ask: { phone: string; type: 15 }; answer: { code: number | string; msg: string } }
    /** City agents and promotion partners apply. `name`: up to 7 characters; `code`: from the SMS. */
    'POST joinInfo/saveJoinInfo': {
      ask: {
        name: string
        phone: string
        code: string
        city: string
        cityCode: string
        type: '代理商' | '合伙人'
      }
      answer: null
    }
  }
}
