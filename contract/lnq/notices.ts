import type { Id } from '../values'
import type { Page, Profile } from './profiles'

export interface SystemNotice {
  msgId: Id
  /** Used if `msgId` is empty. */
  id?: Id | null
  title?: string | null
  /** Lines are separated by "\n". */
  content: string
  createDate?: string | null
  /** Used if `createDate` is empty. */
  createTime?: string | null
  /** The user whom the notice is about. */
  sendId?: Id | null
  /** 3 if a tap opens the profile of `sendId`. */
  msgType?: number | string | null
}

/** Numbers of new entries, for the red dots in the message tab. */
export interface NoticeCounts {
  visit?: number
  collected?: number
  sysMsg?: number
  /** Unanswered requests for albums and contact details. */
  exchange?: number
}

/** A user who has viewed or favourited the caller's profile. */
export interface Visitor extends Pick<Profile, 'userId' | 'nickName' | 'headImage' | 'gender' | 'isSingle'> {
  /** Formatted for display. */
  date: string
}

interface AssistantMessage {
  recvId: Id
}
/** An assistant's account. Its id is in `userId`, or in the `recvId` of a message. */
export type Assistant = { userId?: Id | null; msgList?: AssistantMessage[] | null } | AssistantMessage[]

declare module 'contract' {
  interface Dating {
    'GET /msg/page': { request: { userType: 1; size: number; page: number }; response: Page<SystemNotice> }
    'GET /msg/getMsgCount': { response: NoticeCounts }
    /** Returns the account of customer service (`type` 1) or of the assistant for matchmakers (2). */
    'POST /assistant/message': { query: { type: 1 | 2 }; response: Assistant }
    /** Returns the caller's roles, such as matchmaker. Empty if there are none. */
    'POST /settled/mySeettled': { response: object[] | null }

    'GET /visit/visit': { response: Visitor[] | null }
    /** Profiles that the caller has viewed. */
    'GET /visit/myVisit': { response: Profile[] | null }

    /** Adds or removes a favourite. Returns `true` if the user is now a favourite. */
    'POST /collect/addOrDel': { query: { userId: Id }; response: boolean }
    'GET /collect/myCollect': { response: Profile[] | null }
    /** Users who have favourited the caller. */
    'GET /collect/collected': { response: Visitor[] | null }
  }
}
