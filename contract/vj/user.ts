import type { Id } from '../values'

/** Whether something is set: any text says yes, none or an empty one no. The secret itself never leaves the backend. */
type IsSet = string | null

/** A user's own account. */
export interface AccountUserInfo {
  id: Id
  /** The phone number, with which the account logs in. */
  username: string
  /** At most 5 characters. */
  nickname?: string | null
  /** Address of the avatar. */
  header?: string | null
  /** 1 "先生", 2 "女士" */
  sex?: 1 | 2 | '1' | '2' | '' | null
  /** "1990-05-01" */
  birthday?: string | null
  /** Names of the province, the city and the district. */
  provinceName?: string | null
  citiesName?: string | null
  cityName?: string | null
  /** Their codes, 6 digits each: "320000", "320500", "320505". */
  provinceCode?: string | null
  citiesCode?: string | null
  cityCode?: string | null
  /** The login password. */
  password?: IsSet
  /** The pay password. */
  zhifupassword?: IsSet
  /** The youth-mode password. */
  teenPassword?: IsSet
  /** Youth mode: 1 on; 0 or missing: off. */
  teenMode?: 0 | 1 | null
  /** The role in the business mini-app: 1 entrepreneur, 2 boss, 0 or missing: none. */
  frsIdentityLevel?: 0 | 1 | 2 | null
  /** Where withdrawals go: the holder's name and the Alipay account. */
  alipayName?: string | null
  alipayAccount?: string | null
  /** The bound WeChat account: its nickname, empty when there is none, and the address of its avatar. */
  wxNickname?: string | null
  wxUrl?: string | null
  /** Marks partners; pages only keep it. */
  hehuoren?: unknown
}

/** A picture that the backend offers as an avatar. The app event `setDefaultAvatar` hands over the chosen one. */
export interface DefaultAvatar {
  /** Its address. */
  header: string
}

declare module 'contract' {
  interface Account {
    /** Code 200, or 401 for a guest, who gets no data. */
    'GET userInfo': { answer: AccountUserInfo | null }
    /** The whole record as it was loaded, with what the user changed. */
    'POST updateUserById': { ask: AccountUserInfo; answer: null }
    'GET redis/cache/getDefaultHeader': { answer: DefaultAvatar[] | null }
    /** The account's id alone. */
    'POST searchGetId': { answer: { id: Id } }
  }
}
