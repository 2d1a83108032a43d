import type { Id } from '../values'
import type { Education, Income, Page, PageQuery, Profile } from './profiles'

/** Missing fields match everyone. The backend stores the last query of each user. */
export interface MatchQuery {
  /** Two digits each, as in `Profile`. */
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
  /** Same codes as in `Profile`. */
  houseInfo?: '1' | '2' | '3' | '4'
}

export interface QuickMatch extends Pick<Profile, 'headImage' | 'height' | 'education' | 'declaration'> {
  userId: Id
  nickName?: string | null
  /** Some backends use `id`, `avatar` and `nickname` instead of `userId`, `headImage` and `nickName`. */
  id?: Id | null
  avatar?: string | null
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
    /** Returns `null` if the user hasn't searched yet. */
    'GET /user/matchUserPageQuery': { response: MatchQuery | null }
    /** The page size is `userNum` of the user's `MemberRights`. */
    'POST /user/matchUserPage': { request: PageQuery & MatchQuery; response: Page<Profile> }
    'POST /user/kstdUserPage': { request: PageQuery; response: Page<QuickMatch> }
  }
}
