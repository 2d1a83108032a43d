import type { ChatMessage } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { markReported, toastError } from '@/common/answers'
import { asNumber } from '@/common/formats'
import { drafts, userStorage } from '@/common/user-storage'
import { onSessionEnd, thisSession, userId } from '@/common/session'
import { uploadFile } from '@/common/upload'
import { getChatHistory, loadOfflineMessage, markMessageRead, sendMessage } from '@/utils/api-lnq'
import { datingSocket } from '@/utils/websocket-lnq'
import { talks } from './talks'
import { timeOf } from './times'

type Kind = '0' | 'image' | 'voice'
/** A message, as stored on the phone. */
export interface Said {
  /** The backend's id, or a temporary one until the message is sent. */
  id: string
  tmpId?: string
  type: Kind
  /** Text with codes for stickers, or a URL. */
  content: string
  /** Length of a recording in seconds. */
  duration: number
  isSelf: boolean
  time: number
  status: 'uploading' | 'sending' | 'sent' | 'failed'
}
/** The numbers of message types in requests. */
const types = { '0': 0, image: 1, voice: 3 } as const
const kindOf = (type: unknown): Kind => (({ 1: 'image', 3: 'voice' }) as const)[Number(type)] ?? '0'

/** The number of messages that are loaded first. */
const PAGE = 20
/** The number of messages that are stored for each conversation. */
const KEPT = 100
/** In ms. The typing indicator disappears after this time. */
const TYPES = 3000
declare module '@/platform/storage' {
  interface Stored {
    [messages: `chat_messages_${string}`]: Said[]
    /** The id of the conversation's latest message. */
    [last: `chat_last_msg_id_${string}`]: number
  }
}
const keyOf = (peerId: string) => `chat_messages_${peerId}` as const
const lastKeyOf = (peerId: string) => `chat_last_msg_id_${peerId}` as const
/** The key of unsent messages, which are kept even if the session ends. */
const unsentKeyOf = (peerId: string) => `weifasong_lnq_${peerId}`

function newTmpId(): string {
  const letters = Array.from(crypto.getRandomValues(new Uint8Array(9)), (byte) => (byte % 36).toString(36))
  return `msg_${Date.now()}_${letters.join('')}`
}

/** Uploads a private file, which only the two users can open. */
async function stored(file: File, type: Kind): Promise<string> {
  const isImage = type === 'image'
  const url = await uploadFile('lnq', file, { takes: isImage ? 'picture' : 'sound', paper: true })
  // `false` means that the upload has already shown the reason.
  if (!url) throw url === false ? markReported({}) : { message: isImage ? '图片上传失败' : '语音上传失败' }
  return url
}

