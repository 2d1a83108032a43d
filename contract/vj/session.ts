import type { Id } from '../values'
import type { RealNameRecord } from './real-name'

/** `type` is the login method. */
export type LoginAsk = { username: string } & (
  | {
      /** Login with a password ("mima") or an SMS code ("yanzhengma"). */
      type: 'mima' | 'yanzhengma'
      password: string
      codepass: string
    }
  | {
      /** Login with the phone number that the carrier confirms. */
      type: 'yijiandenglu'
      password: ''
      codepass: ''
      access_token: string
      openid: string
    }
  | {
      /** Switches to a saved account. `access_token` identifies it, because its phone number may have changed. */
      type: 'qiehuanzhanghao'
      password: ''
      codepass: ''
      access_token: string
    }
)

export interface LoginAnswer {
  /** Session token for all backends. */
  data: string
  map: {
    /** User id in the backend of business, education and medicine. */
    frsUserId?: Id | null
    /** User id in the dating backend. */
    lnqUserId?: Id | null
    /** User id in the children's backend. */
    pmzUserId?: Id | null
    /** User id in the family roots backend. */
    xwUserId?: Id | null
    /** User id in the services backend. */
    vqappUserId?: Id | null
    renzheng?: RealNameRecord | null
    user: {
      id: Id
      /** URL of the profile picture. */
      header: string
      nickname: string
      /** The phone number, as in `phone`. */
      username: string
      phone: string
    }
  }
}

/** The user's id in each backend. */
export interface UserIds {
  frsUserId?: Id | null
  lnqUserId?: Id | null
  pmzUserId?: Id | null
  kvrUserId?: Id | null
  vqUserId?: Id | null
}

/** An account that was used on this device. */
export interface SavedAccount {
  /** The account's user id, despite the name. */
  mobile: Id
  /** URL of the profile picture at the time when the account was saved. */
  header: string
  /** Nickname at the time when the account was saved. */
  nickname: string
  phone: string
  /** Token of the latest login on this device, encrypted. Older versions of the app stored it as plain text. */
  access_token: string
}

declare module 'contract' {
  /** Storage keys of the session. */
  interface Stored {
    /** Missing for guests. */
    userid: UserIds
    /** Session token, sent to all backends in the header `token`. */
    access_token: string
    /** JSON of `SavedAccount[]`, oldest first, with unique `mobile` values. Stays after logging out. */
    infoArr: string
  }
  interface Account {
    'POST login': { request: LoginAsk; response: LoginAnswer['data']; map: LoginAnswer['map'] }
    /** Ends the session. `cancel` 1 also deletes the account. */
    'POST logout': { request: { cancel?: 1 }; response: null }
    /**
     * Sends an SMS code. `type`: 1 registration, 6 new login or pay password, 8 login, "15" new youth mode password.
     */
    'POST smsSend': { request: { phone: string; type: 1 | 6 | 8 | '15' }; response: null }
    /** Creates an account without a password, which can be set later. */
    'POST registerEnter/add': {
      request: {
        param: {
          /** The phone number. */
          username: string
          password: ''
          /** Invitation code of another user, or empty. */
          referralId: string
          /** The SMS code. */
          codepass: string
          confirmPassword: ''
        }
        source: 4
      }
      response: null
    }
    /** Sets a new login password for a user who isn't logged in. */
    'POST member/forgotPassword': {
      request: { phone: string; password: string; referralId: string; codepass: string; confirmPassword: string }
      response: null
    }
    'POST userInfoById': {
      request: { userId: Id; positionId: ''; type: 1 }
      response: { id: Id; header: string; nickname: string } | null
    }
  }
}
