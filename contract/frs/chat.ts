import type { Id } from '../values'
import type { BusinessChatListEntry } from '../vj/conversations'

/** Who someone is in a conversation: 1 boss, 2 entrepreneur. */
export type BusinessChatRole = '1' | '2'

interface Sent {
  /** Text up to 49 characters, else its first 30 and "..."; for the others who has sent what. */
  title: string
  fromUserId: Id
  toUserId: Id
}
interface SentText extends Sent {
  flag: 1
  /** "[3]" is the emoji at 3, counted from 0. */
  content: string
  /** Only with a suggested phrase. */
  key?: Id
}
interface SentPicture extends Sent {
  flag: 2
  /** The address, as with recordings. */
  content: string
  /** In px. */
  width: number
  height: number
}
interface SentRecording extends Sent {
  flag: 3
  content: string
  /** In seconds: "3.4". */
  duration: string
}
type BusinessChatMessage = SentText | SentPicture | SentRecording

/** The same as it comes back, to both. A `flag` of 0 is a text too. */
export type ReceivedChatMessage = (BusinessChatMessage | (Omit<SentText, 'flag'> & { flag: 0 })) & {
  id: Id
  /** 1: the other one has read it. */
  isRead?: number | null
  /** Unix ms */
  time1: number | string
}

/** One conversation in the lists of bosses and entrepreneurs. */
export interface WorkspaceChatListEntry extends Omit<BusinessChatListEntry, 'isRead'> {
  /** Beside the name. */
  title1?: string | null
  /** 0 while something is unread. */
  isRead: 0 | 1
  /** The last message: 0 and 1 a text, 2 a picture, 3 a recording. */
  flag: number
}
declare module 'contract' {
  interface Chats {
    /**
     * The websockets at the root `frsWs` and `/vaxi-api/websocket/`: `chatLog/<own id>/<session id>` and
     * `chatList/<own id>/<own role>/<other role>`. A notice says why something wasn't taken.
     */
    frs: {
      sent: BusinessChatMessage
      message: ReceivedChatMessage
      notice: { flag: string }
      row: WorkspaceChatListEntry
    }
  }
  interface Business {
    /** The conversation of two members in these roles. */
    'GET chatSession/getSession': {
      ask: { fromType: BusinessChatRole | ''; toType: BusinessChatRole | ''; toUserId: Id }
      answer: { sessionId: Id }
    }
    /** The emoji themselves, or addresses of their pictures. */
    'GET chatSession/getEmoji': { answer: string[] | null }
    /** A phrase to begin with; `key` of the last one asks for another. */
    'GET chatSession/getMuse': { ask: { key?: Id }; answer: { key: Id; value: string } }
  }
}
