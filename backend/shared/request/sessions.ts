import { createHash, randomBytes } from 'node:crypto'
import type { Context } from 'hono'
import { originOf } from './device'
import { people, type Person } from './people'
import { table, type Row } from '../store'

interface Session extends Row {
  personId: string
  tokenHash: string
}
const sessions = table<Session>('sessions', 'tokenHash', 'personId')
export const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')

/** Creates a session and returns its token, of which only a hash is stored. */
export function openSession(personId: string): string {
  const token = randomBytes(24).toString('hex')
  sessions.add({ personId, tokenHash: sha256(token) })
  return token
}
export function personByToken(token: string | undefined): Person | undefined {
  const session = token && sessions.first({ tokenHash: sha256(token) })
  return session ? people.get(session.personId) : undefined
}

export const sessionIdOf = (token: string) => sessions.first({ tokenHash: sha256(token) })?.id
export const isOpenSession = (id: string) => Boolean(sessions.get(id))

/**
 * Returns the session token in the cookies. It is only accepted for private files and sockets, where the browser can't
 * send a header.
 */
export const tokenFromCookies = (cookies = '') => /(?:^|; )session=(\w+)/.exec(cookies)?.[1]
export const personByCookies = (cookies?: string) => personByToken(tokenFromCookies(cookies))
/** Sets the session cookie if the browser doesn't have it. On https sites, it is only sent over https. */
export function ensureSessionCookie(token: string, context: Context) {
  if (tokenFromCookies(context.req.header('cookie')) === token) return
  const secure = originOf(context).startsWith('https:') ? '; Secure' : ''
  context.header('set-cookie', `session=${token}; Path=/; Max-Age=31536000; HttpOnly; SameSite=Strict${secure}`)
}

export const closeSession = (token: string) => sessions.remove({ tokenHash: sha256(token) })
export function closeSessions(personId: string, exceptToken = '') {
  for (const { id, tokenHash } of sessions.find({ personId }))
    if (tokenHash !== sha256(exceptToken)) sessions.remove({ id })
}
