/** Tokens for the dating backend. */
export interface Session {
  /** Sent in the header `token`. */
  accessToken: string
  /** Missing if the old refresh token remains valid. */
  refreshToken?: string | null
  /** Lifetime of the access token, in seconds. */
  accessTokenExpiresIn?: number | null
}

declare module 'contract' {
  interface Stored {
    refreshToken: string
    /** Unix time in ms. */
    tokenExpireTime: number
    /** 1 active, 2 frozen, 3 banned, 4 deleted. Strings may contain extra quotation marks. */
    accountStatus: number | string
    /** JSON of up to ten `SavedAccount` entries. */
    multiAccounts: string
  }
  interface Dating {
    /** Needs the refresh token in the header `refreshToken`. */
    'POST /sys/refreshToken': { response: Session }
  }
}
