import type { Id } from '../values'
import type { BusinessChatListEntry } from '../vj/conversations'

/** Role in a conversation: 1 boss who needs a partner, 2 entrepreneur who offers to become one. */
export type BusinessChatRole = '1' | '2'

interface Sent {
  /** Preview of the message. */
  title: string
  fromUserId: Id
  toUserId: Id
}
interface SentText extends Sent {
  flag: 1
  /** Emoji are codes such as "[3]", the index in the list from `getEmoji`. */
  content: string
  /** Id of a suggested message. Missing if the user typed the text. */
  key?: Id
}
interface SentPicture extends Sent {
  flag: 2
  /** URL of the picture. */
  content: string
  /** In px. */
  width: number
  height: number
}
interface SentRecording extends Sent {
  flag: 3
  /** URL of the recording. */
  content: string
  /** In seconds, such as "3.4". */
  duration: string
}
type BusinessChatMessage = SentText | SentPicture | SentRecording

/** A received message. `flag` 0 and 1 both mean text. */
export type ReceivedChatMessage = (BusinessChatMessage | (Omit<SentText, 'flag'> & { flag: 0 })) & {
  id: Id
  /** 1 if the recipient has read the message. */
  isRead?: number | null
  /** Unix time in ms. */
  time1: number | string
}

/** An entry in a boss's or entrepreneur's list of conversations. */
export interface WorkspaceChatListEntry extends Omit<BusinessChatListEntry, 'isRead'> {
  /** Company of the other user, if they are a boss. */
  title1?: string | null
  /** 0 if there are unread messages. */
  isRead: 0 | 1
  /** Kind of the last message: 0 and 1 text, 2 picture, 3 recording. */
  flag: number
}
declare module 'contract' {
  interface Chats {
    /** Websocket frames of the business chat. `notice` explains why a message was refused. */
    frs: {
      sent: BusinessChatMessage
      message: ReceivedChatMessage
      notice: { flag: string }
      row: WorkspaceChatListEntry
    }
  }
  interface Business {
    /** Returns the conversation between the caller and `toUserId` in these roles. */
    'GET chatSession/getSession': {
      request: { fromType: BusinessChatRole | ''; toType: BusinessChatRole | ''; toUserId: Id }
      response: { sessionId: Id }
    }
    /** Emoji characters. */
    'GET chatSession/getEmoji': { response: string[] | null }
    /** Returns a suggested message. Pass the `key` of the last one to get the next. */
    'GET chatSession/getMuse': { request: { key?: Id }; response: { key: Id; value: string } }
  }
}
