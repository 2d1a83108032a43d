import type { Code, Id } from '../values'

/**
 * A user's role in a conversation: 1 housekeeping company, 2 repair and installation company, 3 recruiting company, 4
 * master, 5 individual.
 */
export type Party = 1 | 2 | 3 | 4 | 5

/**
 * Type of a message: 0 text, 1 video, 2 exchange of WeChat ids, 3 exchange of résumés, 4 marked as unsuitable. The app
 * sends only 0, 2, 3 and 4.
 */
export type MessageFlag = 0 | 1 | 2 | 3 | 4 | 'file' | 'audio' | 'image' | 'order'

/** A message as both users receive it. */
export interface ServicesChatMessage {
  /** Set by the backend. A message with a known id replaces the previous one. */
  id: Id
  /**
   * Text: preview, cut to 30 characters and "..." from 50 characters on. WeChat: text of the request, or the receiver's
   * WeChat id once accepted. Résumé: name of the job seeker. Unsuitable: empty.
   */
  title: string
  /**
   * Text: full text. WeChat: text of the request, or the sender's WeChat id once accepted. Résumé: URL of the PDF, or
   * empty. Unsuitable: empty.
   */
  content: string
  fromMemberId: Id
  toMemberId: Id
  flag: MessageFlag
  /** State of an exchange: 0 pending, 1 accepted, 2 refused. */
  isAgree?: 0 | 1 | 2 | null
  /** Unix time in ms. May be a string. */
  time1: number | string
}

/**
 * Sent instead of a message if the other user has marked the caller as unsuitable, or if the caller's résumé has no PDF
 * yet.
 */
export interface ServicesChatNotice {
  flag: '对方标记了不合适' | '请先完善个人简历'
}

/** A new message, or the reply to an exchange. */
type ServicesChatSent =
  | (Pick<ServicesChatMessage, 'title' | 'content' | 'fromMemberId' | 'toMemberId'> &
      ({ flag: 0 | 4 } | { flag: 2 | 3; isAgree: 0 }))
  | { id: Id; isAgree: 1 | 2 }

/** 1 if already used. */
type Used = Code<0 | 1> | null

/** The topic of a conversation and the completed exchanges, as one of the two users sees them. */
export interface OperationInfo {
  id?: Id | null
  /** The position. Only set for the job seeker. */
  userCpId?: Id | null
  userCpName?: string | null
  /** Monthly salary in yuan. -1 or less means negotiable. */
  userCpSalaryLow?: number | null
  userCpSalaryUp?: number | null
  userCompanyName?: string | null
  userCompanyPhone?: string | null
  userCpTags?: string[] | null
  /** HTML. */
  userCpDescr?: string | null
  /** Text below the card. */
  userCpRemark?: string | null
  /** The résumé. Only set for the company. */
  vitaeId?: Id | null
  vitaePhone?: string | null
  header?: string | null
  /** Names of the positions that the job seeker is looking for. */
  intentionNames?: string | null
  userInfo?: string | null
  /** Text below the card. */
  cpUserRemark?: string | null
  /** A company's service. Only set for the customer. */
  userServiceId?: Id | null
  userServiceCover?: string | null
  userServiceTitle?: string | null
  userServicePhone?: string | null
  /** Phone number of the customer. Only set for the company. */
  serviceUserPhone?: string | null
  /** The master. Only set for the customer. */
  userWaiterSkills?: string | null
  userWaiterAge?: number | string | null
  userWaiterInfo?: string | null
  userWaiterPhone?: string | null
  /**
   * `flag1` (résumé) and `flag2` (WeChat id) are 1 if the exchange was accepted or the user's request is pending.
   * `flag3` is 1 if the user has marked the other one as unsuitable. These are the job seeker's; `flag11`, `flag22` and
   * `flag33` are the company's.
   */
  flag1?: Used
  flag11?: Used
  flag2?: Used
  flag22?: Used
  flag3?: Used
  flag33?: Used
}

/** A conversation in lists of the services mini-app. */
export interface ServicesChatListEntry {
  targetMemberId: Id
  /** Role of the other user. */
  targetType: Party
  /** Id of the topic: a position, résumé, service, order or master. */
  operationId: Id
  phone?: string | null
  header?: string | null
  nickname: string
  /** Shown next to the name. */
  title1?: string | null
  /** Name of the position. Only set for job seekers. */
  title2?: string | null
  /** The last message: its `title`, its `flag` (numbers may be strings) and its time, formatted for display. */
  title: string
  flag: MessageFlag | `${0 | 1 | 2 | 3 | 4}`
  createTime: string
  /** 2 if there are unread messages. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** 1 if the other user started the conversation, 2 if the user did. Only used in lists for job seekers. */
  tag?: 1 | 2 | null
}

/**
 * Direction of the conversation: 1 master to individual, 2 housekeeping company to individual, 3 repair company to
 * individual, 4 company to job seeker. 5 to 8 are the reverse directions.
 */
export type PhraseKind = Code<1 | 2 | 3 | 4 | 5 | 6 | 7 | 8>

/** A saved quick reply for a type of conversation. */
export interface Phrase {
  id: Id
  /** Up to 150 characters. */
  content: string
  type: PhraseKind
}

declare module 'contract' {
  interface Stored {
    /** Position whose company the user has just marked as unsuitable. Lists hide it. */
    inappropriate: Id
  }
  interface Chats {
    /**
     * Websockets `/websocket/chatLog/<own member id>/<session id>`, oldest message first, and `/websocket/chatList/<own
     * member id>/<own role>/<other role>`, where 0 as the other role means all. Both need the header `token`.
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
      request: { fromType: Code<Party>; toType: Code<Party>; toMemberId: Id; operationId: Id | '' }
      response: { sessionId: Id }
    }
    /** `myType` is the caller's role in this conversation. */
    'GET chat/getChatOperationInfo': { request: { sessionId: Id; myType: Code<Party> }; response: OperationInfo | null }
    /** Reports that the caller has written to the member `chatId`. */
    'POST jobExpect/addPutData': {
      request: { type: 1; chatId: Id; companyId: ''; smallType: ''; positionId: ''; mId: '' }
      response: null
    }

    /**
     * The caller's quick replies for a type of conversation. Other conversations have no `type` and no quick replies.
     */
    'GET usefulExpressions/get': { request: { type?: PhraseKind | '' }; response: Phrase[] | null }
    /** Creates a quick reply, or changes it if `id` is set. */
    'POST usefulExpressions/saveUsefulExpressions': { request: Omit<Phrase, 'id'> & { id?: Id }; response: null }
    'POST usefulExpressions/delUsefulExpressions': { request: { id: Id }; response: null }
  }
}
