import type { Data } from './area'
import { parseJson } from './parse-json'
import type { Person } from './people'
import { personByToken } from './sessions'
import { afterCommit, transaction } from '../store'
import { countedFor } from '../store/expiring-map'
import { removeHosts } from './uploads'

/** The client's side of a socket. */
interface Peer {
  send(text: string): void
  /** Calls back after everything that was sent before has arrived. */
  ping(arrived: () => void): void
  close(): void
}
export interface SocketConnection {
  params: string[]
  /** The user of the session, whatever id the URL contains. */
  me: Person
  device: string
  send(frame: unknown): void
  /** Runs work after everything that was sent before has arrived: a broken connection can go unnoticed for a while. */
  afterDelivery(work: () => void): void
  close(): void
}
interface Ears {
  /** Called with JSON objects only; other frames are dropped. */
  message?(frame: Data): void
  closed?(): void
}
/** Returns `false` to refuse the socket. */
type Opener = (line: SocketConnection) => Ears | false | void
interface Options {
  guest?: boolean
  /** Returns the session token from the first frame, for an app that sends neither cookie nor header. */
  login?(frame: Data): unknown
}

const routes: ({ path: string; pattern: RegExp; open: Opener } & Options)[] = []
interface OpenLine extends SocketConnection {
  path: string
  token?: string
  peer: Peer
}
/** Open sockets by user id, or by phone id for guests. */
const lines = new Map<string, Set<OpenLine>>()

/**
 * Maximum number of frames in ten seconds. Users never write that many, even if the app repeats messages after a lost
 * connection.
 */
const MAX_FRAMES = 200
const frames = countedFor(10_000)
/** Whether a user sends too many frames, counted over all sockets. */
const writesTooMuch = (owner: string) => frames.add(owner) > MAX_FRAMES

/** Maximum number of open sockets for each user and path. Each message is sent to all of them, with whole lists. */
const MAX_OPEN = 10
/** Closes the oldest socket if there are too many: it is likely a lost connection. */
function closeOldest(own: Set<OpenLine>, path: string) {
  const open = [...own].filter((line) => line.path === path)
  if (open.length <= MAX_OPEN) return
  own.delete(open[0])
  open[0].peer.close()
}

/** Registers a socket. Parts of `path` that begin with ":" are passed as `params`. */
export function socket(path: string, open: Opener, options: Options = {}) {
  routes.push({ path, pattern: new RegExp('^' + path.replace(/:\w+/g, '([^/]+)') + '$'), open, ...options })
}

/** All paths, for the test that opens each of them. */
export const socketPaths = () => routes.map(({ path }) => path)

interface FarEars {
  message(text: string): void
  closed(): void
}
export function connect(address: string, token: string | undefined, device: string, peer: Peer): FarEars | undefined {
  for (const { path, pattern, open, guest, login } of routes) {
    const match = pattern.exec(address)
    // A guest socket belongs to the phone, whoever is logged in.
    const me = match && !guest && personByToken(token)
    if (match && login && !token) return untilLogin(login, (named) => connect(address, named, device, peer), peer)
    if (!match || (!me && !guest)) continue
    const send = (frame: unknown) => {
      const text = typeof frame === 'string' ? frame : JSON.stringify(frame)
      // A failed connection doesn't affect the others.
      afterCommit(() => safely(() => peer.send(text)))
    }
    const afterDelivery = (work: () => void) =>
      afterCommit(() => safely(() => peer.ping(() => safely(() => transaction(work)))))
    const { close } = peer
    const params = match.slice(1)
    const line: OpenLine = { path, token, peer, params, me: me as Person, device, send, afterDelivery, close }
    const ears = safely(() => transaction(() => open(line) ?? {}))
    if (!ears) continue
    const owner = me ? me.id : device
    const own = lines.get(owner) ?? new Set()
    lines.set(owner, own.add(line))
    closeOldest(own, path)
    return {
      message(text: string) {
        if (writesTooMuch(owner)) return peer.close()
        safely(() => {
          const frame = parseJson(removeHosts(text))
          if (frame && typeof frame === 'object' && !Array.isArray(frame)) transaction(() => ears.message?.(frame))
        })
      },
      closed() {
        own.delete(line)
        if (!own.size) lines.delete(owner)
        safely(() => ears.closed?.())
      },
    }
  }
}

const PATIENCE = 10_000
function untilLogin(login: Options['login'] & {}, open: (token: string) => FarEars | undefined, peer: Peer): FarEars {
  let ears: FarEars | undefined
  const patience = setTimeout(() => ears ?? peer.close(), PATIENCE).unref()
  return {
    message(text) {
      const token = ears || safely(() => login(parseJson(text) as Data))
      if (typeof token === 'string' && token) ears = open(token)
      if (ears) ears.message(text)
      else peer.close()
    },
    closed() {
      clearTimeout(patience)
      ears?.closed()
    },
  }
}

/** Runs work and catches its errors, so that they don't affect other sockets. Returns `undefined` after an error. */
function safely<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (error) {
    if (!(error instanceof SyntaxError)) console.error(error)
  }
}

/** Sends a frame to all sockets that a user has open under this path. */
export function push(personId: string, path: string, frameFor: (params: string[]) => unknown) {
  for (const line of lines.get(personId) ?? []) {
    if (line.path !== path) continue
    const frame = frameFor(line.params)
    if (frame !== undefined) line.send(frame)
  }
}

/**
 * Runs work for each of the user's sockets that has this path and passes `test`, after everything that was sent to it
 * has arrived.
 */
export function afterDelivery(personId: string, path: string, test: (params: string[]) => boolean, work: () => void) {
  for (const line of lines.get(personId) ?? []) if (line.path === path && test(line.params)) line.afterDelivery(work)
}

export const isConnected = (personId: string, path: string, test: (params: string[]) => boolean) =>
  [...(lines.get(personId) ?? [])].some((line) => line.path === path && test(line.params))

/** Closes the sockets of a user's ended sessions. */
export function disconnect(personId: string) {
  for (const line of lines.get(personId) ?? []) if (!personByToken(line.token)) line.peer.close()
}
