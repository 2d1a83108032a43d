import type { Id } from '../values'
import type { Education, Income, Page, PageQuery, Profile } from './profiles'

/** Search criteria for partners. Missing fields match everyone. */
export interface MatchQuery {
  /** Two-digit codes of province, city and district. */
  province?: string
  city?: string
  region?: string
  /** In years. */
  minAge?: number
  maxAge?: number
  /** In cm. */
  minHeight?: number
  maxHeight?: number
  education?: Education
  income?: Income
  /** 1 yes, 2 no. */
  haveCar?: '1' | '2'
  /** 1 lives with their parents, 2 owns a home, 3 is about to buy one, 4 won't buy one. */
  houseInfo?: '1' | '2' | '3' | '4'
}

export interface QuickMatch extends Pick<Profile, 'headImage' | 'height' | 'education' | 'declaration'> {
  userId: Id
  nickName?: string | null
  /** Replaces `userId` if set. */
  id?: Id | null
  /** Replaces `headImage` if set. */
  avatar?: string | null
  /** Used if there is no `nickName`. */
  nickname?: string | null
  /** In years. */
  age?: number | null
  /** Names, not codes. */
  province?: string | null
  city?: string | null
  region?: string | null
}

declare module 'contract' {
  interface Dating {
    /** Returns the caller's last search, or `null` if there is none. */
    'GET /user/matchUserPageQuery': { response: MatchQuery | null }
    /** Users who match the criteria. The caller's membership limits their number. */
    'POST /user/matchUserPage': { request: PageQuery & MatchQuery; response: Page<Profile> }
    /** Users who have much in common with the caller. */
    'POST /user/kstdUserPage': { request: PageQuery; response: Page<QuickMatch> }
  }
}
