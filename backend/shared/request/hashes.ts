import { randomBytes, scrypt, scryptSync } from 'node:crypto'
import { promisify } from 'node:util'

const LENGTH = 32
const newSalt = () => randomBytes(16).toString('hex')
const slowly = promisify<string, string, number, Buffer>(scrypt)

/** Thrown if the work needs a hash that hasn't been computed yet. */
class Unhashed {
  constructor(
    readonly secret: string,
    readonly salt: string,
  ) {}
}
let known: { salt: string; hashes: Map<string, Buffer> } | undefined

/** Slow on purpose, to make guessing expensive. */
export function hashOf(secret: string, salt: string): Buffer {
  if (!known) return scryptSync(secret, salt, LENGTH)
  const hash = known.hashes.get(salt + secret)
  if (!hash) throw new Unhashed(secret, salt)
  return hash
}
/** Passwords are only stored as salted hashes. */
export function hashed(secret: string): string {
  const salt = known?.salt ?? newSalt()
  return `${salt}:${hashOf(secret, salt).toString('hex')}`
}

/** Reading files uses the same threads, so some stay free. */
const MOST_AT_ONCE = 2
let running = 0
const waiting: (() => void)[] = []
async function takeTurn() {
  if (running < MOST_AT_ONCE) running++
  else await new Promise<void>((resolve) => waiting.push(resolve))
}
function passTurn() {
  const next = waiting.shift()
  if (next) next()
  else running--
}

function doWith<T>(own: typeof known, work: () => T): T {
  known = own
  try {
    return work()
  } finally {
    known = undefined
  }
}
/**
 * Runs work that may need hashes, without blocking other requests. If a hash is missing, the work is undone, and runs
 * again once the hash is computed. So it always uses current data.
 */
export async function withHashes<T>(work: () => T): Promise<T> {
  const own = { salt: newSalt(), hashes: new Map<string, Buffer>() }
  let hasTurn = false
  try {
    for (;;) {
      try {
        return doWith(own, work)
      } catch (missing) {
        if (!(missing instanceof Unhashed)) throw missing
        const { secret, salt } = missing
        // Checks again after waiting: by now, failed attempts of others may have locked the account.
        if (hasTurn) own.hashes.set(salt + secret, await slowly(secret, salt, LENGTH))
        else await takeTurn()
        hasTurn = true
      }
    }
  } finally {
    if (hasTurn) passTurn()
  }
}
