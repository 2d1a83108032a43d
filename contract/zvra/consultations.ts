import type { Code, Id, Yuan } from '../values'
import type { CareCase } from './care'
import type { ConsultRole } from './user'

export interface ConsultSession {
  sessionId: Id
  /** Additional fee that the doctor has requested. */
  addMoney?: Yuan | null
  /** Id of the consultation. */
  serviceRecordId: Id
}

interface ConsultFrame {
  /** Preview of the message. */
  title: string
  /** Text, or URL of a picture or recording. */
  content: string
  fromUserId: Id
  toUserId: Id
}

/** `flag`: 1 text, 2 picture with its size in px, 3 recording, 6 the patient ends the consultation. */
type ConsultChatMessage =
  | (ConsultFrame & { flag: 1 })
  | (ConsultFrame & { flag: 2; width: number; height: number })
  | (ConsultFrame & { flag: 3; duration: string })
  | (ConsultFrame & { flag: 6; title: ''; content: '' })

/** A message in a consultation, as the backend sends it to both users. */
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
  /** URL of the sender's profile picture. */
  avatar?: string | null
}

/** Notice to the doctor that the patient has ended the consultation. */
export interface EndNotice {
  flag: 5
  /** 0 if there is nothing to refund. */
  refund?: number
  serviceRecordId: Id
}

/** The patient's description of the case, as sent in the chat. */
export interface ConsultCase extends Partial<CareCase> {
  /** Videos that the patient has added: `CareVideo[]` as JSON. */
  videoHeader?: string
}

export interface ConsultChatListEntry {
  /** User id of the patient. */
  targetUserId: Id
  /** 0 if the chat is read-only. */
  serviceRecord: Id
  username: string
  header?: string | null
  /** Type of the last message. */
  flag: ReceivedConsultMessage['flag']
  content?: string | null
  /** 2 if the doctor has unread messages from the patient. */
  isRead?: number | null
  /** Time of the last message, as Unix time in ms. */
  time1?: number | null
}

export interface ConsultLogEntry {
  fromUserId: Id
  flag: ReceivedConsultMessage['flag']
  content: string
  /** Such as "2026-12-22 14:05:30". */
  createTime: string
  /** 1 for the message that the page scrolls to when it opens. */
  isPosition?: 0 | 1 | null
}

declare module 'contract' {
  interface Chats {
    /**
     * Websockets below `/vaxi-api/zvra/websocket/`: `chatLog/<own id>/<session id>` for the messages of a consultation
     * and, for doctors, `chatList/<own id>/<own role>/1` for the list of their patients.
     */
    zvra: {
      sent: ConsultChatMessage
      message: ReceivedConsultMessage
      notice: EndNotice | { flag: string }
      row: ConsultChatListEntry
    }
  }
  interface Business {
    /** `fromType` is the caller's role, `toType` the other user's. */
    'GET zvra/chatSession/getSession': {
      request: { fromType: Code<ConsultRole>; toType: Code<ConsultRole>; toUserId: Id }
      response: ConsultSession
    }
    /** Returns the emoji for chats. "[3]" in a message stands for the fourth one. */
    'GET zvra/chatSession/getEmoji': { response: string[] }
    /** Returns 0 if the patient still has to pay an additional fee. */
    'POST zvra/chatSession/isPayAddMoney': { request: { sessionId: Id }; response: number | null }
    /** Lets the doctor request an additional fee, in yuan. */
    'POST zvra/chatSession/addMoney': { request: { sessionId: Id; addMoney: string }; response: null }
    /** Lets the doctor refund the fee after the patient has ended the consultation. */
    'POST zvra/user/refund': { request: { serviceRecordId: Id }; response: null }
    /** Returns the messages of the consultation with this `id`. */
    'POST zvra/upservice/record/getChatLog': { request: { id: Id }; response: ConsultLogEntry[] | null }
  }
}
