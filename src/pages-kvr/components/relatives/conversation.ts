/*
 * Keeps the message list of one private or group chat in step with the backend's history, the
 * family socket and the drafts on the phone. A sent message appears at once as "sending" and is
 * settled when the backend echoes it to `receive` or when `refresh` finds it in the history. All
 * of this works on one reactive object, in which messages are matched by `messageId`. The page has
 * to call `refresh` for the first load, because the handlers for a new connection and for showing
 * the page do nothing until `isLoaded` is set.
 */
import type { FamilyChatFrame, FamilyMessage } from 'contract/kvr/chat'
import { reactive } from 'vue'
import { dataIfFound } from '@/common/responses'
import { latest, POLL_INTERVAL_MS, poll } from '@/common/calls'
import { drafts } from '@/common/user-storage'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import { requsetKvr } from '@/utils/requset'
import { familySocket } from './family-socket'
import { rowsOrEmpty } from '../rows'

export type Recipient = { receiverId: string } | { groupId: string }

const PAGE_SIZE = 10
/** Number and interval of the retries while the socket is connecting. */
const [MAX_ATTEMPTS, RETRY_MS] = [20, 150]
/** How long to wait for the backend to send back a sent message, in ms. */
const ECHO_TIMEOUT_MS = 3000
const UNSENT_KEY = 'weifasong'
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

function newMessageId(): string {
  // Each byte becomes one character from 0-9 and a-z: 71 % 36 is 35, which gives "z".
  const letters = Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => (byte % 36).toString(36))
  return `${Date.now()}_${letters.join('')}`
}

