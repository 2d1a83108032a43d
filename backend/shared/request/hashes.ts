import { randomBytes, scrypt, scryptSync } from 'node:crypto'
import { promisify } from 'node:util'

const LENGTH = 32
const newSalt = () => randomBytes(16).toString('hex')
const slowly = promisify<string, string, number, Buffer>(scrypt)

/** Ends a call where it needs a hash that isn't there yet. */
class Unhashed {
  constructor(
    readonly secret: string,
    readonly salt: string,
  ) {}
}
let known: { salt: string; hashes: Map<string, Buffer> } | undefined

/** Takes a while by intent, so that nobody can try many secrets. */
export function hashOf(secret: string, salt: string): Buffer {
  if (!known) return scryptSync(secret, salt, LENGTH)
  const hash = known.hashes.get(salt + secret)
  if (!hash) throw new Unhashed(secret, salt)
  return hash
}
/** Passwords are kept as salted hashes only. */
export function hashed(secret: string): string {
  const salt = known?.salt ?? newSalt()
  return `${salt}:${hashOf(secret, salt).toString('hex')}`
}

/** Files are read by the same few threads: some stay free for them. */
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
 * Does work that may need hashes, and stops nobody meanwhile: where one is missing, the work is taken back, and begins
 * anew once it is there. So it always decides by what is true at its end.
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
        // Who has waited asks again first: wrong tries of others may have locked the account by now.
        if (hasTurn) own.hashes.set(salt + secret, await slowly(secret, salt, LENGTH))
        else await takeTurn()
        hasTurn = true
      }
    }
  } finally {
    if (hasTurn) passTurn()
  }
}
