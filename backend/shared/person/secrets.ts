import { timingSafeEqual } from 'node:crypto'
import { Refusal } from '../request/area'
import { hashOf } from '../request/hashes'
import { expiringMap } from '../store/expiring-map'
import type { Person } from '../request/people'

function matches(secret: string, hash: string): boolean {
  const [salt, expected] = hash.split(':')
  if (!salt || !expected) return false
  return timingSafeEqual(hashOf(secret, salt), Buffer.from(expected, 'hex'))
}

const MAX_ATTEMPTS = 5
const wrongAttempts = expiringMap<number>(10 * 60_000)

/** Throws a refusal for a wrong password. After five of them, the client has to wait ten minutes. */
export function requireSecret(person: Person, secret: unknown, hash: string, message: string, client = '') {
  const attemptsKey = `${person.id} ${hash} ${client}`
  const count = wrongAttempts.get(attemptsKey) ?? 0
  if (count >= MAX_ATTEMPTS) throw new Refusal('密码错误次数过多，请十分钟后再试')
  if (matches(String(secret), hash)) return wrongAttempts.delete(attemptsKey)
  wrongAttempts.set(attemptsKey, count + 1)
  throw new Refusal(message)
}
/** Throws a refusal if the pay password is wrong, missing or not set yet. */
export function requirePayPassword(person: Person, digits: unknown) {
  if (!person.payHash) throw new Refusal('请先设置支付密码')
  // A missing password doesn't count as an attempt.
  if (!digits) throw new Refusal('请输入支付密码')
  requireSecret(person, digits, person.payHash, '支付密码错误')
}