/** The messages of a conversation, updated while the page is open. Unsent ones survive a restart. */
export function familyConversation(recipient: Recipient, page: Page) {
  const ownId = userId('kvr')
  const groupId = 'groupId' in recipient ? recipient.groupId : undefined
  const recipientId = 'groupId' in recipient ? recipient.groupId : recipient.receiverId
  // The user's id keeps accounts on the same phone apart, and the infix separates a group from a
  // relative with the same id.
  const unsentKey = `${UNSENT_KEY}${ownId}${groupId ? 'qun' : 'qin'}${recipientId}`

  const isMine = ({ senderId }: FamilyMessage) => String(senderId) === ownId
  function belongsHere(message: FamilyMessage) {
    if (groupId) return String(message.groupId) === groupId
    // Matching either side also accepts the user's own messages to this relative, which come back
    // as echoes.
    return !message.groupId && [message.senderId, message.receiverId].map(String).includes(recipientId)
  }

  async function loadPage(before?: FamilyMessage): Promise<FamilyMessage[]> {
    const time = before?.timestamp
    const response = groupId
      ? requsetKvr({ url: 'chat/history', method: 'GET', data: { groupId, last: time ?? 0 } })
      : requsetKvr({
          url: 'chat/privateHistory',
          method: 'GET',
          data: { userId: ownId, friendId: recipientId, lastTimestamp: time ?? null, limit: PAGE_SIZE },
        })
    return rowsOrEmpty(await response).rows
  }
  /** Groups have no fixed page size, so only an empty page is certainly the last. */
  const mayHaveMore = ({ length }: FamilyMessage[]) => length >= (groupId ? 1 : PAGE_SIZE)
  const markRead = () =>
    void requsetKvr({
      url: 'chat/readMessage',
      method: 'GET',
      data: { receiverId: groupId ? null : recipientId, groupId: groupId ?? null },
    }).catch(() => undefined)

  const isUnsent = (message: FamilyMessage) => isMine(message) && ['sending', 'fail'].includes(message.status)
  function storeUnsent() {
    const unsent = conversation.messages.filter(isUnsent)
    if (unsent.length) drafts.set(unsentKey, unsent)
    else drafts.remove(unsentKey)
  }
  const placeOf = (message: FamilyMessage) =>
    conversation.messages.findIndex(({ messageId }) => messageId === message.messageId)

  /** Loads the latest messages and merges them with those on the screen. */
  async function refresh() {
    // Collected before the request, so that messages arriving during the wait count as newer and
    // survive the merge.
    const oldIds = new Set(conversation.messages.map(({ messageId }) => messageId))
    const newest = await latest(conversation, loadPage())
    if (!newest) return
    // The first loaded message is the oldest of its page. If it is on the screen, the two lists
    // overlap, and `hasOlder` still describes the part above.
    const knownIndex = newest.length ? placeOf(newest[0]) : -1
    if (knownIndex < 0) conversation.hasOlder = mayHaveMore(newest)
    const loadedIds = new Set(newest.map(({ messageId }) => messageId))
    const isNewer = (message: FamilyMessage) =>
      !loadedIds.has(message.messageId) && (isUnsent(message) || !oldIds.has(message.messageId))
    // With A, B and an unsent C on the screen and B, D loaded, the overlap is at index 1. A is
    // kept, B and D follow, and C moves to the end. If only E and F were loaded, the index would
    // be -1, and A and B would be dropped while C stays.
    conversation.messages = [
      // Drop old messages if others are missing between them and the new ones.
      ...conversation.messages.slice(0, Math.max(0, knownIndex)).filter((message) => !isNewer(message)),
      ...newest,
      ...conversation.messages.filter(isNewer),
    ]
    conversation.isLoaded = true
    storeUnsent()
    if (page.isShown) markRead()
  }

  /** Checks whether the user has left the group or isn't a relative any more. */
  async function checkAccess() {
    const data = { userid: ownId, beUserid: recipientId }
    const access = groupId
      ? requsetKvr({ url: 'qinyouqun/searchByQunId', method: 'GET', data: { id: groupId } }).then(
          (response) => rowsOrEmpty(response).rows.length > 0,
        )
      : dataIfFound(requsetKvr({ url: 'invite/searchByUserId1OrUserId2', method: 'GET', data })).then(
          (relation) => relation !== undefined,
        )
    // A failed check proves nothing, so the previous verdict is kept.
    const canWrite = await access.catch(() => !conversation.closedReason)
    conversation.closedReason = canWrite ? '' : t(groupId ? 'chat.groupOver' : 'chat.relativeOver')
  }
  async function reportUnsent() {
    await checkAccess()
    toast(conversation.closedReason || '发送失败')
  }

  function receive(frame: FamilyChatFrame) {
    if ('action' in frame) {
      if (frame.action === 'recall') {
        const message = conversation.messages.find(({ messageId }) => messageId === frame.messageId)
        if (message) message.recalled = true
      } else
        conversation.messages = conversation.messages.filter(({ messageId }) => !frame.messageIds.includes(messageId))
      return
    }
    if (!belongsHere(frame)) return
    const knownIndex = placeOf(frame)
    if (knownIndex >= 0) {
      // Only the change to "fail" is reported, so a repeated frame doesn't show the message twice.
      if (frame.status === 'fail' && conversation.messages[knownIndex].status !== 'fail') void reportUnsent()
      conversation.messages[knownIndex] = frame
      return storeUnsent()
    }
    conversation.messages.push(frame)
    if (!isMine(frame) && page.isShown) markRead()
  }

  async function deliver(message: FamilyMessage) {
    // Looked up by id each time, because `receive` and `refresh` replace the objects in the list.
    // The result is undefined once the message has been removed.
    const findMessage = () => conversation.messages[placeOf(message)] as FamilyMessage | undefined
    const setStatus = (status: FamilyMessage['status']) => {
      const current = findMessage()
      // A message that was settled or removed in the meantime must not be overwritten by a late
      // timeout.
      if (current?.status !== 'sending') return
      current.status = status
      storeUnsent()
      if (status === 'fail') void reportUnsent()
    }
    const frame = { ...message, status: 'success' as const }
    // A message may be lost on a broken connection, so it is sent again if the backend doesn't send it back.
    for (const isLast of [false, true]) {
      // Up to 21 tries with 20 pauses of 150 ms between them, so sending gives up after about 3
      // seconds without a connection.
      for (let attempt = 0; !familySocket.send(frame); attempt++) {
        if (attempt === MAX_ATTEMPTS) return setStatus('fail')
        await sleep(RETRY_MS)
      }
      await sleep(ECHO_TIMEOUT_MS)
      if (findMessage()?.status !== 'sending') return
      // The echo may be lost although the message arrived. In that case the history contains it,
      // and the merge replaces the copy that is still "sending".
      await refresh().catch(() => undefined)
      if (findMessage()?.status !== 'sending') return
      // The second round uses a new connection but the same `messageId`, so an echo of either
      // round settles the same entry.
      if (!isLast) familySocket.reconnect()
    }
    setStatus('fail')
  }

  // Stored messages start as "fail", even those saved while "sending", because no delivery is
  // running for them after a restart. The user can send them again.
  const conversation = reactive({
    /** Unsent messages are shown while the conversation is loading. */
    messages: (drafts.get<FamilyMessage[]>(unsentKey) || []).map((message) => ({
      ...message,
      status: 'fail',
    })) as FamilyMessage[],

    isLoaded: false,
    /** Why the user can't send messages any more, if this is known. */
    closedReason: '',
    hasOlder: false,
    isLoadingOlder: false,
    refresh,
    isMine,
    async loadOlder() {
      if (conversation.isLoadingOlder || !conversation.hasOlder) return
      conversation.isLoadingOlder = true
      try {
        const [first] = conversation.messages
        const olderMessages = await loadPage(first)
        // If the top of the list changed during the request, the page no longer joins it and is
        // discarded. The `finally` block still resets the flag.
        if (conversation.messages[0]?.messageId !== first.messageId) return
        conversation.messages.unshift(...olderMessages)
        conversation.hasOlder = mayHaveMore(olderMessages)
      } catch {
        // The button for older messages stays, so the user can try again.
      } finally {
        conversation.isLoadingOlder = false
      }
    },
    send(text: string, sender?: FamilyMessage['senderData']) {
      const message: FamilyMessage = {
        messageId: newMessageId(),
        senderId: ownId,
        ...recipient,
        type: 'text',
        payload: { text: text.replaceAll('\n', '</br>') },
        timestamp: Date.now(),
        status: 'sending',
        recalled: false,
        ...(groupId && { senderData: sender }),
      }
      // The message has to be in the list before `deliver` runs, which finds its status there.
      conversation.messages.push(message)
      storeUnsent()
      void deliver(message)
    },
    sendAgain(message: FamilyMessage) {
      const newMessage: FamilyMessage = { ...message, timestamp: Date.now(), status: 'sending' }
      // The id stays the same while the message moves to the end with a new time, so an echo of
      // the earlier attempt also settles it.
      conversation.messages = [
        ...conversation.messages.filter(({ messageId }) => messageId !== message.messageId),
        newMessage,
      ]
      void deliver(newMessage)
    },
    removeUnsent({ messageId }: FamilyMessage) {
      // A running delivery stops at its next status check, as it no longer finds the message.
      conversation.messages = conversation.messages.filter((message) => message.messageId !== messageId)
      storeUnsent()
    },
    recall({ messageId }: FamilyMessage) {
      const isSent = familySocket.send({ action: 'recall', messageId, ...(groupId && { groupId }) })
      const message = conversation.messages.find((message) => message.messageId === messageId)
      // Marked only if the frame went out. Otherwise the message stays as it is and the user can
      // try again.
      if (isSent && message) message.recalled = true
      else toast('网络异常，请重试')
    },
  })

  familySocket.listen(page, {
    onFrame: receive,
    // Frames sent during an interruption are missed, so each new connection reloads the latest
    // messages.
    onOpen: () => void (conversation.isLoaded && refresh().catch(() => undefined)),
  })
  page.onShow(() => {
    if (conversation.isLoaded) markRead()
  })
  // The user may be added to the group or become a relative again.
  poll(POLL_INTERVAL_MS, () => conversation.closedReason && checkAccess())
  return conversation
}
