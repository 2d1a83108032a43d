import type { Id } from '../values'
import type { Page, Profile } from './profiles'

export interface SystemNotice {
  msgId: Id
  /** Instead of `msgId`. */
  id?: Id | null
  title?: string | null
  /** Lines separated by "\n". */
  content: string
  createDate?: string | null
  /** Instead of `createDate`. */
  createTime?: string | null
  /** The user whom it is about. */
  sendId?: Id | null
  /** 3: a tap opens the profile of `sendId`. */
  msgType?: number | string | null
}

/** What is new, behind the red dots of the message tab. */
export interface NoticeCounts {
  visit?: number
  collected?: number
  sysMsg?: number
  /** Requests for photos and contacts. */
  exchange?: number
}

/** Somebody who looked at the user's profile, or keeps it. */
export interface Visitor extends Pick<Profile, 'userId' | 'nickName' | 'headImage' | 'gender' | 'isSingle'> {
  /** As it is shown. */
  date: string
}

interface ToAssistant {
  recvId: Id
}
/**
 * The conversation with an assistant: the account by itself, or what was said to it. Its id lies as text under
 * `assistantId` for an hour.
 */
export type Assistant = { userId?: Id | null; msgList?: ToAssistant[] | null } | ToAssistant[]

declare module 'contract' {
  interface Dating {
    'GET /msg/page': { ask: { userType: 1; size: number; page: number }; answer: Page<SystemNotice> }
    'GET /msg/getMsgCount': { answer: NoticeCounts }
    /** 1 customer service, 2 the matchmakers' information assistant. */
    'POST /assistant/message': { query: { type: 1 | 2 }; answer: Assistant }
    /** Anything that isn't empty shows the assistant in the message tab. */
    'POST /settled/mySeettled': { answer: object[] | null }

    'GET /visit/visit': { answer: Visitor[] | null }
    /** Whom the user looked at. */
    'GET /visit/myVisit': { answer: Profile[] | null }

    /** A user, or a teacher by the user id; true: now among the favourites. */
    'POST /collect/addOrDel': { query: { userId: Id }; answer: boolean }
    'GET /collect/myCollect': { answer: Profile[] | null }
    /** Who keeps the user. */
    'GET /collect/collected': { answer: Visitor[] | null }
  }
}
