import type { WebSocket } from 'ws'

/** So many bytes wait for one who doesn't read; a long conversation has fewer. */
const MOST_WAITING = 4 * 1024 * 1024
/** Who hasn't answered from one beat to the next is gone. */
const BEAT = 30_000

/** The far end of a socket, as the backends know it. What they send before it opens follows at once. */
export function farEnd() {
  let socket: WebSocket | undefined
  const early: (() => void)[] = []
  const whenOpen = (work: () => void) => void (socket ? work() : early.push(work))

  let pings = 0
  /** By the number that a ping takes along and brings back. */
  const awaited = new Map<number, () => void>()

  return {
    peer: {
      send: (text: string) =>
        whenOpen(() => {
          socket!.send(text)
          if (socket!.bufferedAmount > MOST_WAITING) socket!.terminate()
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
        // Of several pings the last alone may be answered.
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
