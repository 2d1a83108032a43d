import type { ServicesChatListEntry } from './vq/chat'

/** Conversations in the host's messages tab, each in the words of its mini-app. `isRead` 2 while something is unread. */
interface Conversation {
  isRead: 1 | 2
  notReadNum: number
  createTime: string
}

export interface DatingChatListEntry extends Conversation {
  /** The other's dating id. */
  id: string | number
  type: string | number
  /** "2" a teacher's account. */
  userType: string
  teacherId?: string
  headImage: string
  nickName: string
  lastContent: string
  /** 0 text, 1 picture, 3 voice. */
  lastMsgType?: string | number
  lastType?: string | number
}

export interface BusinessChatListEntry extends Conversation {
  targetUserId: string
  mobile: string
  header: string
  username: string
  /** A boss's company. */
  title1: string
  content: string
}

export interface MedicalChatListEntry extends Conversation {
  targetUserId: string
  /** The other's role: 1 patient, 2 doctor, 3 folk doctor. */
  targetType: 1 | 2 | 3
  /** 2 the consultation is over. */
  serviceStatus: number
  serviceRecordId: string
  username: string
  header: string
  /** Names of the departments. */
  keshiInfo: string
  /** 4 the patient's description of the case. */
  flag: number
  content: string
}

/** The same as a doctor's list of patients reads it. */
export interface ConsultChatListEntry {
  targetUserId: string
  /** 0 it is over: the doctor can only read. */
  serviceRecord: 0 | 1
  username: string
  header: string
  flag: number
  content: string
  /** 2 while the doctor hasn't read the last question. */
  isRead: 1 | 2
  time1: number
}

export interface FamilyChatListEntry extends Conversation {
  /** A relative's id, or the group's. */
  id: string
  isGroup?: boolean
  avatar: string
  name: string
  content: string
}

export type HostChatListEntry =
  ServicesChatListEntry | DatingChatListEntry | BusinessChatListEntry | MedicalChatListEntry | FamilyChatListEntry
