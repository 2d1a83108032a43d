import type { Person } from './people'
import { personOf } from './sessions'

/** The far end of a socket. */
export interface Peer {
  send(text: string): void
  close(): void
}
export interface Line {
  params: string[]
  /** Known by the token that the socket carries, never by its address. */
  me: Person
  device: string
  send(frame: unknown): void
}
interface Ears {
  message?(text: string): void
  closed?(): void
}
type Opener = (line: Line) => Ears | void

const routes: { pattern: RegExp; open: Opener; guest: boolean }[] = []
const lines = new Map<string, Set<Peer>>()

/** `path` names its changing parts with ":"; they arrive in `params`. */
export function socket(path: string, open: Opener, { guest = false } = {}) {
  routes.push({ pattern: new RegExp('^' + path.replace(/:\w+/g, '([^/]+)') + '$'), open, guest })
}

export function connect(path: string, token: string, device: string, peer: Peer): Required<Ears> | undefined {
  for (const { pattern, open, guest } of routes) {
    const match = pattern.exec(path)
    const me = match && personOf(token)
    if (!match || (!me && !guest)) continue
    const owner = me?.id ?? device
    const own = lines.get(owner) ?? new Set()
    lines.set(owner, own.add(peer))
    const send = (frame: unknown) => peer.send(typeof frame === 'string' ? frame : JSON.stringify(frame))
    const ears = open({ params: match.slice(1).map(decodeURIComponent), me: me as Person, device, send })
    return {
      message: (text) => ears?.message?.(text),
      closed() {
        own.delete(peer)
        if (!own.size) lines.delete(owner)
        ears?.closed?.()
      },
    }
  }
}

/** Ends the sockets of someone whose session is over. */
export const disconnect = (personId: string) => lines.get(personId)?.forEach((peer) => peer.close())
