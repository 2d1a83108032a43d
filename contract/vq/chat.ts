import type { Code, Id } from '../values'

/**
 * A user's role in a conversation: 1 housekeeping company, 2 repair and installation company, 3 recruiting company, 4
 * master (tradesperson), 5 individual.
 */
export type Party = 1 | 2 | 3 | 4 | 5

/**
 * Type of a message: 0 text, 1 video, 2 exchange of WeChat ids, 3 exchange of a résumé, 4 the sender has marked the
 * other user as unsuitable.
 */
export type MessageFlag = 0 | 1 | 2 | 3 | 4 | 'file' | 'audio' | 'image' | 'order'

/** A message that the backend sends to both users. */
export interface ServicesChatMessage {
  /** Set by the backend. A changed message is sent again with the same id. */
  id: Id
  /**
   * Text message: a preview. Résumé: name of the job seeker. Accepted exchange of WeChat ids: the receiver's WeChat id.
   */
  title: string
  /**
   * Text message: the whole text. Résumé: URL of the PDF, or empty. Accepted exchange of WeChat ids: the sender's
   * WeChat id.
   */
  content: string
  fromMemberId: Id
  toMemberId: Id
  flag: MessageFlag
  /** State of the exchange of WeChat ids or a résumé: 0 requested, 1 accepted, 2 refused. */
  isAgree?: 0 | 1 | 2 | null
  /** Unix time in ms. May be a string. */
  time1: number | string
}

/** Sent to a user whom the other user has marked as unsuitable, or whose message or answer isn't possible. */
export interface ServicesChatNotice {
  flag:
    | '对方标记了不合适'
    | '请先完善个人简历'
    | '对方已删除附件简历'
    | '对方已不再提供该信息'
    | '您已屏蔽这家公司，请先在隐私设置中取消屏蔽'
    | '请先在我的简历中填写微信号'
    | '请先在管理中心的企业信息中填写微信号'
}

/** Data that the app sends: a new message, or the answer (`isAgree`) to a request. */
type ServicesChatSent =
  | (Pick<ServicesChatMessage, 'title' | 'content' | 'fromMemberId' | 'toMemberId'> &
      ({ flag: 0 | 4 } | { flag: 2 | 3; isAgree: 0 }))
  | { id: Id; isAgree: 1 | 2 }

type Flag = Code<0 | 1> | null

/** Topic of a conversation, such as a position or a service. */
export interface OperationInfo {
  id?: Id | null
  /** The position that the conversation is about. Only sent to the job seeker. */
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
  /** Note about the position, such as "此职位已停止招聘". */
  userCpRemark?: string | null
  /** The job seeker's résumé. Only sent to the company. */
  vitaeId?: Id | null
  vitaePhone?: string | null
  header?: string | null
  /** Names of the positions that the job seeker is looking for. */
  intentionNames?: string | null
  userInfo?: string | null
  /** Label for the position that the conversation is about, such as "沟通职位：普工". */
  cpUserRemark?: string | null
  /**
   * The company's service that the conversation is about. Without `userServiceId`, cover and title are those of the
   * company. Only sent to the customer.
   */
  userServiceId?: Id | null
  userServiceCover?: string | null
  userServiceTitle?: string | null
  userServicePhone?: string | null
  /** Phone number of the customer. Empty if the customer has never written to the caller. */
  serviceUserPhone?: string | null
  /** The master (tradesperson) in the conversation. Only sent to the customer. */
  userWaiterSkills?: string | null
  userWaiterAge?: number | string | null
  userWaiterInfo?: string | null
  userWaiterPhone?: string | null
  /** 1 if the company has received the present résumé, or the job seeker's offer of it is pending. */
  flag1?: Flag
  /** 1 if the company has received the present résumé, or the company's request is pending. */
  flag11?: Flag
  /** 1 if the WeChat ids were exchanged, or the job seeker's request is pending. */
  flag2?: Flag
  /** 1 if the WeChat ids were exchanged, or the company's request is pending. */
  flag22?: Flag
  /** 1 if the job seeker has marked the company as unsuitable. */
  flag3?: Flag
  /** 1 if the company has marked the job seeker as unsuitable. */
  flag33?: Flag
}

/** A conversation in lists of the services mini-app. */
export interface ServicesChatListEntry {
  targetMemberId: Id
  /** Role of the other user. */
  targetType: Party
  /** Id of what the conversation is about, such as a position or a service. */
  operationId: Id
  phone?: string | null
  header?: string | null
  nickname: string
  /** Name of the company, "师傅" for a master (tradesperson), or the topic of the conversation for an individual. */
  title1?: string | null
  /** Name of the position that the conversation is about. Only sent to job seekers. */
  title2?: string | null
  /** Title, type and time of the last message. The time is formatted for display. */
  title: string
  flag: MessageFlag | `${0 | 1 | 2 | 3 | 4}`
  createTime: string
  /** 2 if there are unread messages. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** 1 if the other user started the conversation, 2 if the caller did. */
  tag?: 1 | 2 | null
}

/**
 * Sender and receiver of a quick reply: 1 master to individual, 2 housekeeping company to individual, 3 repair company
 * to individual, 4 company to job seeker. 5 to 8 are 1 to 4 in the opposite direction.
 */
export type PhraseKind = Code<1 | 2 | 3 | 4 | 5 | 6 | 7 | 8>

/** A quick reply that the user has saved. */
export interface Phrase {
  id: Id
  /** Up to 150 characters. */
  content: string
  type: PhraseKind
}

declare module 'contract' {
  interface Stored {
    /** Id of a position that lists hide, because the user has just marked its company as unsuitable. */
    inappropriate: Id
  }
  interface Chats {
    /**
     * Websockets: `/websocket/chatLog/<own member id>/<session id>` for messages, oldest first, and
     * `/websocket/chatList/<own member id>/<own role>/<other role>` for the list of conversations. 0 as the other role
     * returns all.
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

    /** Quick replies that the caller has saved for a type of conversation. */
    'GET usefulExpressions/get': { request: { type?: PhraseKind | '' }; response: Phrase[] | null }
    /** Creates a quick reply, or changes it if `id` is set. */
    'POST usefulExpressions/saveUsefulExpressions': { request: Omit<Phrase, 'id'> & { id?: Id }; response: null }
    'POST usefulExpressions/delUsefulExpressions': { request: { id: Id }; response: null }
  }
}
