import type { Chats } from 'contract'
import type { Id } from 'contract/values'
import { computed, onScopeDispose, reactive } from 'vue'
import { errorMessage, isNotFound, toastError } from '@/common/answers'
import { broadcast } from '@/common/handover'
import { drafts } from '@/common/user-storage'
import { sessionSocket } from '@/common/session-socket'
import { requsetVj } from '@/utils/requset'
import { chatLogAreas, type Conversation, type Participant } from './chatLogAreas'
import type { ChatEntry } from './entries'

declare module '@/common/handover' {
  interface Events {
    /** A message whose text had been returned to the field as unsent has arrived after all. */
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

/** A message, or the answer to an offer, that the conversation doesn't show yet. */
interface Outgoing {
  frame: Partial<AnyMessage>
  /**
   * Id of the last message before this was first sent, '' if there was none. Only later messages can show that it has
   * arrived. Missing until it is sent.
   */
  after?: string
}
/** Whether the conversation shows the message, or the notice with which the backend has refused it. */
type Outcome = boolean | { msg: string }

/** How long a message may take to be shown before its text returns to the field, in ms. */
const TIMEOUT = 6000
const TIMEOUT_OFFLINE = 3000

/**
 * The notice that the other user has marked the conversation as unsuitable. It isn't a refusal: the message has
 * arrived.
 */
const MARKED = '对方标记了不合适'
/** Whether a frame isn't a message. Patients get the end of a consultation as a message, providers as a notice. */
const isNotice = ({ id, flag }: AnyMessage, { area, myType }: Conversation) =>
  !id || [MARKED, '请先完善个人简历'].includes(String(flag)) || (area === 'zvra' && myType !== 1 && Number(flag) === 5)

/** The title of a message: its text, shortened for lists. */
const shortened = (text: string) => (text.length < 50 ? text : text.slice(0, 30) + '...')
/** Backends may trim texts, and store the URLs of files without their host. */
const comparable = (content: string) => content.trim().replace(/^https?:\/\/[^/]+/, '')

function openLog(conversation: Conversation<Area>, onNotice: (notice: AnyMessage) => void = () => {}) {
  const { area, peer, myType, yourType, operation } = conversation
  const {
    socketUrl: root,
    senderField: from,
    recipientField: to,
    textFlags: texts,
    hostList,
    ...requests
  } = chatLogAreas[area]
  const draft = [area, peer, myType, yourType, operation].join('-')

  /** Stored, because the app may close before a message is shown. */
  const outgoing = drafts.get<Outgoing[]>('outgoing' + draft) || []
  const waiting = new Map<Outgoing, (outcome: Outcome) => void>()
  // Unsent messages stay stored: the next log of this conversation finds out whether they have arrived.
  onScopeDispose(() => waiting.clear(), true)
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
        return root + me.id + '/' + response.data.sessionId
      } catch (error) {
        if (!isNotFound(error)) throw error
        // Returns no URL, as another attempt would be refused, too.
        log.failed = errorMessage(error)
        if (log.loaded) toastError(error)
      }
    },
    onFrame: receive,
    onLost() {
      log.connected = isLoadingOlder = false
      log.failed ||= true
    },
  })

  const isMine = (message: AnyMessage) => String(message[from]) === log.me?.id
  const kindOf = ({ flag }: Partial<AnyMessage>) => (texts.includes(Number(flag)) ? 'text' : String(flag))
  const placeOf = (id: unknown) => log.messages.findIndex((message) => String(message.id) === String(id))

  function receive(frame: unknown) {
    if (Array.isArray(frame)) return showNewest(frame)
    // No frame has arrived yet: the conversation may be empty, or its messages are late. So only send messages that
    // were never sent.
    if (frame === undefined) return begin([...waiting.keys()].filter(({ after }) => after === undefined))
    if (!frame || typeof frame !== 'object') return
    if ('older' in frame) return showOlder(frame.older as AnyMessage[])
    const message = frame as AnyMessage
    if (isNotice(message, conversation)) {
      const [refused] = waiting.keys()
      if (refused && message.flag !== MARKED) settle(refused, { msg: String(message.flag) })
      return onNotice(message)
    }
    const place = placeOf(message.id)
    if (place >= 0) log.messages[place] = { ...message, hasOlder: log.messages[place].hasOlder }
    // A changed message may be older than those that are loaded: don't add it at the end.
    else if (!(Number(message.time1) < Number(log.messages[0]?.time1))) log.messages.push(message)
    settleShown()
  }
  /**
   * Each connection starts with the newest messages. The user's waiting messages that are missing there are sent again.
   */
  function showNewest(newest: AnyMessage[]) {
    // Older messages stay if there is no gap before the newest ones.
    log.messages = [...log.messages.slice(0, Math.max(0, placeOf(newest[0]?.id))), ...newest]
    settleShown()
    begin([...waiting.keys()])
  }
  function begin(missing: Outgoing[]) {
    if (log.connected) return
    log.isAnswered = log.messages.some((message) => !isMine(message))
    log.connected = log.loaded = true
    missing.forEach(transmit)
  }
  function showOlder(older: AnyMessage[]) {
    log.messages = [...older.filter(({ id }) => placeOf(id) < 0), ...log.messages]
    isLoadingOlder = false
  }

  function isShown({ frame, after }: Outgoing): boolean {
    if (after === undefined) return false
    return log.messages.slice(placeOf(after) + 1).some((message) => {
      if (frame.id) return String(message.id) === String(frame.id) && Number(message.isAgree) > 0
      if (!isMine(message) || kindOf(message) !== kindOf(frame)) return false
      // The backend sets the content when contact details are exchanged, so it can't be compared.
      return frame.isAgree !== undefined || comparable(message.content) === comparable(frame.content!)
    })
  }
  function settleShown() {
    for (const one of outgoing.filter(isShown)) {
      if (!waiting.has(one)) broadcast('textArrived', { draft, text: one.frame.content! })
      settle(one, true)
    }
  }
  function settle(one: Outgoing, outcome: Outcome) {
    waiting.get(one)?.(outcome)
    waiting.delete(one)
    // After a timeout the message may still arrive, so it stays stored.
    if (outcome !== false) outgoing.splice(outgoing.indexOf(one), 1)
    drafts.set('outgoing' + draft, outgoing)
  }
  const lastId = () => String(log.messages.at(-1)?.id ?? '')
  function transmit(one: Outgoing) {
    one.after ??= lastId()
    drafts.set('outgoing' + draft, outgoing)
    socket.send(one.frame.id ? one.frame : { ...one.frame, [from]: log.me!.id })
  }
  /** Sends a frame on each connection until the conversation shows it or the time is up. */
  async function deliver(frame: Outgoing['frame'], after?: string): Promise<Outcome> {
    // An earlier attempt may have arrived after its timeout.
    if (isShown({ frame, after })) return true
    const isSame = (other: Outgoing) => JSON.stringify(other.frame) === JSON.stringify(frame)
    const one = outgoing.find(isSame) ?? { frame, after }
    if (!outgoing.includes(one)) outgoing.push(one)
    return new Promise((resolve) => {
      // If the same message is already being sent, both calls get its outcome.
      const finishEarlier = waiting.get(one)
      const finish = (outcome: Outcome) => {
        finishEarlier?.(outcome)
        resolve(outcome)
      }
      waiting.set(one, finish)
      if (log.connected && !finishEarlier) transmit(one)
      const giveUp = () => {
        if (waiting.get(one) !== finish) return
        settle(one, false)
        // The connection may be dead. A new one shows what has arrived.
        socket.reconnect()
      }
      setTimeout(() => log.connected || giveUp(), TIMEOUT_OFFLINE)
      setTimeout(giveUp, TIMEOUT)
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
    return { id, mine: true, face: log.me?.face, text, message: { id, title: '', content: text, flag: texts[0] } }
  }

  const log = reactive({
    area,
    /** Name of the draft in the composer. */
    draft,
    peer: undefined as Participant | undefined,
    me: undefined as Participant | undefined,
    session: undefined as Session | undefined,
    /** Oldest first. */
    messages: [] as AnyMessage[],
    /** Whether the messages have ever been loaded. */
    loaded: false,
    /** Whether the messages are up to date. */
    connected: false,
    /** Whether the last attempt to connect has failed. A string is the backend's reason. */
    failed: false as boolean | string,
    /** Whether the other user had written before the current connection began. */
    isAnswered: false,
    /** Labels of files that are being uploaded. */
    uploads: [] as string[],
    /** The messages as `chat-view` draws them. */
    entries: computed((): LogEntry[] => [...log.messages.map(entryOf), ...log.uploads.map(uploadEntry)]),

    open() {
      socket.close()
      log.failed = false
      socket.open()
    },
    close: socket.close,
    /** Returns the id of the last message, or ''. */
    lastId,
    /** Loads older messages, if there are any. */
    older() {
      if (!isLoadingOlder && log.messages[0]?.hasOlder) isLoadingOlder = socket.send({ older: log.messages.length })
    },

    /**
     * Returns whether the message has arrived. Throws the backend's notice if it was refused. `more` contains its kind
     * (`flag`), title and further fields. For another attempt, `after` is the `lastId` from before the first one.
     */
    async send(content: string, more: Partial<AnyMessage> = {}, after?: string): Promise<boolean> {
      const outcome = await deliver({ title: shortened(content), content, [to]: peer, flag: texts[0], ...more }, after)
      if (typeof outcome === 'object') throw outcome
      if (outcome) refreshHostList()
      return outcome
    },
    /** Accepts (1) or refuses (2) an offer. Returns whether the backend has responded, even with a notice. */
    async answer(id: Id, isAgree: 1 | 2): Promise<boolean> {
      return Boolean(await deliver({ isAgree, id }, ''))
    },
    /** Shows a label during an upload. */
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

/** The fields of a message besides its text and participants. */
type More<Sent> = Sent extends { title: string } ? Partial<Omit<Sent, `${'from' | 'to'}${string}` | 'content'>> : never
export type ChatLog<In extends Area> = Omit<ReturnType<typeof openLog>, 'area' | 'messages' | 'entries' | 'send'> & {
  area: In
  messages: Chats[In]['message'][]
  entries: LogEntry<Chats[In]['message']>[]
  send(content: string, more?: More<Chats[In]['sent']>, after?: string): Promise<boolean>
}
/**
 * A conversation whose messages are kept up to date while it is open. A message has arrived when the conversation shows
 * it. `onNotice` receives the backend's notices, which aren't messages.
 */
export const chatLogSocket = openLog as <In extends Area>(
  conversation: Conversation<In>,
  onNotice?: (notice: Chats[In]['notice']) => void,
) => ChatLog<In>
