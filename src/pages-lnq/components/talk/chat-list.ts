/*
 * Keeps the user's conversations in one reactive object, filled from storage at start, then by
 * load() from the backend and by addMessage() from the socket. Changes to a single row pass
 * through changeRow(), which notes when they happened, and then setRows(), which filters, sorts
 * and stores the whole list. load() compares those times with its own start, so a slow response
 * can't undo what happened on the phone in the meantime.
 */
import type { Friend } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { latest } from '@/common/calls'
import { userStorage } from '@/common/user-storage'
import { onSessionEnd, thisSession, userId } from '@/common/session'
import { getFriendList, historyLiebiao } from '@/utils/api-lnq'
import { isAssistant } from '@/utils/assistant'
import { datingSocket } from '@/utils/websocket-lnq'
import { previewOf } from './stickers'
import { storedRows } from './stored-rows'
import { timeOrDate, toMs } from './times'

export interface ChatListRow extends Pick<Friend, 'type' | 'userType' | 'teacherId'> {
  /** The id of the other participant. */
  id: string
  nickName: string
  headImage: string
  lastMessage: string
  /** In ms; 0 if there is no message. */
  sendTime: number
  unreadCount: number
  lastMessageFromSelf: boolean
}
/**
 * `peerId` is the other participant even if the user has sent the message, so it is not simply the
 * sender. `time` is in ms.
 */
export interface NewMessage {
  peerId: string
  content: string
  type: number | string
  time: number
  isSelf: boolean
}

declare module '@/platform/storage' {
  interface Stored {
    /** JSON text of a list. Earlier versions stored the list itself. */
    chatList: string | Friend[]
  }
}

const KEY = 'chatList'
const SYSTEM_ACCOUNTS = ['1', '2']
const isHidden = (id: string) => SYSTEM_ACCOUNTS.includes(id) || isAssistant(id)
/** Shown until the name is loaded. */
const UNKNOWN_NAME = '新消息'
/** Whether the socket may have missed messages. */
let isOutdated = true
/** When conversations were last changed on this phone, by id. */
const changedAt = new Map<string, number>()

/** The user's conversations, latest first. Stored until the session ends. */
export const chatList = reactive({
  rows: storedRows(userStorage.get(KEY)).map((row) => toRow(row)),
  /** Id of the other participant in the open conversation, where new messages count as read. */
  openPeerId: '',
  loaded: false,
  failed: false,

  async load() {
    // Both are taken before the request: with a request at 1000, a row changed at 1200 keeps its
    // local message and unread count, while one changed at 900 takes the backend's.
    const [isCurrent, requestedAt] = [thisSession(), Date.now()]
    chatList.failed = false
    const rows = await latest(chatList, loadRows()).catch(() => void (chatList.failed = isCurrent()))
    if (!rows || !isCurrent()) return
    chatList.loaded = true
    isOutdated = false
    const withLocalChanges = (row: ChatListRow) => {
      // A row that was never changed here has no entry in `changedAt`, and comparing `undefined`
      // with a number gives false, so the backend's values win.
      const known = findRow(row.id)
      // Keep the last message from this phone if it is newer, or if the backend has none.
      if (known && (changedAt.get(row.id)! >= requestedAt || !row.sendTime)) {
        const { lastMessage, sendTime, unreadCount, lastMessageFromSelf } = known
        return { ...row, lastMessage, sendTime, unreadCount, lastMessageFromSelf }
      }
      return chatList.openPeerId === row.id ? { ...row, unreadCount: 0 } : row
    }
    setRows(rows.map(withLocalChanges))
  },
  addMessage({ peerId: id, content, type, time, isSelf }: NewMessage) {
    if (isHidden(id)) return
    // Has to be read before changeRow(), which adds the row: otherwise a new conversation would
    // look known and its name would not be loaded.
    const known = findRow(id)
    const isRead = isSelf || chatList.openPeerId === id
    changeRow(id, {
      lastMessage: previewOf(content, type),
      sendTime: time,
      lastMessageFromSelf: isSelf,
      unreadCount: isRead ? (known?.unreadCount ?? 0) : (known?.unreadCount ?? 0) + 1,
    })
    if (!known) void chatList.load()
  },
  addChat({ id, nickName, headImage }: Pick<ChatListRow, 'id' | 'nickName' | 'headImage'>) {
    const message = { lastMessage: '打个招呼', sendTime: Date.now(), lastMessageFromSelf: true, unreadCount: 0 }
    changeRow(id, { nickName, headImage, userType: '1', ...message })
  },
  markRead(id: string) {
    // A count of 0 is skipped, which avoids storing the list again. Otherwise changeRow() notes
    // the time, so a load under way can't bring the old count back.
    if (findRow(id)?.unreadCount) changeRow(id, { unreadCount: 0 })
  },
  remove: (id: string) => setRows(chatList.rows.filter((row) => row.id !== id)),
})
// Changes the existing object instead of replacing it, as other modules hold a reference to it.
// Setting `rows` directly bypasses setRows(), so no empty list is written to storage here.
onSessionEnd(() => {
  changedAt.clear()
  isOutdated = true
  Object.assign(chatList, { rows: [], openPeerId: '', loaded: false, failed: false })
})

