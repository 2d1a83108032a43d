import type { Chats } from 'contract'
import type { Id } from 'contract/values'
import { computed, onScopeDispose, reactive } from 'vue'
import { errorMessage, isNotFound, toastError } from '@/common/responses'
import { broadcast } from '@/common/handover'
import { drafts } from '@/common/user-storage'
import { sessionSocket } from '@/common/session-socket'
import { requsetVj } from '@/utils/requset'
import { chatLogAreas, type Conversation, type Participant } from './chatLogAreas'
import type { ChatEntry } from './entries'

declare module '@/common/handover' {
  interface Events {
    /** A message has arrived after its timeout, so its text is removed from the field. */
    textArrived: { draft: string; text: string }
  }
}

type Area = keyof Chats
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- messages of three backends
type AnyMessage = Record<string, any> & { id: Id; title: string; content: string; flag: number | string }
type LogEntry<Message = AnyMessage> = ChatEntry & { message: Message }
interface Session {
  sessionId: string
  /** Only set for consultations. */
  serviceRecordId?: string
  /** The extra fee that a doctor has requested. */
  addMoney?: string | number | null
}

/** A message, or the answer to an offer, that hasn't arrived yet. */
interface Outgoing {
  frame: Partial<AnyMessage>
  /**
   * The id of the last message when this one was first sent, or '' if the conversation was empty. Later messages are
   * searched for this one. Undefined until it is sent.
   */
  after?: string
}
/** Whether the message has arrived, or the notice with which the backend has refused it. */
type Outcome = boolean | { msg: string }

/** How long a message may take to arrive before its text returns to the field, in ms. */
const TIMEOUT_MS = 6000
const OFFLINE_TIMEOUT_MS = 3000

/** The other user has marked the conversation as unsuitable. Unlike other notices, it doesn't refuse a message. */
const MARKED_UNSUITABLE = '对方标记了不合适'
/** Whether a frame is a notice instead of a message. The end of a consultation is a notice for providers only. */
const isNotice = ({ id, flag }: AnyMessage, { area, myType }: Conversation) =>
  !id ||
  [MARKED_UNSUITABLE, '请先完善个人简历'].includes(String(flag)) ||
  (area === 'zvra' && myType !== 1 && Number(flag) === 5)

/** Returns the text for lists of conversations. */
const titleOf = (text: string) => (text.length < 50 ? text : text.slice(0, 30) + '...')
/** Backends may trim texts, and store the URLs of files without their host. */
const normalized = (content: string) => content.trim().replace(/^https?:\/\/[^/]+/, '')

/**
 * Backends don't confirm messages. A message has arrived when it appears in the conversation: until then it is stored
 * in `outgoing`, and sent again after each reconnection. After a timeout `send` returns false, and the text returns to
 * the field. If the message appears later, the event `textArrived` removes that text.
 */