/** A conversation, which is kept up to date by the socket. */
function conversation(peerId: string) {
  const isCurrent = thisSession()
  const isMine = ({ sendId }: ChatMessage) => sendId === userId('lnq')
  let typing: ReturnType<typeof setTimeout> | undefined
  /** Files that are being uploaded, by `tmpId`. */
  const files = new Map<string, File>()

  function keep() {
    if (!isCurrent()) return
    userStorage.set(keyOf(peerId), log.messages.filter(({ status }) => status === 'sent').slice(-KEPT))
    // Files are only in memory, so their messages can't be stored.
    const unsent = log.messages.filter(({ status, tmpId = '' }) => status !== 'sent' && !files.has(tmpId))
    if (unsent.length) drafts.set(unsentKeyOf(peerId), unsent)
    else drafts.remove(unsentKeyOf(peerId))
  }
  const kept = (): Said[] => [
    ...(userStorage.get(keyOf(peerId)) || []),
    ...(drafts.get<Said[]>(unsentKeyOf(peerId)) || []).map((message) => ({ ...message, status: 'failed' as const })),
  ]
  /** Also compares the senders, so that users can't replace each other's messages by sending the same `tmpId`. */
  const isSame = (known: Said, message: ChatMessage) =>
    known.id === String(message.id) ||
    (Boolean(message.tmpId) && known.tmpId === message.tmpId && known.isSelf === isMine(message))
  /** Adds messages from the backend, or updates those that are already shown. */
  function merge(found: ChatMessage[]) {
    for (const message of found) {
      const { id, tmpId, content, type, duration, sendTime } = message
      const time = timeOf(sendTime) || Date.now()
      const known = log.messages.find((known) => isSame(known, message))
      if (known) {
        files.delete(known.tmpId ?? '')
        Object.assign(known, { id: String(id), content, time, status: 'sent' })
      } else if (content?.trim()) {
        log.messages.push({
          id: String(id),
          tmpId: tmpId ?? undefined,
          type: kindOf(type),
          content,
          duration: Number(duration) || 0,
          isSelf: isMine(message),
          time,
          status: 'sent',
        })
      }
    }
    log.messages.sort((a, b) => a.time - b.time)
    const last = Math.max(Number(userStorage.get(lastKeyOf(peerId))) || 0, ...found.map(({ id }) => Number(id) || 0))
    if (last && isCurrent()) userStorage.set(lastKeyOf(peerId), last)
    keep()
  }
  const isHere = ({ sendId, recvId }: ChatMessage) => [sendId, recvId].includes(peerId)

  async function deliver(message: Said) {
    const { tmpId = '' } = message
    try {
      const file = files.get(tmpId)
      if (file) message.content = await stored(file, message.type)
      files.delete(tmpId)
      // Nothing is sent after another user has logged in.
      if (!isCurrent()) return
      message.status = 'sending'
      const { type, content, duration } = message
      const { data } = await sendMessage({
        tmpId,
        recvId: asNumber(peerId),
        content,
        type: types[type],
        ...(type === 'voice' && { duration }),
      })
      message.id = String((typeof data === 'object' ? data?.msgId || data?.id : data) || tmpId)
      message.status = 'sent'
    } catch (error) {
      // It may have arrived by the socket in the meantime.
      if (message.status !== 'sent') {
        message.status = 'failed'
        toastError(error)
      }
    }
    keep()
  }
  function add(type: Kind, content: string, { file, duration = 0 }: { file?: File; duration?: number } = {}) {
    const tmpId = newTmpId()
    if (file) files.set(tmpId, file)
    const status = file ? 'uploading' : 'sending'
    // Later than the last message, even if the phone's clock is slow.
    const time = Math.max(Date.now(), (log.messages.at(-1)?.time ?? 0) + 1)
    log.messages.push({ id: tmpId, tmpId, type, content, duration, isSelf: true, time, status })
    keep()
    talks.note({ peerId, content, type, time, isSelf: true })
    void deliver(log.messages.at(-1)!)
  }

  const log = reactive({
    /** Ordered by time. */
    messages: kept(),
    loaded: false,
    failed: false,
    isTyping: false,

    /** Loads the latest messages. Further calls only load the messages that were missed since. */
    async load() {
      log.failed = false
      try {
        if (log.loaded) {
          const { data } = await loadOfflineMessage(Number(userStorage.get(lastKeyOf(peerId))) || 0)
          const missed = (data ?? []).filter(isHere)
          missed.forEach(note)
          return merge(missed)
        }
        const { data } = await getChatHistory({ friendId: peerId, page: 1, size: PAGE })
        const newest = data ?? []
        // If messages between the old and the new ones are missing, the old ones are removed, except unsent ones.
        const joins = newest.length < PAGE || log.messages.some((known) => newest.some((found) => isSame(known, found)))
        if (!joins) log.messages = log.messages.filter(({ status }) => status !== 'sent')
        merge(newest)
        log.loaded = true
      } catch {
        log.failed = !log.messages.length
      }
    },
    markRead() {
      talks.read(peerId)
      void markMessageRead(peerId).catch(() => undefined)
    },
    say: (text: string) => add('0', text),
    sendImage: (file: File) => add('image', URL.createObjectURL(file), { file }),
    sendVoice: (file: File, seconds: number) =>
      add('voice', URL.createObjectURL(file), { file, duration: Math.round(seconds) }),
    /** Uses the same `tmpId`, so that the backend stores it only once. */
    resend(message: Said) {
      if (message.status !== 'failed') return
      message.status = files.has(message.tmpId ?? '') ? 'uploading' : 'sending'
      void deliver(message)
    },
    receive(message: ChatMessage) {
      merge([message])
      if (isMine(message)) return
      log.isTyping = false
      if (talks.reading === peerId) log.markRead()
    },
    types() {
      log.isTyping = true
      clearTimeout(typing)
      typing = setTimeout(() => (log.isTyping = false), TYPES)
    },
  })
  const note = (message: ChatMessage) =>
    talks.note({ ...message, peerId, time: timeOf(message.sendTime) || Date.now(), isSelf: isMine(message) })
  return log
}
export type Log = ReturnType<typeof conversation>

const logs = new Map<string, Log>()
onSessionEnd(() => logs.clear())
export function logOf(peerId: string): Log {
  const known = logs.get(peerId) ?? conversation(peerId)
  logs.set(peerId, known)
  return known
}
datingSocket.listen({
  onMessage(message) {
    logs.get(message.sendId)?.receive(message)
    logs.get(message.recvId)?.receive(message)
  },
  onTyping: (userId) => logs.get(userId)?.types(),
  onReady: () => void logs.get(talks.reading)?.load(),
})
