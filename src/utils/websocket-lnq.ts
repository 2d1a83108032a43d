import type { ChatMessage, ImRequest, ImFrame } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { userId } from '@/common/session'
import { sessionSocket } from '@/common/session-socket'
import { storage } from '@/platform/storage'
import { BASE_URL } from './base-url'

interface Listener {
  /** Called for received and sent messages. */
  onMessage?(message: ChatMessage): void
  onTyping?(userId: string): void
  /** Called whenever the socket has connected. Earlier messages have to be loaded then. */
  onReady?(): void
}

const [LOGIN, HEARTBEAT] = [0, 1] as const
const heartbeat = { cmd: HEARTBEAT, data: {} } satisfies ImRequest
const listeners: Listener[] = []

const socket = sessionSocket({
  url: () => storage.get('access_token') && BASE_URL.lnqWs + '/im',
  onOpen() {
    datingSocket.isOpen = true
    // The session may have a newer token than at the last connection.
    socket.send({ cmd: LOGIN, data: { accessToken: storage.get('access_token') } } satisfies ImRequest)
    socket.send(heartbeat)
  },
  onFrame(frame) {
    if (frame && typeof frame === 'object') receive(frame as ImFrame)
  },
  onClose: () => void (datingSocket.isOpen = false),
  maxAttempts: Infinity,
  interval: 10_000,
  heartbeat: { frame: heartbeat, interval: 20_000 },
})

/** Receives dating messages. To send one, the app uses an HTTP request. */
export const datingSocket = reactive({
  isOpen: false,
  /** Increases when there may be new requests from other users, or answers to the user's requests. */
  news: 0,
  listen: (listener: Listener) => void listeners.push(listener),
  open: socket.open,
})

/** A frame is either a message itself, or a command with the message in `data`. */
function receive(frame: ImFrame) {
  const cmd = 'cmd' in frame ? Number(frame.cmd) : undefined
  if (cmd === LOGIN) {
    datingSocket.news++
    return listeners.forEach(({ onReady }) => onReady?.())
  }
  if (cmd === HEARTBEAT) return
  const pushed = ('data' in frame && frame.data) || (frame as ChatMessage)
  if (pushed.type === 'typing') listeners.forEach(({ onTyping }) => onTyping?.(pushed.sendId))
  else if (pushed.type === 'news') datingSocket.news++
  else if (pushed.type !== 'pong' && [pushed.sendId, pushed.recvId].includes(userId('lnq')))
    listeners.forEach(({ onMessage }) => onMessage?.(pushed))
}
