import type { Data } from './body'
import { parseJson } from './parse-json'
import type { Person } from './people'
import { personByToken } from './sessions'
import { afterCommit, transaction } from '../store'
import { countedFor } from '../store/expiring-map'
import { removeHosts } from './uploads'

interface Peer {
  send(text: string): void
  /** Calls back after everything that was sent before has arrived. */
  ping(arrived: () => void): void
  close(): void
}
export interface SocketConnection {
  params: string[]
  /** The logged-in user and the session. Not set for guest sockets. */
  me: Person
  token: string
  device: string
  send(frame: unknown): void
  /** Runs work after everything that was sent before has arrived. */
  afterDelivery(work: () => void): void
  close(): void
}
interface SocketHandlers {
  /** Called with JSON objects only; other frames are dropped. */
  message?(frame: Data): void
  closed?(): void
}
/** Returns `false` to refuse the socket. */
type OpenHandler = (connection: SocketConnection) => SocketHandlers | false | void
interface Options {
  guest?: boolean
  /** Returns the session token from the first frame, for an app that sends neither cookie nor header. */
  login?(frame: Data): unknown
}

const routes: ({ path: string; pattern: RegExp; open: OpenHandler } & Options)[] = []
interface OpenConnection extends SocketConnection {
  path: string
  peer: Peer
}
/** Open sockets, by owner. */
const connections = new Map<string, Set<OpenConnection>>()

/** Maximum number of frames from a user in ten seconds. */
const MAX_FRAMES = 200
const frames = countedFor(10_000)
const sendsTooMuch = (owner: string) => frames.add(owner) > MAX_FRAMES

/** Maximum number of open sockets for each user and path. */
const MAX_OPEN = 10
/** Closes the oldest socket if there are too many: it is likely a lost connection. */
function closeOldest(own: Set<OpenConnection>, path: string) {
  const open = [...own].filter((connection) => connection.path === path)
  if (open.length <= MAX_OPEN) return
  own.delete(open[0])
  open[0].peer.close()
}

/** Registers a socket. Parts of `path` that begin with ":" are passed as `params`. */
export function socket(path: string, open: OpenHandler, options: Options = {}) {
  routes.push({ path, pattern: new RegExp('^' + path.replace(/:\w+/g, '([^/]+)') + '$'), open, ...options })
}

export const socketPaths = () => routes.map(({ path }) => path)

interface ClientHandlers {
  message(text: string): void
  closed(): void
}
export function connect(
  address: string,
  token: string | undefined,
  device: string,
  peer: Peer,
): ClientHandlers | undefined {
  for (const { path, pattern, open, guest, login } of routes) {
    const match = pattern.exec(address)
    // Guest sockets belong to the phone, even if a user is logged in.
    const me = match && !guest && personByToken(token)
    if (match && login && !token) return untilLogin(login, (named) => connect(address, named, device, peer), peer)
    if (!match || (!me && !guest)) continue
    const send = (frame: unknown) => {
      const text = typeof frame === 'string' ? frame : JSON.stringify(frame)
      afterCommit(() => catchErrors(() => peer.send(text)))
    }
    const afterDelivery = (work: () => void) =>
      afterCommit(() => catchErrors(() => peer.ping(() => catchErrors(() => transaction(work)))))
    const { close } = peer
    const params = match.slice(1)
    const connection: OpenConnection = {
      path,
      token: token ?? '',
      peer,
      params,
      me: me as Person,
      device,
      send,
      afterDelivery,
      close,
    }
    const handlers = catchErrors(() => transaction(() => open(connection) ?? {}))
    if (!handlers) continue
    // Guests choose the id of their phone, which could also be a user's id.
    const owner = me ? me.id : `phone ${device}`
    const own = connections.get(owner) ?? new Set()
    connections.set(owner, own.add(connection))
    closeOldest(own, path)
    return {
      message(text: string) {
        if (sendsTooMuch(owner)) return peer.close()
        catchErrors(() => {
          const frame = parseJson(removeHosts(text))
          if (frame && typeof frame === 'object' && !Array.isArray(frame)) transaction(() => handlers.message?.(frame))
        })
      },
      closed() {
        own.delete(connection)
        if (!own.size) connections.delete(owner)
        catchErrors(() => handlers.closed?.())
      },
    }
  }
}

const LOGIN_TIMEOUT_MS = 10_000
function untilLogin(
  login: Options['login'] & {},
  open: (token: string) => ClientHandlers | undefined,
  peer: Peer,
): ClientHandlers {
  let handlers: ClientHandlers | undefined
  const timeout = setTimeout(() => handlers ?? peer.close(), LOGIN_TIMEOUT_MS).unref()
  return {
    message(text) {
      const token = handlers || catchErrors(() => login(parseJson(text) as Data))
      if (typeof token === 'string' && token) handlers = open(token)
      if (handlers) handlers.message(text)
      else peer.close()
    },
    closed() {
      clearTimeout(timeout)
      handlers?.closed()
    },
  }
}

/** Runs work and catches its errors, so that they don't affect other sockets. Returns `undefined` after an error. */
function catchErrors<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (error) {
    if (!(error instanceof SyntaxError)) console.error(error)
  }
}

export function push(personId: string, path: string, frameFor: (params: string[]) => unknown) {
  /** Frames as JSON, by parameters. */
  const frames = new Map<string, string | undefined>()
  for (const { path: own, params, send } of connections.get(personId) ?? []) {
    if (own !== path) continue
    const key = params.join('/')
    if (!frames.has(key)) frames.set(key, JSON.stringify(frameFor(params)))
    const frame = frames.get(key)
    if (frame !== undefined) send(frame)
  }
}

/** Minimum time between two updates of a list, in ms. */
const LIST_INTERVAL_MS = 300
/** Lists that were sent within this time. The value is true if they have changed since. */
const recentLists = new Map<string, boolean>()
/** Like `push`, but sends the list `name` only a few times a second, and once more after its last change. */
export function pushList(name: string, personId: string, path: string, listFor: (params: string[]) => unknown) {
  const key = `${name} ${personId}`
  if (recentLists.has(key)) return void recentLists.set(key, true)
  if (!connections.has(personId)) return
  recentLists.set(key, false)
  setTimeout(() => {
    const hasChanged = recentLists.get(key)
    recentLists.delete(key)
    if (hasChanged) catchErrors(() => transaction(() => pushList(name, personId, path, listFor)))
  }, LIST_INTERVAL_MS).unref()
  push(personId, path, listFor)
}

/** Drops the updates of lists that are due. Called when the backend stops. */
export const stopLists = () => recentLists.clear()

/**
 * Runs work for each of the user's sockets that has this path and passes `test`, after everything that was sent to it
 * has arrived.
 */
export function afterDelivery(
  personId: string,
  path: string,
  test: (params: string[]) => boolean,
  work: (connection: SocketConnection) => void,
) {
  for (const connection of connections.get(personId) ?? [])
    if (connection.path === path && test(connection.params)) connection.afterDelivery(() => work(connection))
}

export const isConnected = (personId: string, path: string, test: (params: string[]) => boolean) =>
  [...(connections.get(personId) ?? [])].some((connection) => connection.path === path && test(connection.params))

/** Closes the sockets of a user's ended sessions. */
export function disconnect(personId: string) {
  for (const connection of connections.get(personId) ?? [])
    if (!personByToken(connection.token)) connection.peer.close()
}
