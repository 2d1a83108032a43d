/** Tokens of the dating backend. */
export interface Session {
  /** Sent as the header `token`. */
  accessToken: string
  /** Missing when the old one stays. */
  refreshToken?: string | null
  /** Seconds. */
  accessTokenExpiresIn?: number | null
}

declare module 'contract' {
  interface Stored {
    refreshToken: string
    /** Unix ms */
    tokenExpireTime: number
    /** 1 normal, 2 frozen, 3 banned, 4 cancelled. Some write it in quotation marks. */
    accountStatus: number | string
    /** JSON of the accounts that were used on this phone. */
    multiAccounts: string
  }
  interface Dating {
    /** Takes the refresh token as the header `refreshToken`, and no `token`. */
    'POST /sys/refreshToken': { answer: Session }
  }
}
