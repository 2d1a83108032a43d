import type { ChatMessage } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { markReported, toastError } from '@/common/responses'
import { asNumber } from '@/common/formats'
import { drafts, userStorage } from '@/common/user-storage'
import { onSessionEnd, thisSession, userId } from '@/common/session'
import { uploadFile } from '@/common/upload'
import { removeFile, savedFile, saveUnsentFile, worksAfterRestart } from '@/platform/files'
import { getChatHistory, loadOfflineMessage, markMessageRead, sendMessage } from '@/utils/api-lnq'
import { datingSocket } from '@/utils/websocket-lnq'
import { chatList } from './chat-list'
import { storedRows } from './stored-rows'
import { toMs } from './times'

const messageTypes = ['0', 'image', 'voice'] as const
type MessageType = (typeof messageTypes)[number]
/** A message as it is stored on the phone. */
export interface StoredMessage {
  /** The backend's id, or a temporary one until the message is sent. */
  id: string
  tmpId?: string
  type: MessageType
  /** Text with codes for stickers, or a URL. */
  content: string
  /** Length of a recording, in seconds; 0 for other messages. */
  duration: number
  isSelf: boolean
  /** In ms. */
  time: number
  status: 'uploading' | 'sending' | 'sent' | 'failed'
}
/** The backend's codes for the types of messages. */
const typeCodes = { '0': 0, image: 1, voice: 3 } as const
const messageTypeOf = (type: unknown): MessageType => (({ 1: 'image', 3: 'voice' }) as const)[Number(type)] ?? '0'

const PAGE_SIZE = 20
const MAX_PAGE_SIZE = 100
/** Maximum number of messages that are stored for each conversation, not counting unsent ones. */
const MAX_STORED = 100
/** How long the typing indicator is shown after the other user has typed. */
const TYPING_MS = 3000
declare module '@/platform/storage' {
  interface Stored {
    /** Other versions have stored JSON text, which also contains dividers, notes and cards. */
    [messages: `chat_messages_${string}`]: string | StoredMessage[]
    /** The id of the latest message. */
    [last: `chat_last_msg_id_${string}`]: number
  }
}
const keyOf = (peerId: string) => `chat_messages_${peerId}` as const
const lastKeyOf = (peerId: string) => `chat_last_msg_id_${peerId}` as const
/** Unsent messages are kept when the session expires. */
const unsentKeyOf = (peerId: string) => `weifasong_lnq_${peerId}`

function newTmpId(): string {
  const suffix = Array.from(crypto.getRandomValues(new Uint8Array(9)), (byte) => (byte % 36).toString(36))
  return `msg_${Date.now()}_${suffix.join('')}`
}

/** Whether the file of a picture or recording isn't uploaded yet. */
const isOnPhone = ({ type, content }: StoredMessage) => type !== '0' && /^(blob:|\/saved\/)/.test(content)
/** Uploads a picture or recording that only the two participants of the conversation can open. */
async function uploadMedia(localUrl: string, type: MessageType): Promise<string> {
  const isImage = type === 'image'
  const file = await savedFile(localUrl)
  if (!file) throw { message: '文件已不在手机上' }
  const url = await uploadFile('lnq', file, { takes: isImage ? 'picture' : 'sound', paper: true })
  // `false` means that the user has already seen the error.
  if (!url) throw url === false ? markReported({}) : { message: isImage ? '图片上传失败' : '语音上传失败' }
  return url
}

/** Returns how many messages to load when a conversation opens, so that all unread ones are included. */
function firstPageSize(peerId: string): number {
  // Until the list is loaded, the number of unread messages is unknown.
  if (!chatList.loaded) return MAX_PAGE_SIZE
  const unread = chatList.rows.find(({ id }) => id === peerId)?.unreadCount ?? 0
  return Math.min(unread + PAGE_SIZE, MAX_PAGE_SIZE)
}

