import type { Friend } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { latest } from '@/common/calls'
import { own } from '@/common/own'
import { onSessionEnd, thisSession, userId } from '@/common/session'
import { getFriendList, historyLiebiao } from '@/utils/api-lnq'
import { isAssistant } from '@/utils/assistant'
import { datingLine } from '@/utils/websocket-lnq'
import { previewOf } from './stickers'
import { timeOf } from './times'

/** A conversation in the message tab. */
export interface TalkRow extends Pick<Friend, 'type' | 'userType' | 'teacherId'> {
  /** The other's. */
  id: string
  nickName: string
  headImage: string
  lastMessage: string
  /** In ms; 0 before the first word. */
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
/** Accounts of the backend's own. */
const HIDDEN = ['1', '2']
const isHidden = (id: string) => HIDDEN.includes(id) || isAssistant(id)
/** Until the friends are asked for who it is. */
const STRANGER = '新消息'
/** Words may have come that this phone hasn't heard. */
let isBehind = true
/** When a row was last changed here, by the phone's own clock. */
const changedAt = new Map<string, number>()

/** The user's conversations, as the phone keeps them until the session ends. */
export const talks = reactive({
  rows: own.get(KEY) || [],
  /** Whose conversation is on the screen: what comes there has been read. */
  reading: '',
  /** The backend has told all of them. */
  loaded: false,
  failed: false,

  /** Asks the backend for all of them. What came in meanwhile stays. */
  async load() {
    const [isCurrent, askedAt] = [thisSession(), Date.now()]
    talks.failed = false
    const rows = await latest(talks, ask()).catch(() => void (talks.failed = isCurrent()))
    if (!rows || !isCurrent()) return
    talks.loaded = true
    isBehind = false
    const newest = (row: TalkRow) => {
      const known = find(row.id)
      // Of a greeting only this phone may know.
      if (known && (changedAt.get(row.id)! >= askedAt || !row.sendTime)) {
        const { lastMessage, sendTime, unreadCount, lastMessageFromSelf } = known
        return { ...row, lastMessage, sendTime, unreadCount, lastMessageFromSelf }
      }
      return talks.reading === row.id ? { ...row, unreadCount: 0 } : row
    }
    put(rows.map(newest))
  },
  /** Something was said, by either of the two: the conversation moves to the front. */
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
  /** Somebody is greeted before the first word. */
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
  talks.rows = rows.filter(({ id }) => !isHidden(id)).sort((one, other) => other.sendTime - one.sendTime)
  own.set(KEY, talks.rows)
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
/** Not every backend tells it with the friends. */
async function lastSaid(friendId: string): Promise<Pick<Friend, 'lastMessage' | 'sendTime' | 'lastMessageFromSelf'>> {
  const known = find(friendId)
  if (known && !isBehind) return known
  const answer = await historyLiebiao({ friendId, page: 1, size: 1 }).catch(() => undefined)
  const [last] = answer?.data ?? []
  if (!last) return {}
  const { content, type, sendTime, sendId } = last
  return {
    lastMessage: previewOf(content, type),
    sendTime: timeOf(sendTime),
    lastMessageFromSelf: sendId === userId('lnq'),
  }
}

datingLine.listen({
  onMessage({ sendId, recvId, content, type, sendTime }) {
    const isSelf = sendId === userId('lnq')
    const time = timeOf(sendTime) || Date.now()
    talks.note({ peerId: isSelf ? recvId : sendId, content, type, time, isSelf })
  },
  // What came while there was no line.
  onReady() {
    isBehind = true
    void talks.load()
  },
})
