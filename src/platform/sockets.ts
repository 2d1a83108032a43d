import { lineBack } from './line'

export interface SocketOptions {
  url: string
  onOpen?(): void
  onFrame(text: string): void
  /** The line was lost; it may open again. */
  onLost?(): void
  /** It won't. */
  onEnd?(): void
  /** `wait`: so many ms lie between two tries; one that stood for longer is replaced at once. */
  retry?: { tries: number; wait: number }
  /** A text that the backend answers, sent again and again. */
  beat?: { text: string; every: number }
}

export interface Socket {
  /** False when the socket is not open: nothing was sent. */
  send(text: string): boolean
  /** For whoever misses an answer: another line takes its place. */
  renew(): void
  close(): void
}

/**
 * No phone tells of a line that has died silently, as in a pocket. When nothing was heard for so long, another one takes
 * its place: whoever listens asks for what came before it. To connect may take as long.
 */
const QUIET = 60_000
/** The same where beats are answered. */
const MISSED_BEATS = 1.5
/** The same for an app that comes to the front again. */
const AWAY = 20_000
const LOOK = 5000

/**
 * A socket that comes back by itself. Whose it is the backend sees by the session's cookie: a browser sets no headers
 * here, and addresses end up in logs.
 */
export function openSocket({ url, onOpen, onFrame, onLost, onEnd, retry, beat }: SocketOptions): Socket {
  let socket: WebSocket | undefined
  let waiting: ReturnType<typeof setTimeout> | undefined
  let beating: ReturnType<typeof setInterval> | undefined
  let left = retry?.tries ?? 0
  let triedAt = 0
  let heardAt = 0
  const replaceQuiet = (patience: number) => socket && Date.now() - heardAt > patience && renew()
  const looking = setInterval(() => replaceQuiet(beat ? MISSED_BEATS * beat.every : QUIET), LOOK)
  const comeBack = () => document.visibilityState === 'visible' && replaceQuiet(AWAY)

  function send(text: string) {
    if (socket?.readyState !== WebSocket.OPEN) return false
    socket.send(text)
    return true
  }
  function connect() {
    // Without a network no try is worth its power; with it the line comes back.
    if (!navigator.onLine) return
    triedAt = heardAt = Date.now()
    const own = (socket = new WebSocket(url))
    own.onopen = () => {
      if (own !== socket) return
      left = retry?.tries ?? 0
      if (beat) beating = setInterval(() => send(beat.text), beat.every)
      onOpen?.()
    }
    own.onmessage = ({ data }) => {
      if (own !== socket) return
      heardAt = Date.now()
      onFrame(String(data))
    }
    own.onclose = () => {
      if (own !== socket) return
      drop()
      if (left-- > 0) connectAgain(triedAt + retry!.wait)
      else close()
    }
  }
  function connectAgain(at: number) {
    const mine = setTimeout(
      () => void lineBack().then(() => waiting === mine && connect()),
      Math.max(0, at - Date.now()),
    )
    waiting = mine
  }
  function rest() {
    clearTimeout(waiting)
    waiting = undefined
  }
  /** From here on the old one tells nothing. */
  function letGo() {
    clearInterval(beating)
    const old = socket
    socket = undefined
    old?.close()
  }
  function drop() {
    letGo()
    onLost?.()
  }
  function renew() {
    rest()
    if (socket) drop()
    connect()
  }
  function close() {
    rest()
    clearInterval(looking)
    window.removeEventListener('online', renew)
    document.removeEventListener('visibilitychange', comeBack)
    letGo()
    onEnd?.()
  }
  window.addEventListener('online', renew)
  document.addEventListener('visibilitychange', comeBack)
  connect()
  return { send, renew, close }
}
