import type { Id } from '../values'

interface Picture {
  url: string
  /** In px. */
  width: number
  height: number
}
/** The app itself sends text only. */
type Content =
  /** Line breaks are "</br>", emoji their codes in square brackets. */
  | { type: 'text'; payload: { text: string } }
  | { type: 'image'; payload: Picture }
  | { type: 'video'; payload: { video: { url: string }; thumbnail: Picture } }
  /** `size` in bytes. */
  | { type: 'file'; payload: { name: string; size: number } }
  /** `duration` in seconds. */
  | { type: 'audio'; payload: { url: string; duration: number } }

/** A message to one relative (`receiverId`) or to a group (`groupId`). */
export type FamilyMessage = Content & {
  /** Made by the sender: the time in ms, "_" and 10 characters out of 0-9 and a-z. */
  messageId: string
  senderId: Id
  receiverId?: Id
  groupId?: Id
  /** In ms, by the sender's clock. */
  timestamp: number
  status: 'success' | 'sending' | 'fail'
  /** The sender took it back, which works for 3 minutes. */
  recalled?: boolean
  /** Only in groups. */
  senderData?: { name: string; avatar: string }
}

/** The sender takes a message back. `groupId` only in groups. */
export interface FamilyRecall {
  action: 'recall'
  messageId: string
  groupId?: Id
}
/** The backend removes messages; the app never sends this. */
export interface FamilyDeletion {
  action: 'delete'
  messageIds: string[]
  groupId?: Id
}

/**
 * Every frame, both ways, of the websocket at the root `kvrWs`, "/" and the user's id. The header `token` carries the
 * session; there is no login frame and no heartbeat.
 */
export type FamilyChatFrame = FamilyMessage | FamilyRecall | FamilyDeletion

/** A row of the conversations, about its last message. */
export interface FamilyConversation {
  /** The relative's user id or the group's id. */
  id: Id
  isGroup: boolean
  name: string
  avatar: string
  /** Text without its line breaks, or the type in square brackets: "[image]". */
  content: string
  type: FamilyMessage['type']
  senderId: Id
  /** In ms. */
  timestamp: number
  recalled?: boolean
  /** Messages that the user hasn't read. */
  unreadNum: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** Oldest first. `lastTimestamp` is that of the oldest message held; null asks for the newest page. */
    'GET chat/privateHistory': {
      ask: { userId: Id; friendId: Id; lastTimestamp: number | null; limit: number }
      answer: FamilyMessage[] | null
    }
    /** Oldest first. `last` is the time of the oldest message held; 0 asks for the newest page. */
    'GET chat/history': { ask: { groupId: Id; last: number }; answer: FamilyMessage[] | null }
    /** In the order to show. */
    'GET chat/getUserConversationList': { ask: { userId: Id }; bare: FamilyConversation[] }
    /** Marks a conversation as read: the relative's or the group's, the other one is null. */
    'GET chat/readMessage': { ask: { receiverId: Id | null; groupId: Id | null }; answer: null }
  }
}
