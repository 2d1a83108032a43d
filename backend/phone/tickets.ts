/*
 * Issues random codes of 32 hex digits that stand for a value; redeeming deletes the code, so a
 * second attempt returns undefined.
 */
import { randomBytes } from 'node:crypto'
import { expiringMap } from '../shared/store/expiring-map'

export function oneTimeCodes<T>() {
  const codes = expiringMap<T>(10 * 60_000)
  return {
    issue(value: T): string {
      const code = randomBytes(16).toString('hex')
      codes.set(code, value)
      return code
    },
    redeem(code: string): T | undefined {
      const value = codes.get(code)
      codes.delete(code)
      return value
    },
  }
}
