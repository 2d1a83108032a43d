import type { Code, Id, Yuan } from '../values'
import type { CareCase } from './care'
import type { ConsultRole } from './user'

export interface ConsultSession {
  sessionId: Id
  /** Additional fee requested by the provider. */
  addMoney?: Yuan | null
  /** Id of the `CareRecord`. */
  serviceRecordId: Id
}

interface ConsultFrame {
  /** Preview of the message, such as the first 30 characters of a long text. */
  title: string
  /** URL of a picture or recording, or a text in which "[3]" stands for the fourth emoji. */
  content: string
  /** Ids of `MedicalUser`. */
  fromUserId: Id
  toUserId: Id
}

/** `flag`: 1 text, 2 picture with its size in px, 3 recording, 6 the patient ends the consultation. */
type ConsultChatMessage =
  | (ConsultFrame & { flag: 1 })
  | (ConsultFrame & { flag: 2; width: number; height: number })
  | (ConsultFrame & { flag: 3; duration: string })
  | (ConsultFrame & { flag: 6; title: ''; content: '' })

/** A message as both users receive it. */
export interface ReceivedConsultMessage extends ConsultFrame {
  id: Id
  /**
   * 0 and 1 text, 2 picture, 3 recording, 4 description of the case (`ConsultCase` as JSON), 5 and 6 end of the
   * consultation.
   */
  flag: 0 | 1 | 2 | 3 | 4 | 5 | 6
  /** In px. Only set for pictures. */
  width?: number
  height?: number
  /** In seconds, such as "3.4". Only set for recordings. */
  duration?: string
  /** Unix time in ms. */
  time1: number | string
  /** URL of the sender's picture. */
  avatar?: string | null
}

/** Tells the provider that the patient has ended the consultation. */
export interface EndNotice {
  flag: 5
  /** 0 if there is nothing to refund. */
  refund?: number
  serviceRecordId: Id
}

/** Description of the case, as sent in messages. */
export interface ConsultCase extends Partial<CareCase> {
  /** `CareVideo[]` as JSON. */
  videoHeader?: string
}

export interface ConsultChatListEntry {
  /** User id of the patient. */
  targetUserId: Id
  /** 0 if the chat is read-only. */
  serviceRecord: Id
  username: string
  header?: string | null
  /** Kind of the last message, as in `ReceivedConsultMessage`. */
  flag: ReceivedConsultMessage['flag']
  content?: string | null
  /** 2 if the provider has unread messages from the patient. */
  isRead?: number | null
  /** Unix time in ms. */
  time1?: number | null
}

export interface ConsultLogEntry {
  fromUserId: Id
  flag: ReceivedConsultMessage['flag']
  content: string
  /** Such as "2026-12-22 14:05:30", or empty. */
  createTime: string
  /** 1 for the message to which the page scrolls. */
  isPosition?: 0 | 1 | null
}

declare module 'contract' {
  interface Chats {
    /**
     * Websockets below `/vaxi-api/zvra/websocket/`: `chatLog/<own id>/<session id>` for messages and, for providers,
     * `chatList/<own id>/<own role>/1` for the list of patients. A notice reports the end of a consultation, or why a
     * message was refused.
     */
    zvra: {
      sent: ConsultChatMessage
      message: ReceivedConsultMessage
      notice: EndNotice | { flag: string }
      row: ConsultChatListEntry
    }
  }
  interface Business {
    /** `fromType` is the caller's role, `toType` that of `toUserId`. */
    'GET zvra/chatSession/getSession': {
      request: { fromType: Code<ConsultRole>; toType: Code<ConsultRole>; toUserId: Id }
      response: ConsultSession
    }
    /** "[3]" in a text stands for the fourth emoji. */
    'GET zvra/chatSession/getEmoji': { response: string[] }
    /** Returns 0 if an additional fee is waiting for payment. */
    'POST zvra/chatSession/isPayAddMoney': { request: { sessionId: Id }; response: number | null }
    /** Lets the provider request an additional fee, in yuan. */
    'POST zvra/chatSession/addMoney': { request: { sessionId: Id; addMoney: string }; response: null }
    /** Lets the provider refund the fee after the patient has ended the consultation. */
    'POST zvra/user/refund': { request: { serviceRecordId: Id }; response: null }
    /** `id` is that of the `CareRecord`. */
    'POST zvra/upservice/record/getChatLog': { request: { id: Id }; response: ConsultLogEntry[] | null }
  }
}
