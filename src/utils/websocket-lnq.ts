import type { ChatMessage, ImAsk, ImFrame } from 'contract/lnq/chat'
import { reactive } from 'vue'
import { hasChannel, openChannel } from '@/common/channel'
import { onSessionEnd, userId } from '@/common/session'
import { parse } from '@/platform/network'
import { storage } from '@/platform/storage'
import { BASE_URL } from './base-url'

interface Listener {
  /** Somebody has written, or one's own words have arrived. */
  onMessage?(message: ChatMessage): void
  onTyping?(userId: string): void
  /** Each time that the line stands: what came before it has to be asked for. */
  onReady?(): void
}

const [LOGIN, BEAT] = [0, 1] as const
const WAIT = 10_000
const BEATS = 20_000
const textOf = (frame: ImAsk) => JSON.stringify(frame)
const beat = textOf({ cmd: BEAT, data: {} })

const listeners: Listener[] = []

/**
 * The one line on which the app hears of dating messages; they are sent by requests. The first page that needs it opens
 * it. It outlives all pages, comes back by itself and ends with the session.
 */
export const datingLine = reactive({
  isOpen: false,
  /** Grows each time that somebody has, or may have, asked the user for something or answered. */
  news: 0,
  /** For as long as the app runs. */
  listen: (listener: Listener) => void listeners.push(listener),
  open() {
    if (!hasChannel(listeners)) connect()
  },
})

const lost = () => void (datingLine.isOpen = false)
onSessionEnd(lost)

function connect() {
  if (!storage.get('access_token')) return
  const { send } = openChannel(listeners, {
    url: BASE_URL.lnqWs + '/im',
    onOpen() {
      datingLine.isOpen = true
      // The session may have a newer token by now.
      send(textOf({ cmd: LOGIN, data: { accessToken: storage.get('access_token') } }))
      send(beat)
    },
    onFrame(text) {
      const frame = parse(text)
      if (frame && typeof frame === 'object') receive(frame as ImFrame)
    },
    onLost: lost,
    retry: { tries: Infinity, wait: WAIT },
    beat: { text: beat, every: BEATS },
  })
}

/** What is pushed comes bare, or as the data of a command. */
function receive(frame: ImFrame) {
  const cmd = 'cmd' in frame ? Number(frame.cmd) : undefined
  if (cmd === LOGIN) {
    datingLine.news++
    return listeners.forEach(({ onReady }) => onReady?.())
  }
  if (cmd === BEAT) return
  const pushed = ('data' in frame && frame.data) || (frame as ChatMessage)
  if (pushed.type === 'typing') listeners.forEach(({ onTyping }) => onTyping?.(pushed.sendId))
  else if (pushed.type === 'news') datingLine.news++
  // Others' conversations are none of this phone's business.
  else if (pushed.type !== 'pong' && [pushed.sendId, pushed.recvId].includes(userId('lnq')))
    listeners.forEach(({ onMessage }) => onMessage?.(pushed))
}
