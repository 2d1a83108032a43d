import { randomBytes } from 'node:crypto'
import { expiringMap } from '../shared/store/expiring-map'

/** Creates one-time codes that are valid for ten minutes. */
export function oneTimeCodes<T>() {
  const given = expiringMap<T>(10 * 60_000)
  return {
    issue(value: T): string {
      const ticket = randomBytes(16).toString('hex')
      given.set(ticket, value)
      return ticket
    },
    redeem(ticket: string): T | undefined {
      const value = given.get(ticket)
      given.delete(ticket)
      return value
    },
  }
}
