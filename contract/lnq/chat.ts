import type { Id } from '../values'
import type { Page, PageQuery } from './profiles'

/** A private message, as returned by requests and by the websocket. */
export interface ChatMessage {
  id: number
  /** Id created by the sender's app, which uses it to recognise the message. */
  tmpId?: string | null
  sendId: Id
  recvId: Id
  /** Text with stickers such as "[lunet_3]", or the URL of a picture or recording. */
  content: string
  /** 0 text, 1 picture, 3 recording. */
  type: 0 | 1 | 3
  /** Unix time in ms, or a date. */
  sendTime: string | number
  /** In seconds. Only set for recordings. */
  duration?: number | null
}

export interface Friend {
  id: Id
  /** Used if `id` is empty. */
  userId?: Id | null
  nickName: string
  /** Some backends use it instead of `nickName`. */
  name?: string | null
  headImage?: string | null
  /** Used if `headImage` is empty. */
  avatar?: string | null
  /** 2 for a conversation with a teacher, who gives relationship advice. */
  type?: number | null
  /** "1" ordinary user, "2" teacher or customer service. */
  userType?: '1' | '2' | null
  /** Only set for teachers, who give relationship advice. */
  teacherId?: Id | null
  lastMessage?: string | null
  /** Formatted for display. */
  time?: string | null
  /** Unix time of the last message in ms, 0 if there is none. */
  sendTime?: number | null
  unreadCount?: number | null
  lastMessageFromSelf?: boolean | null
}

/** Frames that the app sends to the dating websocket at "/im": a login, then heartbeats. */
export type ImRequest = { cmd: 0; data: { accessToken: string } } | { cmd: 1; data: Record<string, never> }

/** `news` means that the requests for contact details or albums have changed. */
type ImPush = ChatMessage | { type: 'typing'; sendId: Id } | { type: 'pong' } | { type: 'news' }
/** Frames from the websocket. `cmd` 0 confirms the login, 1 a heartbeat. */
export type ImFrame = { cmd: 0 | 1 } | { cmd: number; data: ImPush } | ImPush

/** A request for another user's phone number or WeChat id. */
export interface ContactRequest {
  applyId: Id
  senderId: Id
  recvId: Id
  /** 1 phone number, 2 WeChat id. */
  applyType: 1 | 2
  /** 0 and 1 pending, 2 accepted, 3 refused. */
  status?: 0 | 1 | 2 | 3 | null
  /** Unix time in ms, or a date. */
  createDate?: string | number | null
  /** Used if `createDate` is empty. */
  createTime?: string | number | null
}

/** A request to show each other's albums. */
export interface PhotoExchange {
  exchangeId: Id
  /** The user who sent the request. */
  applyId: Id
  /** The user who received the request. */
  applyedId: Id
  /** 1 pending, 2 accepted, 3 refused. */
  status: 1 | 2 | 3
  createDate?: string | null
  /** Used if `createDate` is empty. */
  createTime?: string | null
}

interface MessagesQuery {
  friendId: Id
  /** From 1. */
  page: number
  size: number
}

declare module 'contract' {
  interface Dating {
    'GET /friend/list': { response: Friend[] | null }
    'POST /friend/add': { query: { friendId: Id }; response: null }

    /** Repeated requests with the same `tmpId` store only one message. */
    'POST /message/private/send': {
      request: Pick<ChatMessage, 'content' | 'type'> & { recvId: Id | number; tmpId: string; duration?: number }
      /** Id of the new message, either plain or in an object. */
      response: { id?: number; msgId?: number } | number
    }
    'GET /message/private/history': { request: MessagesQuery; response: ChatMessage[] | null }
    /** Newest first. */
    'GET /message/private/historyLiebiao': { request: MessagesQuery; response: ChatMessage[] | null }
    /** Returns messages with an id above `minId` from the caller's conversations, or none if it is 0. */
    'GET /message/private/loadOfflineMessage': { request: { minId: number }; response: ChatMessage[] | null }
    'GET /message/private/read': { request: { friendId: Id }; response: null }
    /** Returns `true` only for the caller's first request. */
    'GET /user/toHello': { response: boolean }

    'POST /user/applyUserInfo': { request: { recvId: Id | number; applyType: 1 | 2 }; response: null }
    /** Requests for contact details that the caller has received. */
    'POST /user/applyPage': { request: PageQuery; response: Page<ContactRequest> }
    /** Requests for contact details that the caller has sent. With `userId`, only those to this user. */
    'POST /user/myApplyPage': { request: PageQuery & { userId?: Id }; response: Page<ContactRequest> }
    'POST /user/passApply': { query: { applyId: Id; status: 2 | 3 }; response: null }

    'GET /user/exchangePhoto': { request: { userId: Id }; response: null }
    /** Accepts a request to exchange albums. Returns `true` on success. */
    'GET /user/confirmExchange': { request: { exchangeId: Id }; response: boolean }
    'POST /user/refuseExchange': { query: { exchangeId: Id }; response: null }
    /** Requests to exchange albums that the caller has received. */
    'POST /user/exchangePage': { request: PageQuery; response: Page<PhotoExchange> }
    /** Requests to exchange albums that the caller has sent. */
    'POST /user/myExchangePage': { request: PageQuery; response: Page<PhotoExchange> }
  }
}
