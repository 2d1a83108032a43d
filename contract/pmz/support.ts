import type { Id } from '../values'

/** A message between a user and customer service. */
export interface SupportMessage {
  /** Text, or URL of a picture. */
  content: string
  /** 1 text, 2 picture. */
  contentType: 1 | 2
  /** 0 sent by the user, 2 by customer service. */
  replyType: 0 | 2 | '0' | '2'
  /** Id of the user, also in messages from customer service. */
  userId: Id
  userName: string
  /** URL of the user's profile picture. Missing in messages from customer service. */
  userImg?: string | null
  /** "2" for automatic replies. */
  replyUserId?: string | null
  shopId: 0
  createTime?: string | null
}

/** A question with an automatic reply. */
export interface AutoReply {
  pmzTrigger: string
  content: string
  /** 1 if the question is suggested to users. */
  isDefault?: number | null
}

/** Feedback, or an advertiser's appeal against a complaint. */
export interface Feedback {
  /** Up to 250 characters. */
  message: string
  phone: string
  status: '2'
  /** Up to 6 comma-separated URLs of pictures. */
  img?: string
}

declare module 'contract' {
  interface Children {
    /** Page 1 has the latest messages. Each page is sorted oldest first. */
    'POST /pmzCustomerService/selectPage': {
      request: { pageNo: number; pageSize: number; userId: Id; shopId: 0 }
      response: { list: SupportMessage[]; total: number }
    }
    'POST /pmzCustomerService/save': { request: SupportMessage; response: null }
    /** `readNum` is the number of unread messages for the user. */
    'POST /pmzCustomerMaster/selectPage': {
      request: { pageNo: number; pageSize: number; userId: Id; shopId: 0 }
      response: { list: { readNum: number }[] }
    }
    'POST /pmzAutoResponse/selectList': {
      request: {
        shopId: 0
        /** 1 returns the suggested questions. Either this or `pmzTrigger` is set. */
        isDefault?: 1
        /** Text to find a reply for. */
        pmzTrigger?: string
      }
      response: AutoReply[]
    }
    'POST /pmzMessage/save': { request: Feedback; response: null }
    'POST /pmzComplaint/save': { request: Feedback; response: null }
  }
}
