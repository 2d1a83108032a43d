import { lineBack } from '@/platform/line'
import { connectSocket, type Socket } from '@/platform/sockets'
import { onSessionEnd } from './session'

interface ChannelOptions {
  url: string
  onOpen?(): void
  onFrame(text: string): void
  /** The line was lost; it may open again. */
  onLost?(): void
  /** `wait`: so many ms lie between two tries; one that stood for longer is replaced at once. */
  retry?: { tries: number; wait: number }
  /** A text that the backend answers, sent again and again. */
  beat?: { text: string; every: number }
}

/**
 * No phone tells of a line that has died silently, as in a pocket. When nothing was heard for so long, another one takes
 * its place: whoever listens asks for what came before it.
 */
const QUIET = 60_000
/** The same where beats are answered. */
const MISSED_BEATS = 2.5
const LOOK = 5000

const channels = new Map<object, () => void>()
onSessionEnd(() => channels.forEach((close) => close()))

/** False once its tries are used up, too. */
export const hasChannel = (owner: object) => channels.has(owner)

/** The one socket of an owner, kept alive: opening again replaces the old one, the end of the session closes it. */
export function openChannel(owner: object, { url, onOpen, onFrame, onLost, retry, beat }: ChannelOptions) {
  channels.get(owner)?.()
  let socket: Socket | undefined
  let waiting: ReturnType<typeof setTimeout> | undefined
  let beating: ReturnType<typeof setInterval> | undefined
  let left = retry?.tries ?? 0
  let triedAt = 0
  let heardAt = 0
  const patience = beat ? MISSED_BEATS * beat.every : QUIET
  const looking = setInterval(() => socket && Date.now() - heardAt > patience && replace(), LOOK)

  function connect() {
    // Without a network no try is worth its power; with it the line comes back.
    if (!navigator.onLine) return
    triedAt = heardAt = Date.now()
    socket = connectSocket(url, {
      open() {
        left = retry?.tries ?? 0
        if (beat) beating = setInterval(() => socket?.send(beat.text), beat.every)
        onOpen?.()
      },
      message(text) {
        heardAt = Date.now()
        onFrame(text)
      },
      close() {
        drop()
        if (left-- > 0) connectAgain(triedAt + retry!.wait)
        else close()
      },
    })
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
  function drop() {
    clearInterval(beating)
    socket?.close()
    socket = undefined
    onLost?.()
  }
  function replace() {
    rest()
    if (socket) drop()
    connect()
  }
  function close() {
    rest()
    clearInterval(beating)
    clearInterval(looking)
    window.removeEventListener('online', replace)
    socket?.close()
    if (channels.get(owner) === close) channels.delete(owner)
  }
  window.addEventListener('online', replace)
  connect()
  channels.set(owner, close)
  return { send: (text: string) => socket?.send(text) ?? false, close }
}
