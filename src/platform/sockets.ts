import { untilOnline } from './connection'
import { parse } from './network'

export interface SocketOptions {
  /** Returns the URL, or `undefined` to stay closed. Called again after a failed attempt. */
  url(): string | undefined | Promise<string | undefined>
  onOpen?(): void
  /**
   * Receives each frame, and `undefined` if none arrives within 3 s after connecting, as some backends don't send an
   * empty list.
   */
  onFrame(frame: unknown): void
  /** Called when a connection has ended, even by `close`, or an attempt has failed. */
  onLost?(): void
  /** Maximum number of attempts to reconnect in a row. */
  attempts?: number
  /** Minimum time between the starts of two attempts, in ms. */
  interval?: number
  /** A frame that is sent every `interval` ms, and to which the backend replies. */
  heartbeat?: { frame: object; interval: number }
}

/** How long a backend may take to send the first frame, in ms. */
const FIRST_FRAME = 3000
/**
 * Without a heartbeat, a connection is replaced after this time without a frame, in ms. Phones don't report dead
 * connections.
 */
const SILENCE = 60_000
/** The same limit when the user returns to the app, in ms. */
const SILENCE_AWAY = 20_000
const CHECK = 5000

/**
 * A WebSocket that reconnects automatically after a pause, and when the user or the network returns. Backends identify
 * the user by the session cookie, as browsers can't set headers here and URLs are logged.
 */
export function createSocket(options: SocketOptions) {
  const { attempts = 5, interval = 3000, heartbeat, onFrame, onLost } = options
  let isClosed = true
  /**
   * Identifies the current attempt, so that an earlier one notices that it is outdated. `undefined` if there is none.
   */
  let attempt: object | undefined
  let connection: WebSocket | undefined
  /** The URL of the last connection, which is used again if it had opened. */
  let url: string | undefined
  let [failures, startedAt, heardAt] = [0, 0, 0]
  let [retry, firstFrame, beats, checks]: ReturnType<typeof setTimeout>[] = []

  async function connect() {
    const own = (attempt = {})
    startedAt = heardAt = Date.now()
    const found = await Promise.resolve(url ?? options.url()).catch(() => false as const)
    if (own !== attempt) return
    if (found === false) return lose()
    if (!found) return socket.close()
    url = undefined
    connection = new WebSocket(found)
    connection.onopen = () => {
      url = found
      failures = 0
      firstFrame = setTimeout(() => onFrame(undefined), FIRST_FRAME)
      if (heartbeat) beats = setInterval(() => socket.send(heartbeat.frame), heartbeat.interval)
      options.onOpen?.()
    }
    connection.onmessage = ({ data }) => {
      heardAt = Date.now()
      clearTimeout(firstFrame)
      onFrame(parse(String(data)))
    }
    connection.onclose = lose
  }
  function disconnect() {
    for (const timer of [retry, firstFrame, beats]) clearTimeout(timer)
    if (connection) connection.onopen = connection.onmessage = connection.onclose = null
    connection?.close()
    attempt = connection = undefined
    onLost?.()
  }
  function lose() {
    disconnect()
    if (failures++ >= attempts) return
    const own = (attempt = {})
    const wait = Math.max(0, startedAt + interval - Date.now())
    retry = setTimeout(() => void untilOnline().then(() => void (own === attempt && connect())), wait)
  }
  const replaceSilent = (silence: number) => connection && Date.now() - heardAt > silence && socket.reconnect()
  function comeBack() {
    if (document.visibilityState !== 'visible') return
    if (attempt) replaceSilent(SILENCE_AWAY)
    else socket.open()
  }

  const socket = {
    /** Connects, unless there is already a connection or an attempt. */
    open() {
      if (attempt) return
      if (isClosed) {
        window.addEventListener('online', socket.reconnect)
        document.addEventListener('visibilitychange', comeBack)
        checks = setInterval(() => replaceSilent(heartbeat ? 1.5 * heartbeat.interval : SILENCE), CHECK)
      }
      isClosed = false
      failures = 0
      void connect()
    },
    /** Connects again, unless the socket is closed. */
    reconnect() {
      if (isClosed) return
      disconnect()
      socket.open()
    },
    /** Returns whether the frame was sent. That is only possible on an open connection. */
    send(frame: object): boolean {
      if (connection?.readyState !== WebSocket.OPEN) return false
      connection.send(JSON.stringify(frame))
      return true
    },
    close() {
      if (isClosed) return
      isClosed = true
      url = undefined
      window.removeEventListener('online', socket.reconnect)
      document.removeEventListener('visibilitychange', comeBack)
      clearInterval(checks)
      disconnect()
    },
  }
  return socket
}
