import type { Id } from '../values'

/** Not empty if the password is set. The password itself is never sent. */
type IsSet = string | null

/** The user's own account. */
export interface AccountUserInfo {
  id: Id
  /** The phone number, which is also the login name. */
  username: string
  /** Up to 5 characters if typed in the app. */
  nickname?: string | null
  /** URL of the profile picture. */
  header?: string | null
  /** 1 male ("先生"), 2 female ("女士"). */
  sex?: 1 | 2 | '1' | '2' | '' | null
  /** Such as "1990-05-01". */
  birthday?: string | null
  /** Names of province, city and district. */
  provinceName?: string | null
  citiesName?: string | null
  cityName?: string | null
  /** Six-digit codes of province, city and district, such as "320000", "320500", "320505". */
  provinceCode?: string | null
  citiesCode?: string | null
  cityCode?: string | null
  password?: IsSet
  /** Whether there is a pay password. */
  zhifupassword?: IsSet
  teenPassword?: IsSet
  teenMode?: 0 | 1 | null
  /** Role in the business mini-app: 1 entrepreneur, 2 boss, 0 or missing for none. */
  frsIdentityLevel?: 0 | 1 | 2 | null
  /** Name of the holder of the Alipay account. */
  alipayName?: string | null
  /** Alipay account for withdrawals. */
  alipayAccount?: string | null
  /** Nickname of the linked WeChat account, empty if there is none. */
  wxNickname?: string | null
  /** URL of the linked WeChat account's profile picture. */
  wxUrl?: string | null
  /** Not used by the app. */
  hehuoren?: unknown
}

/** A profile picture that users can choose. */
export interface DefaultAvatar {
  header: string
}

declare module 'contract' {
  interface Account {
    /** Returns code 200, or 401 without data for guests. */
    'GET userInfo': { response: AccountUserInfo | null }
    /** Send all fields that were loaded, not only the changed ones. */
    'POST updateUserById': { request: AccountUserInfo; response: null }
    'GET redis/cache/getDefaultHeader': { response: DefaultAvatar[] | null }
    /** Returns the caller's id. */
    'POST searchGetId': { response: { id: Id } }
  }
}
