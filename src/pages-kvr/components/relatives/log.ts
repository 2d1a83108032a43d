import type { FamilyChatFrame, FamilyMessage } from 'contract/kvr/chat'
import { reactive } from 'vue'
import { dataIfFound } from '@/common/answers'
import { latest, LIVE, poll } from '@/common/calls'
import { drafts } from '@/common/user-storage'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import { requsetKvr } from '@/utils/requset'
import { familySocket } from './family-socket'
import { rowsOrNone } from '../rows'

/** The other side of the conversation: a relative or a group. */
export type Place = { receiverId: string } | { groupId: string }

const PAGE = 10
/** How often sending is tried while the socket is connecting, and the pause in ms. */
const [TRIES, WAIT] = [20, 150]
/**
 * How long to wait for the backend to echo a sent message, in ms. Without an echo, the history shows whether the
 * message has arrived.
 */
const ECHO = 3000
const UNSENT = 'weifasong'
const later = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

function newMessageId(): string {
  const letters = Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => (byte % 36).toString(36))
  return `${Date.now()}_${letters.join('')}`
}

/** The messages of a conversation, updated while the page is open. */
export function familyLog(place: Place, page: Page) {
  const me = userId('kvr')
  const groupId = 'groupId' in place ? place.groupId : undefined
  const other = 'groupId' in place ? place.groupId : place.receiverId
  const key = `${UNSENT}${me}${groupId ? 'qun' : 'qin'}${other}`

  const isMine = ({ senderId }: FamilyMessage) => String(senderId) === me
  function isHere(message: FamilyMessage) {
    if (groupId) return String(message.groupId) === groupId
    return !message.groupId && [message.senderId, message.receiverId].map(String).includes(other)
  }

  async function ask(before?: FamilyMessage): Promise<FamilyMessage[]> {
    const time = before?.timestamp
    const response = groupId
      ? requsetKvr({ url: 'chat/history', method: 'GET', data: { groupId, last: time ?? 0 } })
      : requsetKvr({
          url: 'chat/privateHistory',
          method: 'GET',
          data: { userId: me, friendId: other, lastTimestamp: time ?? null, limit: PAGE },
        })
    return rowsOrNone(await response).rows
  }
  /**
   * Returns whether there may be older messages. Groups have no fixed page size, so only an empty page is certainly the
   * last.
   */
  const goesOn = ({ length }: FamilyMessage[]) => length >= (groupId ? 1 : PAGE)
  const markRead = () =>
    void requsetKvr({
      url: 'chat/readMessage',
      method: 'GET',
      data: { receiverId: groupId ? null : other, groupId: groupId ?? null },
    }).catch(() => undefined)

  const isUnsent = (message: FamilyMessage) => isMine(message) && ['sending', 'fail'].includes(message.status)
  /** Keeps unsent messages on the phone until they are sent or deleted. */
  function keepUnsent() {
    const unsent = log.messages.filter(isUnsent)
    if (unsent.length) drafts.set(key, unsent)
    else drafts.remove(key)
  }
  const placeOf = (message: FamilyMessage) => log.messages.findIndex(({ messageId }) => messageId === message.messageId)

  /** Loads the latest messages and merges them. */
  async function refresh() {
    const before = new Set(log.messages.map(({ messageId }) => messageId))
    const newest = await latest(log, ask())
    if (!newest) return
    const known = newest.length ? placeOf(newest[0]) : -1
    if (known < 0) log.hasOlder = goesOn(newest)
    const arrived = new Set(newest.map(({ messageId }) => messageId))
    const isLater = (message: FamilyMessage) =>
      !arrived.has(message.messageId) && (isUnsent(message) || !before.has(message.messageId))
    log.messages = [
      // If messages between the old and the new ones are missing, the old ones are removed and loaded again later.
      ...log.messages.slice(0, Math.max(0, known)).filter((message) => !isLater(message)),
      ...newest,
      ...log.messages.filter(isLater),
    ]
    log.loaded = true
    keepUnsent()
    if (page.isShown) markRead()
  }

  /** Finds the reason for a refusal: the user has left the group or isn't a relative any more. */
  async function findOut() {
    const data = { userid: me, beUserid: other }
    const asked = groupId
      ? requsetKvr({ url: 'qinyouqun/searchByQunId', method: 'GET', data: { id: groupId } }).then(
          (response) => rowsOrNone(response).rows.length > 0,
        )
      : dataIfFound(requsetKvr({ url: 'invite/searchByUserId1OrUserId2', method: 'GET', data })).then(
          (relation) => relation !== undefined,
        )
    const mayWrite = await asked.catch(() => !log.over)
    log.over = mayWrite ? '' : t(groupId ? 'chat.groupOver' : 'chat.relativeOver')
  }
  async function tellUnsent() {
    await findOut()
    toast(log.over || '发送失败')
  }

  function receive(frame: FamilyChatFrame) {
    if ('action' in frame) {
      if (frame.action === 'recall') {
        const message = log.messages.find(({ messageId }) => messageId === frame.messageId)
        if (message) message.recalled = true
      } else log.messages = log.messages.filter(({ messageId }) => !frame.messageIds.includes(messageId))
      return
    }
    if (!isHere(frame)) return
    const known = placeOf(frame)
    if (known >= 0) {
      if (frame.status === 'fail' && log.messages[known].status !== 'fail') void tellUnsent()
      log.messages[known] = frame
      return keepUnsent()
    }
    log.messages.push(frame)
    if (!isMine(frame) && page.isShown) markRead()
  }

  async function deliver(message: FamilyMessage) {
    const current = () => log.messages[placeOf(message)] as FamilyMessage | undefined
    const settle = (status: FamilyMessage['status']) => {
      const own = current()
      if (own?.status !== 'sending') return
      own.status = status
      keepUnsent()
      if (status === 'fail') void tellUnsent()
    }
    const frame = { ...message, status: 'success' as const }
    // The first attempt may be lost on a broken connection.
    for (const isLast of [false, true]) {
      for (let tries = 0; !familySocket.send(frame); tries++) {
        if (tries === TRIES) return settle('fail')
        await later(WAIT)
      }
      await later(ECHO)
      if (current()?.status !== 'sending') return
      await refresh().catch(() => undefined)
      if (current()?.status !== 'sending') return
      if (!isLast) familySocket.reconnect()
    }
    settle('fail')
  }

  const log = reactive({
    /** Unsent messages are shown before the others are loaded. */
    messages: (drafts.get<FamilyMessage[]>(key) || []).map((message) => ({
      ...message,
      status: 'fail',
    })) as FamilyMessage[],

    loaded: false,
    /** Why no messages can be sent any more; empty if they can. */
    over: '',
    hasOlder: false,
    asking: false,
    refresh,
    isMine,
    async older() {
      if (log.asking || !log.hasOlder) return
      log.asking = true
      try {
        const [first] = log.messages
        const older = await ask(first)
        if (log.messages[0]?.messageId !== first.messageId) return
        log.messages.unshift(...older)
        log.hasOlder = goesOn(older)
      } catch {
        // The button above the messages stays, so the user can try again.
      } finally {
        log.asking = false
      }
    },
    /** Shows a text immediately, and its state when that is known. */
    send(text: string, sender?: FamilyMessage['senderData']) {
      const message: FamilyMessage = {
        messageId: newMessageId(),
        senderId: me,
        ...place,
        type: 'text',
        payload: { text: text.replaceAll('\n', '</br>') },
        timestamp: Date.now(),
        status: 'sending',
        recalled: false,
        ...(groupId && { senderData: sender }),
      }
      log.messages.push(message)
      keepUnsent()
      void deliver(message)
    },
    sendAgain(message: FamilyMessage) {
      const again: FamilyMessage = { ...message, timestamp: Date.now(), status: 'sending' }
      log.messages = [...log.messages.filter(({ messageId }) => messageId !== message.messageId), again]
      void deliver(again)
    },
    giveUp({ messageId }: FamilyMessage) {
      log.messages = log.messages.filter((message) => message.messageId !== messageId)
      keepUnsent()
    },
    recall({ messageId }: FamilyMessage) {
      const isOut = familySocket.send({ action: 'recall', messageId, ...(groupId && { groupId }) })
      const message = log.messages.find((message) => message.messageId === messageId)
      if (isOut && message) message.recalled = true
      else toast('网络异常，请重试')
    },
  })

  familySocket.listen(page, {
    onFrame: receive,
    onOpen: () => void (log.loaded && refresh().catch(() => undefined)),
  })
  page.onShow(() => {
    if (log.loaded) markRead()
  })
  // Checks whether the user can write again, for example after being added to the group again.
  poll(LIVE, () => log.over && findOut())
  return log
}