const findRow = (id: string) => chatList.rows.find((row) => row.id === id)
function setRows(rows: ChatListRow[]) {
  chatList.rows = rows.filter(({ id }) => !isHidden(id)).sort((a, b) => b.sendTime - a.sendTime)
  const stored = chatList.rows.map((row): Friend => {
    return { ...row, userId: row.id, avatar: row.headImage, time: timeOrDate(row.sendTime) }
  })
  userStorage.set(KEY, JSON.stringify(stored))
}
/**
 * Later spreads win: defaults, then the known row, then the changes. An unknown id therefore gets
 * a complete row with the placeholder name. The noted time is the phone's clock, not the message's
 * time, because load() compares it with its own Date.now().
 */
function changeRow(id: string, changes: Partial<ChatListRow>) {
  changedAt.set(id, Date.now())
  const empty = { id, nickName: UNKNOWN_NAME, headImage: '', lastMessage: '', sendTime: 0 }
  const row = { ...empty, unreadCount: 0, lastMessageFromSelf: false, ...findRow(id), ...changes }
  setRows([row, ...chatList.rows.filter((other) => other.id !== id)])
}

async function loadRows(): Promise<ChatListRow[]> {
  const { data } = await getFriendList()
  const friends = (data ?? []).map((friend) => ({ ...friend, id: friend.id || (friend.userId ?? '') }))
  // Hidden accounts are dropped here, before loadRow(), to save their history requests.
  // Promise.all can't fail because of a single history request, as loadLastMessage() catches that
  // error.
  return Promise.all(friends.filter(({ id }) => id && !isHidden(id)).map(loadRow))
}
async function loadRow(friend: Friend): Promise<ChatListRow> {
  const { id, sendTime } = friend
  // Only a missing time triggers the extra request; a `sendTime` of 0 counts as an answer.
  const last = sendTime === undefined || sendTime === null ? await loadLastMessage(id) : friend
  return toRow({ ...friend, unreadCount: friend.unreadCount ?? findRow(id)?.unreadCount }, last)
}
/**
 * Must stay a hoisted function declaration, as the initial value of `chatList` calls it before
 * this line is reached. Missing or non-numeric times and counts become 0, because NaN would break
 * the sorting in setRows().
 */
function toRow(friend: Friend, last: Partial<Friend> = friend): ChatListRow {
  const { id, userId, nickName, name, headImage, avatar, type, userType, teacherId, unreadCount } = friend
  return {
    id: String(id || userId),
    nickName: nickName || name || '',
    headImage: headImage || avatar || '',
    type,
    userType: userType ?? (teacherId ? '2' : '1'),
    teacherId,
    lastMessage: previewOf(last.lastMessage),
    sendTime: Number(last.sendTime) || 0,
    unreadCount: Number(unreadCount) || 0,
    lastMessageFromSelf: Boolean(last.lastMessageFromSelf),
  }
}
/** Some backends leave out the last message in the list of friends. */
async function loadLastMessage(
  friendId: string,
): Promise<Pick<Friend, 'lastMessage' | 'sendTime' | 'lastMessageFromSelf'>> {
  const known = findRow(friendId)
  // While the socket keeps the rows up to date, the known row saves one request for each friend.
  if (known && !isOutdated) return known
  const response = await historyLiebiao({ friendId, page: 1, size: 1 }).catch(() => undefined)
  const [last] = response?.data ?? []
  // An empty result becomes a `sendTime` of 0 in toRow(), which makes load() keep the known
  // message.
  if (!last) return {}
  const { content, type, sendTime, sendId } = last
  return {
    lastMessage: previewOf(content, type),
    sendTime: toMs(sendTime),
    lastMessageFromSelf: sendId === userId('lnq'),
  }
}

datingSocket.listen({
  onMessage({ sendId, recvId, content, type, sendTime }) {
    const isSelf = sendId === userId('lnq')
    const time = toMs(sendTime) || Date.now()
    chatList.addMessage({ peerId: isSelf ? recvId : sendId, content, type, time, isSelf })
  },
  // Messages may have arrived while the connection was lost.
  onReady() {
    isOutdated = true
    void chatList.load()
  },
})
