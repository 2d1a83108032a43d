import type { Id } from '../values'
import type { RealNameRecord } from './real-name'

/** `type` is the login method. */
export type LoginAsk = { username: string } & (
  | {
      /** By password or SMS code. Both fields are sent as typed, so the unused one is usually empty. */
      type: 'mima' | 'yanzhengma'
      password: string
      codepass: string
    }
  | {
      /** By the phone number that the carrier confirms. The token and the openid are its proof. */
      type: 'yijiandenglu'
      password: ''
      codepass: ''
      access_token: string
      openid: string
    }
  | {
      /** Switches to a saved account. A valid token identifies it, as the phone number may have changed. */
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
    /**
     * User id in the business backend, which education and medicine share. Ids are missing for backends that don't know
     * the user.
     */
    frsUserId?: Id | null
    /** Dating. */
    lnqUserId?: Id | null
    /** Children's. */
    pmzUserId?: Id | null
    /** Family roots. */
    xwUserId?: Id | null
    /** Services. */
    vqappUserId?: Id | null
    renzheng?: RealNameRecord | null
    user: {
      id: Id
      /** URL of the profile picture. */
      header: string
      nickname: string
      /** Both contain the phone number. */
      username: string
      phone: string
    }
  }
}

/** The user's ids in the backends, as returned by the login. */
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
  /** As of the time when the account was saved. */
  header: string
  nickname: string
  phone: string
  /** Token of the latest login, encrypted. Older entries have it as plain text. */
  access_token: string
}

declare module 'contract' {
  /** Storage keys of the session. Logging out removes `userid` and `access_token`, but keeps `infoArr`. */
  interface Stored {
    /** Missing for guests. */
    userid: UserIds
    /** Sent to all backends in the header `token`. */
    access_token: string
    /** JSON of `SavedAccount[]`, oldest first, with unique `mobile` values. */
    infoArr: string
  }
  interface Account {
    /** Returns code 200 and the session. Any other code is a refusal. `message` and `msg` have the same text. */
    'POST login': { request: LoginAsk; response: LoginAnswer['data']; map: LoginAnswer['map'] }
    /** On logout, the app ends the local session whatever the response is. `cancel` 1 deletes the account. */
    'POST logout': { request: { cancel?: 1 }; response: null }
    /**
     * Sends an SMS code. `type`: 1 registration, 6 new password and security checks, 8 login, "15" new youth mode
     * password. `message` is shown on success and failure.
     */
    'POST smsSend': { request: { phone: string; type: 1 | 6 | 8 | '15' }; response: null }
    /** Creates an account without a password, which can be set later. */
    'POST registerEnter/add': {
      request: {
        param: {
          /** The phone number. */
          username: string
          password: ''
          /** Invitation code of the user who invited them. */
          referralId: string
          /** The SMS code. */
          codepass: string
          confirmPassword: ''
        }
        source: 4
      }
      response: null
    }
    /** Sets a new login password for a user who isn't logged in. `msg` is shown. */
    'POST member/forgotPassword': {
      request: { phone: string; password: string; referralId: string; codepass: string; confirmPassword: string }
      response: null
    }
    /** Current data of a saved account. `userId` is its `mobile`. */
    'POST userInfoById': {
      request: { userId: Id; positionId: ''; type: 1 }
      response: { id: Id; header: string; nickname: string } | null
    }
  }
}
