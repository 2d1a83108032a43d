import { untilOnline } from './connection'
import { parseJson } from './json'

export interface SocketOptions {
  /** Returns the URL, or `undefined` to stay closed. Called again after a failed attempt. */
  url(): string | undefined | Promise<string | undefined>
  onOpen?(): void
  /**
   * Receives each frame. Called with `undefined` if none arrives within 3 s after connecting, as some backends don't
   * send an empty list.
   */
  onFrame(frame: unknown): void
  /** Called after a connection or an attempt to connect has ended, even by `close`. */
  onClose?(): void
  maxAttempts?: number
  /** Usual time between the starts of two attempts, in ms. */
  interval?: number
  /** A frame that is sent every `interval` ms, and to which the backend replies. */
  heartbeat?: { frame: object; interval: number }
  /** Whether a slow response is expected. Until it arrives, the socket doesn't reconnect because of silence. */
  isWaiting?(): boolean
}

const FIRST_FRAME_TIMEOUT_MS = 3000
/**
 * For sockets without a heartbeat: reconnects if no frame arrives for this time, in ms. Phones may not report dead
 * connections.
 */
const MAX_SILENCE_MS = 60_000
/** When the user returns to the app, any socket reconnects if no frame has arrived for this time, in ms. */
const MAX_SILENCE_ON_RETURN_MS = 20_000
const CHECK_INTERVAL_MS = 5000

/**
 * Creates a WebSocket that reconnects automatically. Backends identify the user by the session cookie, as browsers can't
 * set headers here.
 */
export function createSocket(options: SocketOptions) {
  const { maxAttempts = 5, interval = 3000, heartbeat, onFrame, onClose } = options
  let isClosed = true
  /** Set while the socket is connected, connecting or waiting to reconnect. Each attempt has its own object. */
  let currentAttempt: object | undefined
  let connection: WebSocket | undefined
  /** The URL of the last successful connection, which is used again. */
  let lastUrl: string | undefined
  let [failures, startedAt, lastFrameAt] = [0, 0, 0]
  let [retryTimer, firstFrameTimer, heartbeatTimer, silenceTimer]: ReturnType<typeof setTimeout>[] = []

  async function connect() {
    const thisAttempt = (currentAttempt = {})
    startedAt = lastFrameAt = Date.now()
    const newUrl = await Promise.resolve(lastUrl ?? options.url()).catch(() => false as const)
    if (thisAttempt !== currentAttempt) return
    if (newUrl === false) return reconnectLater()
    if (!newUrl) return socket.close()
    lastUrl = undefined
    connection = new WebSocket(newUrl)
    connection.onopen = () => {
      lastUrl = newUrl
      failures = 0
      firstFrameTimer = setTimeout(() => onFrame(undefined), FIRST_FRAME_TIMEOUT_MS)
      if (heartbeat) heartbeatTimer = setInterval(() => socket.send(heartbeat.frame), heartbeat.interval)
      options.onOpen?.()
    }
    connection.onmessage = ({ data }) => {
      lastFrameAt = Date.now()
      clearTimeout(firstFrameTimer)
      onFrame(parseJson(String(data)))
    }
    connection.onclose = reconnectLater
  }
  function disconnect() {
    for (const timer of [retryTimer, firstFrameTimer, heartbeatTimer]) clearTimeout(timer)
    if (connection) connection.onopen = connection.onmessage = connection.onclose = null
    connection?.close()
    currentAttempt = connection = undefined
    onClose?.()
  }
  function reconnectLater() {
    disconnect()
    if (failures++ >= maxAttempts) return
    const thisAttempt = (currentAttempt = {})
    const wait = Math.max(0, startedAt + interval - Date.now())
    retryTimer = setTimeout(
      () => void untilOnline().then(() => void (thisAttempt === currentAttempt && connect())),
      wait,
    )
  }
  const reconnectIfSilent = (maxSilence: number) =>
    connection && !options.isWaiting?.() && Date.now() - lastFrameAt > maxSilence && socket.reconnect()
  function onVisibilityChange() {
    if (document.visibilityState !== 'visible') return
    if (currentAttempt) reconnectIfSilent(MAX_SILENCE_ON_RETURN_MS)
    else socket.open()
  }

  const socket = {
    open() {
      if (currentAttempt) return
      if (isClosed) {
        window.addEventListener('online', socket.reconnect)
        document.addEventListener('visibilitychange', onVisibilityChange)
        silenceTimer = setInterval(
          () => reconnectIfSilent(heartbeat ? 1.5 * heartbeat.interval : MAX_SILENCE_MS),
          CHECK_INTERVAL_MS,
        )
      }
      isClosed = false
      failures = 0
      void connect()
    },
    reconnect() {
      if (isClosed) return
      disconnect()
      socket.open()
    },
    send(frame: object): boolean {
      if (connection?.readyState !== WebSocket.OPEN) return false
      connection.send(JSON.stringify(frame))
      return true
    },
    close() {
      if (isClosed) return
      isClosed = true
      lastUrl = undefined
      window.removeEventListener('online', socket.reconnect)
      document.removeEventListener('visibilitychange', onVisibilityChange)
      clearInterval(silenceTimer)
      disconnect()
    },
  }
  return socket
}
