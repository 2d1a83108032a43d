/*
 * Issues login tokens and resolves them to people, hashes secrets for storage, and counts failed
 * guesses in memory. The plain token exists only in the return value of `openSession`; later calls
 * find its row by hashing it again. `mayTry` only reads the count and `tried` only updates it, so
 * the limit needs both: ask first, then report the outcome.
 */
import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { people, type Person } from './people'
import { table, type Row } from './store'

interface Session extends Row {
  personId: string
  tokenHash: string
}
const sessions = table<Session>('sessions', 'tokenHash', 'personId')
const fingerprint = (token: string) => createHash('sha256').update(token).digest('hex')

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
export const closeSession = (token: string) => sessions.remove({ tokenHash: fingerprint(token) })
export const closeSessions = (personId: string) => sessions.remove({ personId })

/** Passwords are kept as salted hashes only. */
export function hashed(secret: string): string {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${scryptSync(secret, salt, 32).toString('hex')}`
}
export function matches(secret: string, hash: string): boolean {
  const [salt, expected] = hash.split(':')
  if (!salt || !expected) return false
  // The salt goes in as its hex text, just as in `hashed`. `timingSafeEqual` throws on unequal
  // lengths, so the 32 here must equal the key length there.
  return timingSafeEqual(scryptSync(String(secret), salt, 32), Buffer.from(expected, 'hex'))
}

const MOST_TRIES = 5
const TRIES_FOR = 10 * 60_000
const failures = new Map<string, { count: number; since: number }>()

/** Few tries for whoever guesses: false once a secret has been missed too often. */
export function mayTry(what: string): boolean {
  const missed = failures.get(what)
  // `since` is the time of the latest miss: five misses at minutes 0 to 4 block until just after
  // minute 14.
  if (missed && Date.now() - missed.since > TRIES_FOR) failures.delete(what)
  return (failures.get(what)?.count ?? 0) < MOST_TRIES
}
export function tried(what: string, success: boolean): boolean {
  if (success) failures.delete(what)
  else failures.set(what, { count: (failures.get(what)?.count ?? 0) + 1, since: Date.now() })
  return success
}
