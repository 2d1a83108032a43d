import { randomBytes, scrypt, scryptSync } from 'node:crypto'
import { promisify } from 'node:util'
import { fairQueue } from './queues'

const LENGTH = 32
const newSalt = () => randomBytes(16).toString('hex')
const computeHash = promisify<string, string, number, Buffer>(scrypt)

/** Thrown by `hashOf` if the hash hasn't been computed yet. */
class MissingHash {
  constructor(
    readonly secret: string,
    readonly salt: string,
  ) {}
}
let currentHashes: { salt: string; hashes: Map<string, Buffer> } | undefined

/** Returns the hash of a secret. It is slow on purpose, to make guessing expensive. */
export function hashOf(secret: string, salt: string): Buffer {
  if (!currentHashes) return scryptSync(secret, salt, LENGTH)
  const hash = currentHashes.hashes.get(salt + secret)
  if (!hash) throw new MissingHash(secret, salt)
  return hash
}
export function saltedHash(secret: string): string {
  const salt = currentHashes?.salt ?? newSalt()
  return `${salt}:${hashOf(secret, salt).toString('hex')}`
}

/**
 * Up to 100 jobs of each caller can wait. Guests with the same IP address, such as a whole office, count as one caller.
 */
const enqueue = fairQueue(100)

function runWith<T>(own: typeof currentHashes, work: () => T): T {
  currentHashes = own
  try {
    return work()
  } finally {
    currentHashes = undefined
  }
}
/** Runs work that may need password hashes. They are computed in the background, and then the work runs again. */
export async function withPasswordHashes<T>(callerId: string, work: () => T): Promise<T> {
  const own = { salt: newSalt(), hashes: new Map<string, Buffer>() }
  function attempt() {
    try {
      return { result: runWith(own, work) }
    } catch (missing) {
      if (!(missing instanceof MissingHash)) throw missing
      return missing
    }
  }
  const first = attempt()
  if ('result' in first) return first.result
  const { result } = await enqueue({ me: { id: callerId } }, async () => {
    for (;;) {
      // Run the work again before hashing: requests with wrong passwords may have locked the account by now.
      const next = attempt()
      if ('result' in next) return next
      own.hashes.set(next.salt + next.secret, await computeHash(next.secret, next.salt, LENGTH))
    }
  })
  return result
}
