import type { WebSocket } from 'ws'

/** Maximum size of unsent frames, in bytes. A connection that exceeds it is closed. */
const MAX_WAITING = 4 * 1024 * 1024
/** Interval of heartbeats, in ms. A connection that hasn't replied when the next one is due is closed. */
const BEAT = 30_000

/** Connects a websocket to the backends. Frames sent before it opens are queued. */
export function farEnd() {
  let socket: WebSocket | undefined
  const early: (() => void)[] = []
  const whenOpen = (work: () => void) => void (socket ? work() : early.push(work))

  let pings = 0
  /** Callbacks by the number that is sent with a ping and returned with the pong. */
  const awaited = new Map<number, () => void>()

  return {
    peer: {
      send: (text: string) =>
        whenOpen(() => {
          socket!.send(text)
          if (socket!.bufferedAmount > MAX_WAITING) socket!.terminate()
        }),
      ping: (arrived: () => void) =>
        whenOpen(() => {
          awaited.set(++pings, arrived)
          socket!.ping(String(pings))
        }),
      close: () => socket?.terminate(),
    },
    open(opened: WebSocket) {
      socket = opened
      early.forEach((work) => work())
      let isThere = true
      opened.on('pong', (data) => {
        isThere = true
        // The browser may answer only the last of several pings.
        for (const [ping, arrived] of awaited) {
          if (ping > Number(String(data))) break
          awaited.delete(ping)
          arrived()
        }
      })
      const beat = setInterval(() => {
        if (!isThere) return opened.terminate()
        isThere = false
        opened.ping()
      }, BEAT)
      opened.on('close', () => clearInterval(beat))
    },
  }
}
