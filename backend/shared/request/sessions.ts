import { createHash, randomBytes } from 'node:crypto'
import type { Context } from 'hono'
import { siteOf } from './device'
import { people, type Person } from './people'
import { table, type Row } from '../store'

interface Session extends Row {
  personId: string
  tokenHash: string
}
const sessions = table<Session>('sessions', 'tokenHash', 'personId')
export const fingerprint = (token: string) => createHash('sha256').update(token).digest('hex')

/** Tokens are kept as fingerprints, so the database gives nobody away. */
export function openSession(personId: string): string {
  const token = randomBytes(24).toString('hex')
  sessions.add({ personId, tokenHash: fingerprint(token) })
  return token
}
export function personOf(token: string | undefined): Person | undefined {
  const session = token && sessions.first({ tokenHash: fingerprint(token) })
  return session ? people.get(session.personId) : undefined
}

/** What the browser asks for itself, pictures, documents and sockets, names the session by a cookie, which opens nothing else. */
export const tokenIn = (cookies = '') => /(?:^|; )session=(\w+)/.exec(cookies)?.[1]
export const personIn = (cookies?: string) => personOf(tokenIn(cookies))
/** Sets the cookie, when the browser doesn't have it yet. One from an https site goes nowhere else. */
export function giveCookie(token: string, context: Context) {
  if (tokenIn(context.req.header('cookie')) === token) return
  const secure = siteOf(context).startsWith('https:') ? '; Secure' : ''
  context.header('set-cookie', `session=${token}; Path=/; Max-Age=31536000; HttpOnly; SameSite=Strict${secure}`)
}

export const closeSession = (token: string) => sessions.remove({ tokenHash: fingerprint(token) })
/** All of a person's sessions, or all but the one with this token. */
export function closeSessions(personId: string, own = '') {
  for (const { id, tokenHash } of sessions.find({ personId }))
    if (tokenHash !== fingerprint(own)) sessions.remove({ id })
}
