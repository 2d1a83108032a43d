import type { Id } from '../values'

interface Picture {
  url: string
  /** In px. */
  width: number
  height: number
}
type Content =
  /** Line breaks are "</br>", emoji are codes in square brackets. */
  | { type: 'text'; payload: { text: string } }
  | { type: 'image'; payload: Picture }
  | { type: 'video'; payload: { video: { url: string }; thumbnail: Picture } }
  /** `size` is in bytes. */
  | { type: 'file'; payload: { name: string; size: number } }
  /** `duration` is in seconds. */
  | { type: 'audio'; payload: { url: string; duration: number } }

/** A message to a relative (`receiverId`) or a group (`groupId`). */
export type FamilyMessage = Content & {
  /** Created by the sender, such as "1775352600000_k3x9a0b2cd". */
  messageId: string
  senderId: Id
  receiverId?: Id
  groupId?: Id
  /** Unix time in ms. */
  timestamp: number
  status: 'success' | 'sending' | 'fail'
  /** Whether the sender has withdrawn the message, which is possible for 3 minutes. */
  recalled?: boolean
  /** Name and profile picture of the sender. Only set in groups. */
  senderData?: { name: string; avatar: string }
}

export interface FamilyRecall {
  action: 'recall'
  messageId: string
  groupId?: Id
}
/** Asks the app to remove these messages. */
export interface FamilyDeletion {
  action: 'delete'
  messageIds: string[]
  groupId?: Id
}

export type FamilyChatFrame = FamilyMessage | FamilyRecall | FamilyDeletion

/** A conversation and its last message. */
export interface FamilyConversation {
  /** User id of the relative, or id of the group. */
  id: Id
  isGroup: boolean
  name: string
  avatar: string
  /** Text of the last message without line breaks, or its type, such as "[image]". */
  content: string
  type: FamilyMessage['type']
  senderId: Id
  /** Unix time in ms. */
  timestamp: number
  recalled?: boolean
  /** Number of unread messages. */
  unreadNum: number
}

declare module 'contract' {
  interface FamilyRoots {
    /**
     * Messages with a relative, oldest first. Returns those before `lastTimestamp`, or the latest ones if it is `null`.
     */
    'GET chat/privateHistory': {
      request: { userId: Id; friendId: Id; lastTimestamp: number | null; limit: number }
      response: FamilyMessage[] | null
    }
    /** Messages in a group, oldest first. Returns those before the time `last`, or the latest ones if it is 0. */
    'GET chat/history': { request: { groupId: Id; last: number }; response: FamilyMessage[] | null }
    /** In display order. */
    'GET chat/getUserConversationList': { request: { userId: Id }; bare: FamilyConversation[] }
    /** Marks a conversation as read. Either `receiverId` or `groupId` is set, the other one is `null`. */
    'GET chat/readMessage': { request: { receiverId: Id | null; groupId: Id | null }; response: null }
  }
}
