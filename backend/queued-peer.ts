import type { WebSocket } from 'ws'

/** Maximum size of unsent frames, in bytes. A connection that exceeds it is closed. */
const MAX_UNSENT_BYTES = 4 * 1024 * 1024
/** Interval of heartbeats, in ms. A connection that hasn't replied when the next one is due is closed. */
const HEARTBEAT_MS = 30_000

/** Connects a websocket to the backends. Frames sent before it opens are queued. */
export function queuedPeer() {
  let socket: WebSocket | undefined
  const queued: (() => void)[] = []
  const whenOpen = (work: () => void) => void (socket ? work() : queued.push(work))

  let pings = 0
  /** Callbacks by the number that is sent with a ping and returned with the pong. */
  const pendingPings = new Map<number, () => void>()

  return {
    peer: {
      send: (text: string) =>
        whenOpen(() => {
          socket!.send(text)
          if (socket!.bufferedAmount > MAX_UNSENT_BYTES) socket!.terminate()
        }),
      ping: (onPong: () => void) =>
        whenOpen(() => {
          pendingPings.set(++pings, onPong)
          socket!.ping(String(pings))
        }),
      close: () => socket?.terminate(),
    },
    open(opened: WebSocket) {
      socket = opened
      queued.forEach((work) => work())
      let isAlive = true
      opened.on('pong', (data) => {
        isAlive = true
        // The browser may answer only the last of several pings.
        for (const [ping, onPong] of pendingPings) {
          if (ping > Number(String(data))) break
          pendingPings.delete(ping)
          onPong()
        }
      })
      const heartbeat = setInterval(() => {
        if (!isAlive) return opened.terminate()
        isAlive = false
        opened.ping()
      }, HEARTBEAT_MS)
      opened.on('close', () => clearInterval(heartbeat))
    },
  }
}
