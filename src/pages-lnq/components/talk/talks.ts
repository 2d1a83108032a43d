import type { Friend } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { latest } from '@/common/calls'
import { userStorage } from '@/common/user-storage'
import { onSessionEnd, thisSession, userId } from '@/common/session'
import { getFriendList, historyLiebiao } from '@/utils/api-lnq'
import { isAssistant } from '@/utils/assistant'
import { datingSocket } from '@/utils/websocket-lnq'
import { previewOf } from './stickers'
import { timeOf } from './times'

/** A conversation in the message tab. */
export interface TalkRow extends Pick<Friend, 'type' | 'userType' | 'teacherId'> {
  /** The other user's id. */
  id: string
  nickName: string
  headImage: string
  lastMessage: string
  /** In ms; 0 without a message. */
  sendTime: number
  unreadCount: number
  lastMessageFromSelf: boolean
}
export interface Said {
  peerId: string
  content: string
  type: number | string
  time: number
  isSelf: boolean
}

declare module '@/platform/storage' {
  interface Stored {
    chatList: TalkRow[]
  }
}

const KEY = 'chatList'
/** System accounts. */
const HIDDEN = ['1', '2']
const isHidden = (id: string) => HIDDEN.includes(id) || isAssistant(id)
/** Shown until the name is loaded. */
const STRANGER = '新消息'
/** Whether messages may have arrived that this phone doesn't know. */
let isBehind = true
/** The time of the last local change of each row. */
const changedAt = new Map<string, number>()

/** The user's conversations, stored until the session ends. */
export const talks = reactive({
  rows: userStorage.get(KEY) || [],
  /** The user whose conversation is open: new messages there count as read. */
  reading: '',
  /** Whether the list was loaded. */
  loaded: false,
  failed: false,

  /** Loads all conversations. Changes that were made in the meantime stay. */
  async load() {
    const [isCurrent, askedAt] = [thisSession(), Date.now()]
    talks.failed = false
    const rows = await latest(talks, ask()).catch(() => void (talks.failed = isCurrent()))
    if (!rows || !isCurrent()) return
    talks.loaded = true
    isBehind = false
    const newest = (row: TalkRow) => {
      const known = find(row.id)
      // A greeting may only be known on this phone.
      if (known && (changedAt.get(row.id)! >= askedAt || !row.sendTime)) {
        const { lastMessage, sendTime, unreadCount, lastMessageFromSelf } = known
        return { ...row, lastMessage, sendTime, unreadCount, lastMessageFromSelf }
      }
      return talks.reading === row.id ? { ...row, unreadCount: 0 } : row
    }
    put(rows.map(newest))
  },
  /** Moves a conversation to the top after a new message. */
  note({ peerId: id, content, type, time, isSelf }: Said) {
    if (isHidden(id)) return
    const known = find(id)
    const isRead = isSelf || talks.reading === id
    change(id, {
      lastMessage: previewOf(content, type),
      sendTime: time,
      lastMessageFromSelf: isSelf,
      unreadCount: isRead ? (known?.unreadCount ?? 0) : (known?.unreadCount ?? 0) + 1,
    })
    if (!known) void talks.load()
  },
  /** Adds a conversation that has no message yet. */
  greet({ id, nickName, headImage }: Pick<TalkRow, 'id' | 'nickName' | 'headImage'>) {
    const said = { lastMessage: '打个招呼', sendTime: Date.now(), lastMessageFromSelf: true, unreadCount: 0 }
    change(id, { nickName, headImage, userType: '1', ...said })
  },
  read(id: string) {
    if (find(id)?.unreadCount) change(id, { unreadCount: 0 })
  },
  remove: (id: string) => put(talks.rows.filter((row) => row.id !== id)),
})
onSessionEnd(() => {
  changedAt.clear()
  isBehind = true
  Object.assign(talks, { rows: [], reading: '', loaded: false, failed: false })
})

const find = (id: string) => talks.rows.find((row) => row.id === id)
function put(rows: TalkRow[]) {
  talks.rows = rows.filter(({ id }) => !isHidden(id)).sort((a, b) => b.sendTime - a.sendTime)
  userStorage.set(KEY, talks.rows)
}
function change(id: string, changes: Partial<TalkRow>) {
  changedAt.set(id, Date.now())
  const empty = { id, nickName: STRANGER, headImage: '', lastMessage: '', sendTime: 0 }
  const row = { ...empty, unreadCount: 0, lastMessageFromSelf: false, ...find(id), ...changes }
  put([row, ...talks.rows.filter((other) => other.id !== id)])
}

async function ask(): Promise<TalkRow[]> {
  const { data } = await getFriendList()
  const friends = (data ?? []).map((friend) => ({ ...friend, id: friend.id || (friend.userId ?? '') }))
  return Promise.all(friends.filter(({ id }) => id && !isHidden(id)).map(rowOf))
}
async function rowOf(friend: Friend): Promise<TalkRow> {
  const { id, nickName, name, headImage, avatar, type, userType, teacherId } = friend
  const said = friend.sendTime === undefined || friend.sendTime === null ? await lastSaid(id) : friend
  return {
    id,
    nickName: nickName || name || '',
    headImage: headImage || avatar || '',
    type,
    userType: userType ?? (teacherId ? '2' : '1'),
    teacherId,
    lastMessage: previewOf(said.lastMessage),
    sendTime: Number(said.sendTime) || 0,
    unreadCount: Number(friend.unreadCount ?? find(id)?.unreadCount) || 0,
    lastMessageFromSelf: Boolean(said.lastMessageFromSelf),
  }
}
/** Returns the last message of a conversation. Some backends don't include it in the list of friends. */
async function lastSaid(friendId: string): Promise<Pick<Friend, 'lastMessage' | 'sendTime' | 'lastMessageFromSelf'>> {
  const known = find(friendId)
  if (known && !isBehind) return known
  const response = await historyLiebiao({ friendId, page: 1, size: 1 }).catch(() => undefined)
  const [last] = response?.data ?? []
  if (!last) return {}
  const { content, type, sendTime, sendId } = last
  return {
    lastMessage: previewOf(content, type),
    sendTime: timeOf(sendTime),
    lastMessageFromSelf: sendId === userId('lnq'),
  }
}

datingSocket.listen({
  onMessage({ sendId, recvId, content, type, sendTime }) {
    const isSelf = sendId === userId('lnq')
    const time = timeOf(sendTime) || Date.now()
    talks.note({ peerId: isSelf ? recvId : sendId, content, type, time, isSelf })
  },
  // Messages may have arrived while the connection was lost.
  onReady() {
    isBehind = true
    void talks.load()
  },
})
