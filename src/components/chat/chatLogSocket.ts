import type { Chats } from 'contract'
import type { Id } from 'contract/values'
import { computed, reactive } from 'vue'
import { textIn } from '@/common/formats'
import { errorMessage, isNotFound, toastError } from '@/common/responses'
import { broadcast } from '@/common/handover'
import { onSessionEnd } from '@/common/session'
import { sessionSocket } from '@/common/session-socket'
import { requsetVj } from '@/utils/requset'
import { chatLogAreas, type Conversation, type Participant } from './chatLogAreas'
import type { ChatEntry } from './entries'
import { messageOutbox } from './messageOutbox'

declare module '@/common/handover' {
  interface Events {
    /** A message has arrived late, so its unsent text or file can be removed. */
    textArrived: { draft: string; text: string }
  }
}

type Area = keyof Chats
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- messages of three mini-apps
type AnyMessage = Record<string, any> & { id: Id; title: string; content: string; flag: number | string }
type LogEntry<Message = AnyMessage> = ChatEntry & { message: Message }
interface Session {
  sessionId: string
  /** Only set for medical consultations. */
  serviceRecordId?: string
  /** The extra fee that a doctor has requested. */
  addMoney?: string | number | null
}

const MARKED_UNSUITABLE = '对方标记了不合适'
const INCOMPLETE_RESUME = '请先完善个人简历'
const PATIENT = 1
const CONSULTATION_ENDED = 5

function isNotice({ id, flag }: AnyMessage, { area, myType }: Conversation): boolean {
  if (!id || flag === MARKED_UNSUITABLE || flag === INCOMPLETE_RESUME) return true
  // The end of a consultation is a notice for doctors, and a message for patients.
  return area === 'zvra' && myType !== PATIENT && Number(flag) === CONSULTATION_ENDED
}

/** Shortens a message for lists of conversations. */
const titleOf = (text: string) => (text.length < 50 ? text : text.slice(0, 30) + '...')
/** Returns the characters without what backends may change: spaces around the text, entities, and hosts in URLs. */
function comparable(content: unknown): string[] {
  const html = String(content ?? '').replaceAll('<', '&lt;')
  const text = textIn(html.replace(/&(amp;)+/g, '&')).trim()
  return [...text.replace(/https?:\/\/[\w.:[\]-]*\w/g, '')]
}
/** Whether the backend has stored `sent` as `received`. It may have masked words with "*". */
function isSameText(received: unknown, sent: unknown): boolean {
  const [characters, sentCharacters] = [comparable(received), comparable(sent)]
  const isSame = (character: string, index: number) => ['*', sentCharacters[index]].includes(character)
  return characters.length === sentCharacters.length && characters.every(isSame)
}

/** Whether the frame accepts or refuses the other user's request. New messages have no id yet. */
const isAnswer = ({ id }: Partial<AnyMessage>) => Boolean(id)

/**
 * Ids of the last messages, by conversation. When a page opens again, new messages can be sent before the earlier ones
 * are loaded.
 */
const lastIds = new Map<string, string>()
onSessionEnd(() => lastIds.clear())

