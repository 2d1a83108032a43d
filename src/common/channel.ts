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
  /** A text sent again and again, so that the line stays open. */
  beat?: { text: string; every: number }
}

const channels = new Map<object, () => void>()
onSessionEnd(() => channels.forEach((close) => close()))

/** False once its tries are used up, too. */
export const hasChannel = (owner: object) => channels.has(owner)

/** The one socket of an owner: opening again replaces the old one, the end of the session closes it. */
export function openChannel(owner: object, { url, onOpen, onFrame, onLost, retry, beat }: ChannelOptions) {
  channels.get(owner)?.()
  let socket: Socket
  let waiting: ReturnType<typeof setTimeout> | undefined
  let beating: ReturnType<typeof setInterval> | undefined
  let left = retry?.tries ?? 0
  let triedAt = 0

  function connect() {
    triedAt = Date.now()
    socket = connectSocket(url, {
      open() {
        left = retry?.tries ?? 0
        if (beat) beating = setInterval(() => socket.send(beat.text), beat.every)
        onOpen?.()
      },
      message: onFrame,
      close() {
        clearInterval(beating)
        onLost?.()
        if (left-- > 0) waiting = setTimeout(connect, Math.max(0, triedAt + retry!.wait - Date.now()))
        else close()
      },
    })
  }
  function close() {
    clearTimeout(waiting)
    clearInterval(beating)
    socket.close()
    if (channels.get(owner) === close) channels.delete(owner)
  }
  connect()
  channels.set(owner, close)
  return { send: (text: string) => socket.send(text), close }
}
