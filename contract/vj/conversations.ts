import type { Id } from '../values'
import type { ServicesChatListEntry } from '../vq/chat'

/** What every row of the host's messages tab has. */
interface Conversation {
  /** 2 while something is unread. */
  isRead: 1 | 2
  notReadNum?: number | null
  /** As it is shown. */
  createTime: string
}

/** Those with masters and with recruiting enterprises are shown. */
export interface HostServicesChatListEntry
  extends
    Conversation,
    Pick<
      ServicesChatListEntry,
      'targetMemberId' | 'targetType' | 'operationId' | 'phone' | 'header' | 'nickname' | 'flag'
    > {
  /** The last message; `flag` says what it is. */
  content?: string | null
}

/** 1 or "image" a picture, 3 or "voice" a recording, anything else a text. */
type DatingMessageKind = number | string

export interface DatingChatListEntry extends Omit<Conversation, 'createTime'> {
  /** The other's dating id. The rows 1 and 2 are not shown. */
  id: Id
  /** "2" beside `userType` "2": an ordinary chat. The last message's kind when neither of the other two is there. */
  type?: DatingMessageKind | null
  /** 2 a teacher's account. */
  userType?: number | string | null
  teacherId?: Id | null
  headImage?: string | null
  nickName: string
  lastContent?: string | null
  lastMsgType?: DatingMessageKind | null
  lastType?: DatingMessageKind | null
  createTime?: string | null
  /** Unix ms */
  lastSendTime?: number | null
}

export interface BusinessChatListEntry extends Conversation {
  /** The other's id on the business root. */
  targetUserId: Id
  mobile: string
  header?: string | null
  username: string
  content?: string | null
}

export interface MedicalChatListEntry extends Conversation {
  targetUserId: Id
  /** The other's role in the consultation. */
  targetType: number
  /** 2: the consultation is over and can only be read. */
  serviceStatus?: number | null
  serviceRecordId?: Id | null
  username: string
  header?: string | null
  /** Names of the departments. */
  keshiInfo?: string | null
  /** 4: the patient's description of the case. */
  flag?: number | null
  content?: string | null
}

export interface FamilyChatListEntry extends Conversation {
  /** The relative's user id or the group's id. */
  id: Id
  isGroup?: boolean | 0 | 1 | null
  avatar?: string | null
  name: string
  /** Emoji are codes in square brackets. */
  content?: string | null
}

/** A row of the host's messages tab, in the words of its mini-app. */
export type HostChatListEntry =
  HostServicesChatListEntry | DatingChatListEntry | BusinessChatListEntry | MedicalChatListEntry | FamilyChatListEntry

/**
 * Own role, the other's role and the area: services; dating; business, for an entrepreneur and for anybody else;
 * medicine; family roots.
 */
export type HostChatListArea = '5/0/1' | '1/1/4' | '2/1/2' | '1/2/2' | '1/3/3' | '0/0/5'

/**
 * Frames of the websocket at the root `vjWs` and `/vjapp/ws/chatList/<phone number>/<HostChatListArea>`: the whole
 * list, or one row that is new. The dating list comes in `vos`. The app sends nothing on it.
 */
export type HostChatListFrame = HostChatListEntry[] | HostChatListEntry | { vos?: DatingChatListEntry[] | null }

declare module 'contract' {
  interface Account {
    /**
     * After a message: the conversation lists are sent anew. `objectType` 1 services, 2 business; `myType` and
     * `yourType` are roles in that mini-app.
     */
    'GET api/chat/refreshChatList': {
      ask: { phone: string; objectType: 1 | 2; myType: number | string; yourType: number | string }
      answer: null
    }
  }
}
