import type { Id } from '../values'
import type { Education, Income, Page, PageAsk, Profile } from './profiles'

/** What a member looks for; what is missing doesn't matter. The backend keeps one for each user. */
export interface MatchQuery {
  /** Two digits each, as in the profile. */
  province?: string
  city?: string
  region?: string
  /** Years */
  minAge?: number
  maxAge?: number
  /** cm */
  minHeight?: number
  maxHeight?: number
  education?: Education
  income?: Income
  /** 1 yes, 2 no. */
  haveCar?: '1' | '2'
  /** As in the profile. */
  houseInfo?: '1' | '2' | '3' | '4'
}

/** Somebody whom the backend picked. */
export interface QuickMatch extends Pick<Profile, 'headImage' | 'height' | 'education' | 'declaration'> {
  userId: Id
  nickName?: string | null
  /** Some backends say `id`, `avatar` and `nickname` for these three. */
  id?: Id | null
  avatar?: string | null
  nickname?: string | null
  /** Years */
  age?: number | null
  /** Names here, not codes. */
  province?: string | null
  city?: string | null
  region?: string | null
}

declare module 'contract' {
  interface Dating {
    /** Null: the user hasn't searched yet. */
    'GET /user/matchUserPageQuery': { answer: MatchQuery | null }
    /** The page size is the `userNum` of the user's membership. */
    'POST /user/matchUserPage': { ask: PageAsk & MatchQuery; answer: Page<Profile> }
    'POST /user/kstdUserPage': { ask: PageAsk; answer: Page<QuickMatch> }
  }
}
