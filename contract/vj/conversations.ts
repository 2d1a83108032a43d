import type { Id } from '../values'
import type { ServicesChatListEntry } from '../vq/chat'

/** Fields that all rows of the host's messages tab share. */
interface Conversation {
  /** 2 if there are unread messages. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** Formatted for display. */
  createTime: string
}

/** Only conversations with masters and with recruiting companies are shown. */
export interface HostServicesChatListEntry
  extends
    Conversation,
    Pick<
      ServicesChatListEntry,
      'targetMemberId' | 'targetType' | 'operationId' | 'phone' | 'header' | 'nickname' | 'flag'
    > {
  /** The last message. `flag` is its kind. */
  content?: string | null
}

/** 1 or "image": picture. 3 or "voice": recording. Anything else: text. */
type DatingMessageKind = number | string

export interface DatingChatListEntry extends Omit<Conversation, 'createTime'> {
  /** The other user's dating id. Rows with the ids 1 and 2 are hidden. */
  id: Id
  /**
   * Kind of the last message if `lastMsgType` and `lastType` are missing. "2" with `userType` "2" marks an ordinary
   * chat.
   */
  type?: DatingMessageKind | null
  /** 2 for a teacher's account. */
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
  /** Department names. */
  keshiInfo?: string | null
  /** 4 if the last message is the patient's description of the case. */
  flag?: number | null
  content?: string | null
}

export interface FamilyChatListEntry extends Conversation {
  /** User id of the relative, or id of the group. */
  id: Id
  isGroup?: boolean | 0 | 1 | null
  avatar?: string | null
  name: string
  /** Emoji are written as codes in square brackets. */
  content?: string | null
}

/** A row of the host's messages tab. Its fields depend on the mini-app. */
export type HostChatListEntry =
  HostServicesChatListEntry | DatingChatListEntry | BusinessChatListEntry | MedicalChatListEntry | FamilyChatListEntry

/**
 * The user's role, the other user's role and the mini-app: services, dating, business (for entrepreneurs, then for
 * everyone else), medicine, family roots.
 */
export type HostChatListArea = '5/0/1' | '1/1/4' | '2/1/2' | '1/2/2' | '1/3/3' | '0/0/5'

/**
 * Frames of the websocket at `vjWs` + `/vjapp/ws/chatList/<phone number>/<HostChatListArea>`: the newest rows, or one
 * new row. Dating sends its list in `vos`. To load more, the app sends `{ older: n }`, where `n` is the number of
 * loaded rows, and gets a list in the field `older`.
 */
export type HostChatListFrame = HostChatListEntry[] | HostChatListEntry | { vos?: DatingChatListEntry[] | null }

declare module 'contract' {
  interface Account {
    /**
     * Asks the backend to push the conversation lists again after a message. `objectType`: 1 services, 2 business.
     * `myType` and `yourType` are the roles in that mini-app.
     */
    'GET api/chat/refreshChatList': {
      request: { phone: string; objectType: 1 | 2; myType: number | string; yourType: number | string }
      response: null
    }
  }
}
