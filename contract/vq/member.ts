import type { Code, Id } from '../values'

/** The caller's own data in the services mini-app. */
export interface Member {
  id: Id
  nickname: string
  phone: string
  /** URL of the profile picture. */
  header?: string | null
  /** 1 male, 2 female. */
  sex?: Code<1 | 2> | '' | null
  /** Such as "1990-05-01". */
  birthdate?: string | null
  /** Not empty if a pay password is set. */
  zhifupassword?: string | null
  /** Balance in yuan. */
  money: number | string
  isVip?: Code<0 | 1> | null
  /** Such as "2026-12-31". */
  vipEndTime?: string | null
  /** 1 if new orders are read aloud. */
  message14?: Code<0 | 1> | null
}

/** The other user in a conversation. */
export interface ChatPartner extends Pick<Member, 'id' | 'nickname' | 'phone' | 'header'> {
  positionId?: Id | null
}

/** Red dots that mark unread notices and messages. */
export interface UnreadFlags {
  /** Whether there are unread notices, or unread messages to the user as an individual. */
  homePageMessage?: boolean | null
  /** Whether there are unread system notices. */
  myPageInform?: boolean | null
  /** Whether there are unread messages to the user's recruiting company. */
  companyChat?: boolean | null
  /** Whether there are unread messages to the user as a job seeker. */
  searchJobChat?: boolean | null
  /** Whether there are unread messages to the user as a master (tradesperson). */
  waiterChat?: boolean | null
  /** Whether there are unread messages to the user's housekeeping company. */
  houseServiceChat?: boolean | null
  /** Whether there are unread messages to the user's repair company. */
  maintainServiceChat?: boolean | null
  /** Whether there are unread messages from customer service. */
  advise?: boolean | null
}

declare module 'contract' {
  interface Services {
    /** Returns the caller, or `code` 401 without data for guests. */
    'POST member/selectMember': { request: { userid?: Id }; response: Member | null }
    /** Returns the fields of the caller directly, without `code` and `data`. */
    'POST member/searchGetId': { request: { cancelType?: 1 }; bare: Member }
    /** Returns the fields of a user directly, without `code` and `data`. */
    'POST member/searchByMid': { request: { mId: Id; positionId: Id | '' }; bare: ChatPartner }
    /** A new `nickname` has up to 5 characters. `birthdate` is empty if unknown. */
    'POST member/updateMember': {
      request: { header: string; nickname: string; sex: Code<1 | 2> | '' | null; birthdate: string }
      response: null
    }
    'GET home/redHits': { response: UnreadFlags | null }
  }
}
