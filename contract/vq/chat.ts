import type { Code, Id } from '../values'

/**
 * What someone is in a conversation: 1 housekeeping company, 2 repair and installation company, 3 recruiting
 * enterprise, 4 master, 5 personal user.
 */
export type Party = 1 | 2 | 3 | 4 | 5

/**
 * What a message is: 0 text, 1 video, 2 WeChat exchange, 3 résumé exchange, 4 marked as unsuitable. The app sends 0, 2,
 * 3 and 4.
 */
export type MessageFlag = 0 | 1 | 2 | 3 | 4 | 'file' | 'audio' | 'image' | 'order'

/** A message as it comes back, to both. */
export interface ServicesChatMessage {
  /** Set by the backend. A message that comes again under its id replaces the first. */
  id: Id
  /**
   * A text of 50 characters and more: its first 30 and "...". WeChat exchange: the words of the request, once accepted
   * the WeChat id of who accepted. Résumé exchange: the job seeker's name. Empty on an unsuitable mark.
   */
  title: string
  /**
   * The whole text. WeChat exchange: the words of the request, once accepted the WeChat id of who asked. Résumé
   * exchange: the address of the PDF, empty while there is none. Empty on an unsuitable mark.
   */
  content: string
  fromMemberId: Id
  toMemberId: Id
  flag: MessageFlag
  /** Of an exchange: 0 waits for the receiver, 1 accepted, 2 refused. */
  isAgree?: 0 | 1 | 2 | null
  /** Unix ms, also as text. */
  time1: number | string
}

/** Not a message: the other one has marked the user as unsuitable, or the user's résumé has no PDF yet. */
export interface ServicesChatNotice {
  flag: '对方标记了不合适' | '请先完善个人简历'
}

/** A new message, or the receiver's answer to an exchange. */
type ServicesChatSent =
  | (Pick<ServicesChatMessage, 'title' | 'content' | 'fromMemberId' | 'toMemberId'> &
      ({ flag: 0 | 4 } | { flag: 2 | 3; isAgree: 0 }))
  | { id: Id; isAgree: 1 | 2 }

/** 1: used already. */
type Used = Code<0 | 1> | null

/** What a conversation is about and what has been exchanged in it, as one of the two sees it. */
export interface OperationInfo {
  id?: Id | null
  /** Position, to the job seeker. */
  userCpId?: Id | null
  userCpName?: string | null
  /** In yuan a month; -1 and less is negotiable. */
  userCpSalaryLow?: number | null
  userCpSalaryUp?: number | null
  userCompanyName?: string | null
  userCompanyPhone?: string | null
  userCpTags?: string[] | null
  /** HTML */
  userCpDescr?: string | null
  /** The line under the card. */
  userCpRemark?: string | null
  /** Résumé, to the enterprise. */
  vitaeId?: Id | null
  vitaePhone?: string | null
  header?: string | null
  /** The positions that are looked for, in words. */
  intentionNames?: string | null
  userInfo?: string | null
  /** The line under the card. */
  cpUserRemark?: string | null
  /** Service of a company, to the customer. */
  userServiceId?: Id | null
  userServiceCover?: string | null
  userServiceTitle?: string | null
  userServicePhone?: string | null
  /** Customer, to the company. */
  serviceUserPhone?: string | null
  /** Master, to the customer. */
  userWaiterSkills?: string | null
  userWaiterAge?: number | string | null
  userWaiterInfo?: string | null
  userWaiterPhone?: string | null
  /** Résumé, WeChat and "unsuitable"; single digits are the job seeker's, double ones the enterprise's. */
  flag1?: Used
  flag11?: Used
  flag2?: Used
  flag22?: Used
  flag3?: Used
  flag33?: Used
}

/** One conversation in a list of the services mini-app. */
export interface ServicesChatListEntry {
  targetMemberId: Id
  /** What the other one is. */
  targetType: Party
  /** What the conversation is about: a position, a résumé, a service, an order or a master. */
  operationId: Id
  phone?: string | null
  header?: string | null
  nickname: string
  /** Beside the name. */
  title1?: string | null
  /** The position; only job seekers see it. */
  title2?: string | null
  /** Of the last message: its `title`, its `flag` (digits also as text) and its time as it is shown. */
  title: string
  flag: MessageFlag | `${0 | 1 | 2 | 3 | 4}`
  createTime: string
  /** 2 while something is unread. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** 1 listed with the new messages, 2 begun by the user; only job seekers' lists tell them apart. */
  tag?: 1 | 2 | null
}

/**
 * Who writes to whom: 1 master to personal user, 2 housekeeping company to personal user, 3 repair company to personal
 * user, 4 enterprise to job seeker; 5 to 8 the same the other way round.
 */
export type PhraseKind = Code<1 | 2 | 3 | 4 | 5 | 6 | 7 | 8>

/** A short reply that is kept for one kind of conversation. */
export interface Phrase {
  id: Id
  /** Up to 150 characters. */
  content: string
  type: PhraseKind
}

declare module 'contract' {
  interface Stored {
    /** The position whose enterprise the user has just marked as unsuitable; lists leave it out. */
    inappropriate: Id
  }
  interface Chats {
    /**
     * The websockets `/websocket/chatLog/<own member id>/<session id>`, oldest message first, and
     * `/websocket/chatList/<own member id>/<own party>/<other party>`, where 0 as the other party means all. Both open
     * with the header `token`.
     */
    vq: {
      sent: ServicesChatSent
      message: ServicesChatMessage
      notice: ServicesChatNotice
      row: ServicesChatListEntry
    }
  }
  interface Services {
    'GET chat/getSession': {
      ask: { fromType: Code<Party>; toType: Code<Party>; toMemberId: Id; operationId: Id | '' }
      answer: { sessionId: Id }
    }
    /** `myType`: what the user is in this conversation. */
    'GET chat/getChatOperationInfo': { ask: { sessionId: Id; myType: Code<Party> }; answer: OperationInfo | null }
    /** Tells the backend that the user has written to `chatId`, a member. */
    'POST jobExpect/addPutData': {
      ask: { type: 1; chatId: Id; companyId: ''; smallType: ''; positionId: ''; mId: '' }
      answer: null
    }

    /** Conversations between other parties have no `type`, and no phrases. */
    'GET usefulExpressions/get': { ask: { type?: PhraseKind | '' }; answer: Phrase[] | null }
    /** With an `id` the phrase is changed. */
    'POST usefulExpressions/saveUsefulExpressions': { ask: Omit<Phrase, 'id'> & { id?: Id }; answer: null }
    'POST usefulExpressions/delUsefulExpressions': { ask: { id: Id }; answer: null }
  }
}
