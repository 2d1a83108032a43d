import type { Id } from '../values'
import type { ServicesChatListEntry } from '../vq/chat'

/** Common fields of the conversations in the app's messages tab. */
interface Conversation {
  /** 2 if there are unread messages. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** Formatted for display. */
  createTime: string
}

/** A conversation in the services mini-app. */
export interface HostServicesChatListEntry
  extends
    Conversation,
    Pick<
      ServicesChatListEntry,
      'targetMemberId' | 'targetType' | 'operationId' | 'phone' | 'header' | 'nickname' | 'flag'
    > {
  /** Preview of the last message, whose type is `flag`. */
  content?: string | null
}

/** Type of a message: 1 or "image" for pictures, 3 or "voice" for recordings, anything else for text. */
type DatingMessageKind = number | string

export interface DatingChatListEntry extends Omit<Conversation, 'createTime'> {
  /** The other user's dating id. Conversations with the staff accounts 1 and 2 aren't shown. */
  id: Id
  /** Type of the last message if `lastMsgType` and `lastType` are missing. */
  type?: DatingMessageKind | null
  /** 2 if the other user is an emotion teacher or the customer service. Ignored if `type` is 2. */
  userType?: number | string | null
  teacherId?: Id | null
  headImage?: string | null
  nickName: string
  lastContent?: string | null
  lastMsgType?: DatingMessageKind | null
  lastType?: DatingMessageKind | null
  createTime?: string | null
  /** Unix time in ms. */
  lastSendTime?: number | null
}

export interface BusinessChatListEntry extends Conversation {
  /** The other user's id in the business backend. */
  targetUserId: Id
  mobile: string
  header?: string | null
  username: string
  content?: string | null
}

export interface MedicalChatListEntry extends Conversation {
  targetUserId: Id
  /** The other user's role in the consultation. */
  targetType: number
  /** 2 if the consultation is over and read-only. */
  serviceStatus?: number | null
  serviceRecordId?: Id | null
  username: string
  header?: string | null
  /** The doctor's departments, formatted for display. */
  keshiInfo?: string | null
  /** 4 if the last message is the patient's description of the case. */
  flag?: number | null
  content?: string | null
}

export interface FamilyChatListEntry extends Conversation {
  /** Id of the other user or the group. */
  id: Id
  isGroup?: boolean | 0 | 1 | null
  avatar?: string | null
  name: string
  /** Preview of the last message. */
  content?: string | null
}

/** A conversation in the app's messages tab. */
export type HostChatListEntry =
  HostServicesChatListEntry | DatingChatListEntry | BusinessChatListEntry | MedicalChatListEntry | FamilyChatListEntry

/** End of a websocket's path: the user's role, the other user's role and the number of the mini-app. */
export type HostChatListArea =
  /** Services mini-app. */
  | '5/0/1'
  /** Dating mini-app. */
  | '1/1/4'
  /** Business mini-app, for entrepreneurs. */
  | '2/1/2'
  /** Business mini-app, for everyone else. */
  | '1/2/2'
  /** Medical mini-app. */
  | '1/3/3'
  /** Family roots mini-app. */
  | '0/0/5'

/**
 * Frames of the websocket `/vaxi-api/vjapp/ws/chatList/<phone number>/<HostChatListArea>`: the newest conversations
 * (for dating in `vos`), a new or changed one, or `older` ones. The app requests older ones with `{ older: n }`, where
 * `n` is the number of conversations that it has.
 */
export type HostChatListFrame =
  HostChatListEntry[] | HostChatListEntry | { vos?: DatingChatListEntry[] | null } | { older: HostChatListEntry[] }

declare module 'contract' {
  interface Account {
    /**
     * Sends an updated list of conversations to the user with this phone number. `objectType` is the mini-app: 1
     * services, 2 business.
     */
    'GET api/chat/refreshChatList': {
      request: { phone: string; objectType: 1 | 2; myType: number | string; yourType: number | string }
      response: null
    }
  }
}
