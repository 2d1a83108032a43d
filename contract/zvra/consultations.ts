import type { Code, Id, Yuan } from '../values'
import type { CareCase } from './care'
import type { ConsultRole } from './user'

/** The chat of one consultation. */
export interface ConsultSession {
  sessionId: Id
  /** What the provider asks for beyond the fee. */
  addMoney?: Yuan | null
  /** Id of the `CareRecord`. */
  serviceRecordId: Id
}

interface ConsultFrame {
  /** A text up to 49 characters, else its first 30 and "..."; with a picture who has sent it. */
  title: string
  /** The text, with emoji as "[3]", or an address. */
  content: string
  /** `MedicalUser` ids. */
  fromUserId: Id
  toUserId: Id
}

/** A text, a picture with its size in pixels, a recording, or that the patient ends the consultation. */
type ConsultChatMessage =
  | (ConsultFrame & { flag: 1 })
  | (ConsultFrame & { flag: 2; width: number; height: number })
  | (ConsultFrame & { flag: 3; duration: string })
  | (ConsultFrame & { flag: 6; title: ''; content: '' })

/** What comes back, to both. */
export interface ReceivedConsultMessage extends ConsultFrame {
  id: Id
  /** 0 and 1 a text, 2 a picture, 3 a recording, 4 the patient's case (`ConsultCase` as JSON), 5 and 6 that it ended. */
  flag: 0 | 1 | 2 | 3 | 4 | 5 | 6
  /** Pixels; pictures only. */
  width?: number
  height?: number
  /** Seconds, "3.4"; recordings only. */
  duration?: string
  /** Unix ms */
  time1: number | string
  /** The sender's face. */
  avatar?: string | null
}

/** Tells the provider that the patient has ended the consultation. */
export interface EndNotice {
  flag: 5
  /** 0: there is nothing to give back. */
  refund?: number
  serviceRecordId: Id
}

/** The patient's case, as messages carry it. */
export interface ConsultCase extends Partial<CareCase> {
  /** `CareVideo[]` as JSON. */
  videoHeader?: string
}

/** A patient in a provider's list. */
export interface ConsultChatListEntry {
  /** The patient. */
  targetUserId: Id
  /** 0: the chat can only be read. */
  serviceRecord: Id
  username: string
  header?: string | null
  /** Of the last message, as are `content` and `time1`. */
  flag: ReceivedConsultMessage['flag']
  content?: string | null
  /** 2: the provider hasn't read the question. */
  isRead?: number | null
  /** Unix ms */
  time1?: number | null
}

/** A message of a consultation that is over. */
export interface ConsultLogEntry {
  fromUserId: Id
  flag: ReceivedConsultMessage['flag']
  content: string
  /** Date and time as text. */
  createTime: string
  /** 1: the page opens here. */
  isPosition?: 0 | 1 | null
}

declare module 'contract' {
  interface Chats {
    /**
     * The websockets at the root `frsWs` and `/vaxi-api/zvra/websocket/`: `chatLog/<own id>/<session id>` and, for
     * providers, `chatList/<own id>/<own role>/1`. Besides the end, a notice says why something wasn't taken.
     */
    zvra: {
      sent: ConsultChatMessage
      message: ReceivedConsultMessage
      notice: EndNotice | { flag: string }
      row: ConsultChatListEntry
    }
  }
  interface Business {
    /** `fromType`: who the one who asks is, `toType`: who `toUserId` is. */
    'GET zvra/chatSession/getSession': {
      ask: { fromType: Code<ConsultRole>; toType: Code<ConsultRole>; toUserId: Id }
      answer: ConsultSession
    }
    /** "[3]" in a text stands for the fourth. */
    'GET zvra/chatSession/getEmoji': { answer: string[] }
    /** 0: the provider has asked for more, and it isn't paid. */
    'POST zvra/chatSession/isPayAddMoney': { ask: { sessionId: Id }; answer: number | null }
    /** The provider asks for more; the amount is above 0. */
    'POST zvra/chatSession/addMoney': { ask: { sessionId: Id; addMoney: string }; answer: null }
    /** The provider gives the money back after the patient has ended the consultation. */
    'POST zvra/user/refund': { ask: { serviceRecordId: Id }; answer: null }
    /** `id`: of the `CareRecord`. */
    'POST zvra/upservice/record/getChatLog': { ask: { id: Id }; answer: ConsultLogEntry[] | null }
  }
}
