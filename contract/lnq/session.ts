import type { Code } from '../values'

/** Tokens of the dating backend. */
export interface Session {
  /** Kept under `access_token`, sent as the header `token`. */
  accessToken: string
  /** Kept under `refreshToken`; missing when the old one stays. */
  refreshToken?: string | null
  /** Seconds. `tokenExpireTime` keeps the moment in Unix ms. */
  accessTokenExpiresIn?: number | null
}

/** Under `accountStatus`: 1 normal, 2 frozen, 3 banned, 4 cancelled. */
export type AccountStatus = Code<1 | 2 | 3 | 4>

declare module 'contract' {
  interface Dating {
    /** Takes the refresh token as the header `refreshToken`, and no `token`. */
    'POST /sys/refreshToken': { answer: Session }
  }
}
