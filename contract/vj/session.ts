import type { Id } from '../values'
import type { RealNameRecord } from './real-name'

/** How somebody logs in; each kind leaves the fields of the others empty. */
export type LoginAsk = { username: string } & (
  | {
      /** By password or by SMS code. Both fields go as they were typed; the other one's is usually empty. */
      type: 'mima' | 'yanzhengma'
      password: string
      codepass: string
    }
  | {
      /** With the number that the carrier confirms; the two values are its proof. */
      type: 'yijiandenglu'
      password: ''
      codepass: ''
      access_token: string
      openid: string
    }
  | {
      /** Back into a saved account. The token must still be valid and belong to the account with this number. */
      type: 'qiehuanzhanghao'
      password: ''
      codepass: ''
      access_token: string
    }
)

/** What every kind of login answers when it succeeds. */
export interface LoginAnswer {
  /** The session token, good for every backend. */
  data: string
  map: {
    /** The user on the business root, also in education and medicine. Who isn't known to a backend has no id there. */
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
      /** Address of the avatar. */
      header: string
      nickname: string
      /** Both are the phone number. */
      username: string
      phone: string
    }
  }
}

/** The user's id on each backend, as the login told them. */
export interface UserIds {
  frsUserId?: Id | null
  lnqUserId?: Id | null
  pmzUserId?: Id | null
  kvrUserId?: Id | null
  vqUserId?: Id | null
}

/** An account that somebody has logged in with on this device. */
export interface SavedAccount {
  /** The account's user id, whatever the name says. */
  mobile: Id
  /** As they were when the account was saved. */
  header: string
  nickname: string
  phone: string
  /** The token of its latest login. */
  access_token: string
}

declare module 'contract' {
  /** Stored keys of a session. Logging out removes `userid` and `access_token` and leaves the rest. */
  interface Stored {
    /** Nothing stored: a guest. */
    userid: UserIds
    /** Sent as the header `token` to every backend. */
    access_token: string
    /** JSON of `SavedAccount[]`, in the order in which they were added; one for each `mobile`. */
    infoArr: string
  }
  interface Account {
    /** Code 200 with the session; any other refuses. `message` and `msg` carry the same text. */
    'POST login': { ask: LoginAsk; answer: LoginAnswer['data']; map: LoginAnswer['map'] }
    /** Any answer ends the session on the device. `cancel` 1 ends the account itself. */
    'POST logout': { ask: { cancel?: 1 }; answer: null }
    /**
     * 1 registration, 6 a new password and the phone checks of the security pages, 8 login, "15" a new youth-mode
     * password. `message` is shown either way.
     */
    'POST smsSend': { ask: { phone: string; type: 1 | 6 | 8 | '15' }; answer: null }
    /** An account without a password; it can get one later. */
    'POST registerEnter/add': {
      ask: {
        param: {
          /** The phone number. */
          username: string
          password: ''
          /** Whoever invited the user. */
          referralId: string
          /** The SMS code. */
          codepass: string
          confirmPassword: ''
        }
        source: 4
      }
      answer: null
    }
    /** A new login password for somebody who isn't logged in. `msg` is shown. */
    'POST member/forgotPassword': {
      ask: { phone: string; password: string; referralId: string; codepass: string; confirmPassword: string }
      answer: null
    }
    /** One saved account as it is today; `userId` is its `mobile`. */
    'POST userInfoById': {
      ask: { userId: Id; positionId: ''; type: 1 }
      answer: { id: Id; header: string; nickname: string } | null
    }
  }
}