function openLog(conversation: Conversation<Area>, onNotice: (notice: AnyMessage) => void = () => {}) {
  const { area, peer, myType, yourType, operation } = conversation
  const { socketUrl, senderField, recipientField, textFlags, hostList, ...requests } = chatLogAreas[area]
  const draftKey = [area, peer, myType, yourType, operation].join('-')
  let isLoadingOlder = false
  let isClosing = false
  let isUpToDate = false

  const socket = sessionSocket({ url: openSession, onFrame: receive, onClose: noteClosed })
  const outbox = messageOutbox<Partial<AnyMessage>>({
    storageKey: 'outgoing' + draftKey,
    isConnected: () => log.connected,
    // Some backends send no frame for an empty conversation.
    isUpToDate: (after) => isUpToDate || !(after || lastId()),
    transmit: (frame) => socket.send(isAnswer(frame) ? frame : { ...frame, [senderField]: log.me!.id }),
    reconnect: socket.reconnect,
    lastId,
    isShown,
    onLateArrival: ({ content }) => broadcast('textArrived', { draft: draftKey, text: content! }),
  })

  const log = reactive({
    area,
    /** Identifies the conversation's unsent text and files. */
    draft: draftKey,
    peer: undefined as Participant | undefined,
    me: undefined as Participant | undefined,
    session: undefined as Session | undefined,
    /** Oldest first. */
    messages: [] as AnyMessage[],
    /** Whether the conversation was connected at least once. */
    loaded: false,
    /** Whether the conversation is ready for new messages. */
    connected: false,
    /** Whether the connection has failed or ended since the last call of `open`. A string is the backend's reason. */
    failed: false as boolean | string,
    hasReply: computed((): boolean => log.messages.some((message) => !isMine(message))),
    entries: computed((): LogEntry[] => log.messages.map(entryOf)),

    open() {
      isClosing = false
      socket.close()
      log.failed = false
      socket.open()
    },
    /** Closes the connection as soon as no message is being sent. */
    close() {
      isClosing = true
      closeIfIdle()
    },
    loadOlder() {
      if (!isLoadingOlder && log.messages[0]?.hasOlder) isLoadingOlder = socket.send({ older: log.messages.length })
    },

    /**
     * Returns whether the message has arrived, or throws the backend's refusal. `isUnique` is for content that users
     * never send twice on purpose, such as an uploaded file.
     */
    async send(
      content: string,
      fields: Partial<AnyMessage> = {},
      options: { isUnique?: boolean } = {},
    ): Promise<boolean> {
      const frame = { title: titleOf(content), content, [recipientField]: peer, flag: textFlags[0], ...fields }
      const outcome = await deliver(frame, options)
      if (outcome) refreshHostList()
      return outcome
    },
    /**
     * Accepts (1) or refuses (2) a request, for example for contact details. Returns whether the answer has arrived, or
     * throws the backend's refusal.
     */
    answerOffer(id: Id, isAgree: 1 | 2): Promise<boolean> {
      return deliver({ isAgree, id }, { isUnique: true })
    },
  })

  /**
   * Loads the participants and returns the URL of their conversation, or `undefined` if trying again would be useless.
   */
  async function openSession(): Promise<string | undefined> {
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
      log.failed = errorMessage(error)
      if (log.loaded) toastError(error)
    }
  }
  function closeIfIdle() {
    if (isClosing && !outbox.isSending()) socket.close()
  }
  async function deliver(...message: Parameters<typeof outbox.deliver>): Promise<boolean> {
    const outcome = await outbox.deliver(...message)
    closeIfIdle()
    if (typeof outcome === 'object') throw outcome
    return outcome
  }
  function noteClosed() {
    log.connected = isLoadingOlder = isUpToDate = false
    outbox.noteClosed()
    log.failed ||= true
  }

  /** Handles a frame. `undefined` means that none has arrived within a few seconds of connecting. */
  function receive(frame: unknown) {
    if (Array.isArray(frame)) showNewest(frame)
    else if (frame === undefined) startWithoutMessages()
    else if (!frame || typeof frame !== 'object') return
    else if ('older' in frame) showOlder(frame.older as AnyMessage[])
    else if (isNotice(frame as AnyMessage, conversation)) handleNotice(frame as AnyMessage)
    else showMessage(frame as AnyMessage)
  }
  function showNewest(newest: AnyMessage[]) {
    // Keeps loaded messages only if there is no gap before the newest ones.
    log.messages = [...log.messages.slice(0, Math.max(0, indexOf(newest[0]?.id))), ...newest]
    log.connected = log.loaded = isUpToDate = true
    removeArrived()
    outbox.resendWaiting()
  }
  /** The conversation may be empty, or its messages are late. */
  function startWithoutMessages() {
    if (log.connected) return
    log.connected = log.loaded = true
    // Sends only new messages, as earlier ones may have arrived already.
    outbox.sendNew()
  }
  function showOlder(older: AnyMessage[]) {
    log.messages = [...older.filter(({ id }) => indexOf(id) < 0), ...log.messages]
    isLoadingOlder = false
  }
  function handleNotice(notice: AnyMessage) {
    const isRefusal = notice.flag !== MARKED_UNSUITABLE && Number(notice.flag) !== CONSULTATION_ENDED
    if (isRefusal) outbox.refuseOldest({ msg: String(notice.flag) })
    onNotice(notice)
  }
  /** Adds a new message or replaces a changed one. Changed messages that aren't loaded are ignored. */
  function showMessage(message: AnyMessage) {
    const index = indexOf(message.id)
    const isOlderThanLoaded = Number(message.time1) < Number(log.messages[0]?.time1)
    if (index >= 0) log.messages[index] = { ...message, hasOlder: log.messages[index].hasOlder }
    else if (!isOlderThanLoaded) log.messages.push(message)
    removeArrived()
  }
  function removeArrived() {
    lastIds.set(draftKey, String(log.messages.at(-1)?.id ?? ''))
    outbox.removeArrived()
  }

  function lastId(): string {
    return lastIds.get(draftKey) ?? ''
  }
  function indexOf(id: unknown): number {
    return log.messages.findIndex((message) => String(message.id) === String(id))
  }
  function isMine(message: AnyMessage): boolean {
    return String(message[senderField]) === log.me?.id
  }
  function kindOf({ flag }: Partial<AnyMessage>): string {
    return textFlags.includes(Number(flag)) ? 'text' : String(flag)
  }
  /** Whether the sent frame appears in the conversation after the message with the id `after`. */
  function isShown(frame: Partial<AnyMessage>, after: string): boolean {
    return log.messages.slice(indexOf(after) + 1).some((message) => {
      if (isAnswer(frame)) return String(message.id) === String(frame.id) && Number(message.isAgree) > 0
      if (!isMine(message) || kindOf(message) !== kindOf(frame)) return false
      // The backend may change the content of a request for contact details or a résumé, so it can't be compared.
      return frame.isAgree !== undefined || isSameText(message.content, frame.content)
    })
  }

  function entryOf(message: AnyMessage): LogEntry {
    const mine = isMine(message)
    return {
      id: message.id,
      mine,
      time: message.time1,
      message,
      face: (mine ? log.me : log.peer)?.face,
      sender: log.peer?.name,
      ...(kindOf(message) === 'text' && { text: message.content ?? '' }),
      ...(mine && 'isRead' in message && { isRead: Number(message.isRead) === 1 }),
    }
  }

  function refreshHostList() {
    const phone = hostList && log[hostList.phoneOf]?.phone
    if (!phone) return
    const data = { phone, objectType: hostList.objectType, myType, yourType }
    void requsetVj({ url: 'api/chat/refreshChatList', method: 'GET', data }).catch(() => undefined)
  }

  return log
}

/** The fields that a message can have besides its content and participants. */
type ExtraFields<Sent> = Sent extends { title: string }
  ? Partial<Omit<Sent, `${'from' | 'to'}${string}` | 'content'>>
  : never
export type ChatLog<In extends Area> = Omit<ReturnType<typeof openLog>, 'area' | 'messages' | 'entries' | 'send'> & {
  area: In
  messages: Chats[In]['message'][]
  entries: LogEntry<Chats[In]['message']>[]
  send(content: string, fields?: ExtraFields<Chats[In]['sent']>, options?: { isUnique?: boolean }): Promise<boolean>
}
/**
 * Returns a conversation whose messages are kept up to date after calling `open`. `onNotice` receives the backend's
 * notices, such as a refusal.
 */
export const chatLogSocket = openLog as <In extends Area>(
  conversation: Conversation<In>,
  onNotice?: (notice: Chats[In]['notice']) => void,
) => ChatLog<In>
