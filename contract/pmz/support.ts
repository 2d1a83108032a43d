import type { Id } from '../values'

/** A line of a user's conversation with the customer service. */
export interface SupportMessage {
  /** The text, or the address of a picture. */
  content: string
  /** 1 a text, 2 a picture. */
  contentType: 1 | 2
  /** 0 by the user, 2 by the service. */
  replyType: 0 | 2 | '0' | '2'
  /** The user, whoever wrote it. */
  userId: Id
  userName: string
  /** Of the user; missing on automatic replies. */
  userImg?: string | null
  /** "2" on automatic replies. */
  replyUserId?: string | null
  shopId: 0
  /** Set by the backend. */
  createTime?: string | null
}

/** A question that the service answers by itself. */
export interface AutoReply {
  pmzTrigger: string
  content: string
  /** 1: offered to the user. */
  isDefault?: number | null
}

/** What a user tells the mini-app, or an appeal against being frozen. */
export interface Feedback {
  /** At most 250 characters. */
  message: string
  phone: string
  status: '2'
  /** Addresses of up to six pictures, joined by ",". */
  img?: string
}

declare module 'contract' {
  interface Children {
    /** Page 1 holds the latest messages; within a page the oldest comes first. */
    'POST /pmzCustomerService/selectPage': {
      ask: { pageNo: number; pageSize: number; userId: Id; shopId: 0 }
      answer: { list: SupportMessage[]; total: number }
    }
    'POST /pmzCustomerService/save': { ask: SupportMessage; answer: null }
    /** `readNum`: how many of the user's messages are unread. */
    'POST /pmzCustomerMaster/selectPage': {
      ask: { pageNo: number; pageSize: number; userId: Id; shopId: 0 }
      answer: { list: { readNum: number }[] }
    }
    'POST /pmzAutoResponse/selectList': {
      ask: {
        shopId: 0
        /** 1: the questions that are offered. Either this or `pmzTrigger`. */
        isDefault?: 1
        /** The text for which a reply is looked for. */
        pmzTrigger?: string
      }
      answer: AutoReply[]
    }
    'POST /pmzMessage/save': { ask: Feedback; answer: null }
    'POST /pmzComplaint/save': { ask: Feedback; answer: null }
  }
}
