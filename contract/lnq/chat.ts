import type { Id } from '../values'
import type { Page, PageAsk } from './profiles'

/** A private message, from the lists and from the socket. */
export interface ChatMessage {
  id: number
  /** The sender's own id for it, which comes back to tell that it arrived. */
  tmpId?: string | null
  sendId: Id
  recvId: Id
  /** Text with emoji tags, or the address of the picture or the recording. */
  content: string
  /** 0 text, 1 picture, 3 voice. */
  type: 0 | 1 | 3
  /** Any form that parses as a date. */
  sendTime: string | number
  /** Seconds, voice only. */
  duration?: number | null
}

/** Somebody whom the user has a chat with. */
export interface Friend {
  id: Id
  /** Instead of `id`. */
  userId?: Id | null
  nickName: string
  /** The same for matchmakers. */
  name?: string | null
  headImage?: string | null
  /** Instead of `headImage`. */
  avatar?: string | null
  /** 2 the conversation with an emotion teacher. */
  type?: number | null
  /** "1" member, "2" emotion teacher. */
  userType?: '1' | '2' | null
  /** Only on a teacher's row. */
  teacherId?: Id | null
  lastMessage?: string | null
  /** As it is shown, when `sendTime` is 0. */
  time?: string | null
  /** Unix ms; 0 without a message. */
  sendTime?: number | null
  unreadCount?: number | null
  /** The last message is the user's own. */
  lastMessageFromSelf?: boolean | null
}

/** What the app sends on the dating socket at "/im": the login first, then heartbeats. */
export type ImAsk = { cmd: 0; data: { accessToken: string } } | { cmd: 1; data: Record<string, never> }

/** `news`: somebody has asked the user for something, or answered; it concerns no conversation. */
type ImPush = ChatMessage | { type: 'typing'; sendId: Id } | { type: 'pong' } | { type: 'news' }
/** What the socket answers: `cmd` 0 login accepted, 1 heartbeat; the rest is pushed, bare or under another `cmd`. */
export type ImFrame = { cmd: 0 | 1 } | { cmd: number; data: ImPush } | ImPush

/** One user asks for another's phone number or WeChat id. */
export interface ContactRequest {
  applyId: Id
  senderId: Id
  recvId: Id
  /** 1 phone number, 2 WeChat id. */
  applyType: 1 | 2
  /** 0 and 1 open, 2 agreed, 3 refused. */
  status?: 0 | 1 | 2 | 3 | null
  /** Unix ms or a date. */
  createDate?: string | number | null
  /** Instead of `createDate`. */
  createTime?: string | number | null
}

/** One user asks another to show each other their albums. */
export interface PhotoExchange {
  exchangeId: Id
  /** Who asks. */
  applyId: Id
  /** Who is asked. */
  applyedId: Id
  /** 1 open, 2 agreed, 3 refused. */
  status: 1 | 2 | 3
  createDate?: string | null
  /** Instead of `createDate`. */
  createTime?: string | null
}

interface MessagesAsk {
  friendId: Id
  /** From 1. */
  page: number
  size: number
}

declare module 'contract' {
  interface Dating {
    'GET /friend/list': { answer: Friend[] | null }
    'POST /friend/add': { query: { friendId: Id }; answer: null }

    /** `tmpId`: "msg_", Unix ms, "_" and up to nine random characters. */
    'POST /message/private/send': {
      ask: Pick<ChatMessage, 'content' | 'type'> & { recvId: Id | number; tmpId: string; duration?: number }
      /** The new message's id, by itself or in a record. */
      answer: { id?: number; msgId?: number } | number
    }
    'GET /message/private/history': { ask: MessagesAsk; answer: ChatMessage[] | null }
    /** Newest first. */
    'GET /message/private/historyLiebiao': { ask: MessagesAsk; answer: ChatMessage[] | null }
    /** All the user's messages with a higher id, whoever they are with. */
    'GET /message/private/loadOfflineMessage': { ask: { minId: number }; answer: ChatMessage[] | null }
    'GET /message/private/read': { ask: { friendId: Id }; answer: null }
    /** Whether the chat page shows the welcome video. */
    'GET /user/toHello': { answer: boolean }

    'POST /user/applyUserInfo': { ask: { recvId: Id | number; applyType: 1 | 2 }; answer: null }
    /** Requests to the user. */
    'POST /user/applyPage': { ask: PageAsk; answer: Page<ContactRequest> }
    /** The user's own requests; `userId`: only those to this one. */
    'POST /user/myApplyPage': { ask: PageAsk & { userId?: Id }; answer: Page<ContactRequest> }
    'POST /user/passApply': { query: { applyId: Id; status: 2 | 3 }; answer: null }

    'GET /user/exchangePhoto': { ask: { userId: Id }; answer: null }
    /** True once it is agreed. */
    'GET /user/confirmExchange': { ask: { exchangeId: Id }; answer: boolean }
    'POST /user/refuseExchange': { query: { exchangeId: Id }; answer: null }
    /** Requests to the user. */
    'POST /user/exchangePage': { ask: PageAsk; answer: Page<PhotoExchange> }
    /** The user's own requests. */
    'POST /user/myExchangePage': { ask: PageAsk; answer: Page<PhotoExchange> }
  }
}
