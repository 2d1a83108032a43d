import type { Code } from '../values'

export interface IntroPoint {
  title: string
  content: string
}

/** A success story, shown in an introduction. */
export interface IntroCase extends IntroPoint {
  cover: string
  name: string
}

/** Content of a page that introduces a role or a feature. */
export interface IntroRecord {
  cover?: string | null
  /** URL of the video, or empty. */
  video?: string | null
  mainTitle: string
  mainContent: string
  advantages?: IntroPoint[] | null
  cases?: IntroCase[] | null
  faqs?: IntroPoint[] | null
}

/**
 * Topic of an introduction: 1 city agent, 2 promotion partner, 3 master, 4 housekeeping company, 5 repair company, 6
 * advertiser in the children's mini-app, 7 matchmaker, 8 doctor, 9 nurse, 10 textbook search, 11 folk doctor.
 */
export type IntroType = Code<1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11>

declare module 'contract' {
  interface Services {
    'GET home/getIntroPageList': { request: { type: IntroType }; response: IntroRecord | null }
    /** Sends an SMS code for the application as city agent or promotion partner. In `data`, `code` is 0 on success. */
    'GET member/smsSend': { request: { phone: string; type: 15 }; response: { code: number | string; msg: string } }
    /** Applies as a city agent or promotion partner. `name` has up to 7 characters, `code` comes by SMS. */
    'POST joinInfo/saveJoinInfo': {
      request: {
        name: string
        phone: string
        code: string
        city: string
        cityCode: string
        type: '代理商' | '合伙人'
      }
      response: null
    }
  }
}