function createChat(peerId: string) {
  const isCurrent = thisSession()
  const isMine = ({ sendId }: ChatMessage) => sendId === userId('lnq')
  let typingTimer: ReturnType<typeof setTimeout> | undefined

  function storeMessages() {
    if (!isCurrent()) return
    userStorage.set(keyOf(peerId), chat.messages.filter(({ status }) => status === 'sent').slice(-MAX_STORED))
    const unsent = chat.messages.filter(({ status, content }) => status !== 'sent' && worksAfterRestart(content))
    if (unsent.length) drafts.set(unsentKeyOf(peerId), unsent)
    else drafts.remove(unsentKeyOf(peerId))
  }
  const loadStored = (): StoredMessage[] => [
    ...storedRows(userStorage.get(keyOf(peerId)))
      .filter(({ id, type, content }) => id && messageTypes.includes(type) && content)
      .map((message): StoredMessage => {
        const isSent = ['sent', 'received'].includes(message.status)
        return { ...message, id: String(message.id), status: isSent ? 'sent' : 'failed' }
      }),
    ...(drafts.get<StoredMessage[]>(unsentKeyOf(peerId)) || []).map((message) => ({
      ...message,
      status: 'failed' as const,
    })),
  ]
  const lastStoredId = () => Number(userStorage.get(lastKeyOf(peerId))) || 0
  /** Compares the sender, too, as another user could send the same `tmpId`. */
  const isSame = (stored: StoredMessage, message: ChatMessage) =>
    stored.id === String(message.id) ||
    (Boolean(message.tmpId) && stored.tmpId === message.tmpId && stored.isSelf === isMine(message))
  function merge(received: ChatMessage[]) {
    for (const message of received) {
      const { id, tmpId, content, type, duration, sendTime } = message
      const time = toMs(sendTime) || Date.now()
      const known = chat.messages.find((known) => isSame(known, message))
      if (known) {
        Object.assign(known, { id: String(id), type: messageTypeOf(type), content, time, status: 'sent' })
      } else if (content?.trim()) {
        chat.messages.push({
          id: String(id),
          tmpId: tmpId ?? undefined,
          type: messageTypeOf(type),
          content,
          duration: Number(duration) || 0,
          isSelf: isMine(message),
          time,
          status: 'sent',
        })
      }
    }
    chat.messages.sort((a, b) => a.time - b.time)
    const lastId = Math.max(lastStoredId(), ...received.map(({ id }) => Number(id) || 0))
    if (lastId && isCurrent()) userStorage.set(lastKeyOf(peerId), lastId)
    storeMessages()
  }
  const isInChat = ({ sendId, recvId }: ChatMessage) => [sendId, recvId].includes(peerId)

  async function deliver(message: StoredMessage) {
    const { tmpId = '' } = message
    try {
      if (isOnPhone(message)) {
        const localUrl = message.content
        const url = await uploadMedia(localUrl, message.type)
        // If the session has ended, keep the file: the user may log in again and resend it.
        if (!isCurrent()) return
        message.content = url
        storeMessages()
        void removeFile(localUrl)
      }
      message.status = 'sending'
      const { type, content, duration } = message
      const { data } = await sendMessage({
        tmpId,
        recvId: asNumber(peerId),
        content,
        type: typeCodes[type],
        ...(type === 'voice' && { duration }),
      })
      message.id = String((typeof data === 'object' ? data?.msgId || data?.id : data) || tmpId)
      message.status = 'sent'
    } catch (error) {
      // The socket may have confirmed the message in the meantime.
      if (message.status !== 'sent') {
        message.status = 'failed'
        toastError(error)
      }
    }
    storeMessages()
  }
  function add(type: MessageType, content: string, duration = 0) {
    const tmpId = newTmpId()
    const status = type === '0' ? 'sending' : 'uploading'
    // Keeps the messages in order if the phone's clock is slow.
    const time = Math.max(Date.now(), (chat.messages.at(-1)?.time ?? 0) + 1)
    chat.messages.push({ id: tmpId, tmpId, type, content, duration, isSelf: true, time, status })
    storeMessages()
    chatList.addMessage({ peerId, content, type, time, isSelf: true })
    void deliver(chat.messages.at(-1)!)
  }

  const chat = reactive({
    /** Oldest first. */
    messages: loadStored(),
    loaded: false,
    failed: false,
    isTyping: false,

    async load() {
      chat.failed = false
      try {
        const lastId = lastStoredId()
        if (chat.loaded && lastId) {
          const { data } = await loadOfflineMessage(lastId)
          const missed = (data ?? []).filter(isInChat)
          missed.forEach(updateChatList)
          return merge(missed)
        }
        const size = firstPageSize(peerId)
        const { data } = await getChatHistory({ friendId: peerId, page: 1, size })
        const newest = data ?? []
        const overlaps = chat.messages.some((known) => newest.some((message) => isSame(known, message)))
        // There may be a gap between the stored messages and the new ones: remove the stored ones.
        if (newest.length >= PAGE_SIZE && !overlaps)
          chat.messages = chat.messages.filter(({ status }) => status !== 'sent')
        merge(newest)
        chat.loaded = true
      } catch {
        chat.failed = !chat.messages.length
      }
    },
    markRead() {
      chatList.markRead(peerId)
      void markMessageRead(peerId).catch(() => undefined)
    },
    sendText: (text: string) => add('0', text),
    sendImage: async (file: File) => add('image', await saveUnsentFile(file)),
    sendVoice: async (file: File, seconds: number) => add('voice', await saveUnsentFile(file), Math.round(seconds)),
    /** Keeps the `tmpId`, so that the backend doesn't store the message twice. */
    resend(message: StoredMessage) {
      if (message.status !== 'failed') return
      message.status = isOnPhone(message) ? 'uploading' : 'sending'
      void deliver(message)
    },
    receive(message: ChatMessage) {
      merge([message])
      if (isMine(message)) return
      chat.isTyping = false
      if (chatList.openPeerId === peerId) chat.markRead()
    },
    showTyping() {
      chat.isTyping = true
      clearTimeout(typingTimer)
      typingTimer = setTimeout(() => (chat.isTyping = false), TYPING_MS)
    },
  })
  const updateChatList = (message: ChatMessage) =>
    chatList.addMessage({ ...message, peerId, time: toMs(message.sendTime) || Date.now(), isSelf: isMine(message) })
  return chat
}
export type Chat = ReturnType<typeof createChat>

const chats = new Map<string, Chat>()
onSessionEnd(() => chats.clear())
export function chatWith(peerId: string): Chat {
  const chat = chats.get(peerId) ?? createChat(peerId)
  chats.set(peerId, chat)
  return chat
}
datingSocket.listen({
  onMessage(message) {
    chats.get(message.sendId)?.receive(message)
    chats.get(message.recvId)?.receive(message)
  },
  onTyping: (userId) => chats.get(userId)?.showTyping(),
  onReady: () => void chats.get(chatList.openPeerId)?.load(),
})