function openLog(conversation: Conversation<Area>, onNotice: (notice: AnyMessage) => void = () => {}) {
  const { area, peer, myType, yourType, operation } = conversation
  const { socketUrl, senderField, recipientField, textFlags, hostList, ...requests } = chatLogAreas[area]
  const draftKey = [area, peer, myType, yourType, operation].join('-')

  /** Messages that haven't arrived. Stored, so that the next log finds out about them if this one closes before. */
  const outgoing = drafts.get<Outgoing[]>('outgoing' + draftKey) || []
  /** The functions that resolve `send`. A message whose timeout is over has none, but may still arrive. */
  const callbacks = new Map<Outgoing, (outcome: Outcome) => void>()
  onScopeDispose(() => callbacks.clear(), true)
  let isLoadingOlder = false

  const socket = sessionSocket({
    async url() {
      try {
        const [peer, me, response] = await Promise.all([
          requests.loadPeer(conversation),
          requests.loadMe(),
          requests.openSession(conversation),
        ])
        if (!response.data) throw response
        Object.assign(log, { peer, me, session: response.data })
        return socketUrl + me.id + '/' + response.data.sessionId
      } catch (error) {
        if (!isNotFound(error)) throw error
        // Without a URL, the socket stops trying: the backend would refuse the next attempt, too.
        log.failed = errorMessage(error)
        if (log.loaded) toastError(error)
      }
    },
    onFrame: receive,
    onClose() {
      log.connected = isLoadingOlder = false
      log.failed ||= true
    },
  })

  const isMine = (message: AnyMessage) => String(message[senderField]) === log.me?.id
  const kindOf = ({ flag }: Partial<AnyMessage>) => (textFlags.includes(Number(flag)) ? 'text' : String(flag))
  const indexOf = (id: unknown) => log.messages.findIndex((message) => String(message.id) === String(id))

  function receive(frame: unknown) {
    if (Array.isArray(frame)) return showNewest(frame)
    // `undefined` means that no frame has arrived for a while: the conversation may be empty, or its messages are late.
    // Only messages that were never sent are sent now, as the others may be among the late ones.
    if (frame === undefined) return finishConnecting([...callbacks.keys()].filter(({ after }) => after === undefined))
    if (!frame || typeof frame !== 'object') return
    if ('older' in frame) return showOlder(frame.older as AnyMessage[])
    const message = frame as AnyMessage
    if (isNotice(message, conversation)) {
      const [refused] = callbacks.keys()
      if (refused && message.flag !== MARKED_UNSUITABLE) settle(refused, { msg: String(message.flag) })
      return onNotice(message)
    }
    const index = indexOf(message.id)
    const isOlderThanLoaded = Number(message.time1) < Number(log.messages[0]?.time1)
    if (index >= 0) log.messages[index] = { ...message, hasOlder: log.messages[index].hasOlder }
    // A changed message that isn't loaded yet must not appear at the end.
    else if (!isOlderThanLoaded) log.messages.push(message)
    settleArrived()
  }
  /** Shows the newest messages, with which each connection starts. Outgoing ones that aren't among them are sent again. */
  function showNewest(newest: AnyMessage[]) {
    // Loaded messages stay, unless there may be a gap between them and the newest ones.
    log.messages = [...log.messages.slice(0, Math.max(0, indexOf(newest[0]?.id))), ...newest]
    settleArrived()
    finishConnecting([...callbacks.keys()])
  }
  function finishConnecting(unsent: Outgoing[]) {
    if (log.connected) return
    log.hasReply = log.messages.some((message) => !isMine(message))
    log.connected = log.loaded = true
    unsent.forEach(transmit)
  }
  function showOlder(older: AnyMessage[]) {
    log.messages = [...older.filter(({ id }) => indexOf(id) < 0), ...log.messages]
    isLoadingOlder = false
  }

  function hasArrived({ frame, after }: Outgoing): boolean {
    if (after === undefined) return false
    return log.messages.slice(indexOf(after) + 1).some((message) => {
      if (frame.id) return String(message.id) === String(frame.id) && Number(message.isAgree) > 0
      if (!isMine(message) || kindOf(message) !== kindOf(frame)) return false
      // The backend sets the content when contact details are exchanged, so it can't be compared.
      return frame.isAgree !== undefined || normalized(message.content) === normalized(frame.content!)
    })
  }
  function settleArrived() {
    for (const item of outgoing.filter(hasArrived)) {
      if (!callbacks.has(item)) broadcast('textArrived', { draft: draftKey, text: item.frame.content! })
      settle(item, true)
    }
  }
  function settle(item: Outgoing, outcome: Outcome) {
    callbacks.get(item)?.(outcome)
    callbacks.delete(item)
    // After a timeout the message may still arrive, so it stays stored.
    if (outcome !== false) outgoing.splice(outgoing.indexOf(item), 1)
    drafts.set('outgoing' + draftKey, outgoing)
  }
  const lastId = () => String(log.messages.at(-1)?.id ?? '')
  function transmit(item: Outgoing) {
    item.after ??= lastId()
    drafts.set('outgoing' + draftKey, outgoing)
    socket.send(item.frame.id ? item.frame : { ...item.frame, [senderField]: log.me!.id })
  }
  /** Sends a frame, again after each reconnection, until it has arrived or the time is up. */
  async function deliver(frame: Outgoing['frame'], after?: string): Promise<Outcome> {
    // An earlier attempt may have arrived after its timeout.
    if (hasArrived({ frame, after })) return true
    const isSame = (other: Outgoing) => JSON.stringify(other.frame) === JSON.stringify(frame)
    const item = outgoing.find(isSame) ?? { frame, after }
    if (!outgoing.includes(item)) outgoing.push(item)
    return new Promise((resolve) => {
      // If the same message is already being sent, both calls get its outcome.
      const finishEarlier = callbacks.get(item)
      const finish = (outcome: Outcome) => {
        finishEarlier?.(outcome)
        resolve(outcome)
      }
      callbacks.set(item, finish)
      if (log.connected && !finishEarlier) transmit(item)
      const giveUp = () => {
        if (callbacks.get(item) !== finish) return
        settle(item, false)
        // A dead connection reports no error. The next one starts with the messages that have arrived.
        socket.reconnect()
      }
      setTimeout(() => {
        if (!log.connected) giveUp()
      }, OFFLINE_TIMEOUT_MS)
      setTimeout(giveUp, TIMEOUT_MS)
    })
  }

  function refreshHostList() {
    const phone = hostList && log[hostList.phoneOf]?.phone
    if (!phone) return
    const data = { phone, objectType: hostList.objectType, myType, yourType }
    void requsetVj({ url: 'api/chat/refreshChatList', method: 'GET', data }).catch(() => undefined)
  }

  const entryOf = (message: AnyMessage): LogEntry => {
    const mine = isMine(message)
    return {
      id: message.id,
      mine,
      time: message.time1,
      message,
      face: (mine ? log.me : log.peer)?.face,
      sender: log.peer?.name,
      ...(kindOf(message) === 'text' && { text: message.content }),
      ...(mine && 'isRead' in message && { isRead: Number(message.isRead) === 1 }),
    }
  }
  const uploadEntry = (text: string, index: number): LogEntry => {
    const id = `upload ${index}`
    return { id, mine: true, face: log.me?.face, text, message: { id, title: '', content: text, flag: textFlags[0] } }
  }

  const log = reactive({
    area,
    /** The key of the unsent text, for `chat-composer`. */
    draft: draftKey,
    peer: undefined as Participant | undefined,
    me: undefined as Participant | undefined,
    session: undefined as Session | undefined,
    /** Oldest first. */
    messages: [] as AnyMessage[],
    /** Whether the messages have been loaded at least once. */
    loaded: false,
    /** Whether the messages are up to date. */
    connected: false,
    /** Whether the last attempt to connect has failed. A string is the backend's reason. */
    failed: false as boolean | string,
    /** Whether the other user had written when the connection began. */
    hasReply: false,
    /** Labels of files that are being uploaded. */
    uploads: [] as string[],
    entries: computed((): LogEntry[] => [...log.messages.map(entryOf), ...log.uploads.map(uploadEntry)]),

    open() {
      socket.close()
      log.failed = false
      socket.open()
    },
    close: socket.close,
    /** Returns the id of the last message, or '' if there is none. */
    lastId,
    loadOlder() {
      if (!isLoadingOlder && log.messages[0]?.hasOlder) isLoadingOlder = socket.send({ older: log.messages.length })
    },

    /**
     * Returns whether the message has arrived. Throws the backend's notice if it was refused. `fields` can set its type
     * (`flag`), title and more. For a retry, pass the `lastId` from before the first attempt as `after`.
     */
    async send(content: string, fields: Partial<AnyMessage> = {}, after?: string): Promise<boolean> {
      const frame = { title: titleOf(content), content, [recipientField]: peer, flag: textFlags[0], ...fields }
      const outcome = await deliver(frame, after)
      if (typeof outcome === 'object') throw outcome
      if (outcome) refreshHostList()
      return outcome
    },
    /** Accepts (1) or refuses (2) an offer. Returns whether the backend has responded. */
    async answerOffer(id: Id, isAgree: 1 | 2): Promise<boolean> {
      return Boolean(await deliver({ isAgree, id }, ''))
    },
    /** Shows a label in the conversation during an upload. */
    async withUpload<T>(label: string, upload: Promise<T>): Promise<T> {
      log.uploads.push(label)
      try {
        return await upload
      } finally {
        log.uploads.splice(log.uploads.indexOf(label), 1)
      }
    },
  })
  return log
}

/** The fields that a message can have besides its text and participants. */
type ExtraFields<Sent> = Sent extends { title: string }
  ? Partial<Omit<Sent, `${'from' | 'to'}${string}` | 'content'>>
  : never
export type ChatLog<In extends Area> = Omit<ReturnType<typeof openLog>, 'area' | 'messages' | 'entries' | 'send'> & {
  area: In
  messages: Chats[In]['message'][]
  entries: LogEntry<Chats[In]['message']>[]
  send(content: string, fields?: ExtraFields<Chats[In]['sent']>, after?: string): Promise<boolean>
}
/**
 * Opens a conversation and keeps its messages up to date. `onNotice` receives the backend's notices, such as a refusal.
 */
export const chatLogSocket = openLog as <In extends Area>(
  conversation: Conversation<In>,
  onNotice?: (notice: Chats[In]['notice']) => void,
) => ChatLog<In>
