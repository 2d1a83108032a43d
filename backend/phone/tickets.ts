import { randomBytes } from 'node:crypto'

const TEN_MINUTES = 10 * 60_000

/** Proofs that are good for one use within ten minutes. */
export function tickets<T>() {
  const given = new Map<string, { value: T; until: number }>()
  return {
    issue(value: T): string {
      for (const [old, { until }] of given) if (until < Date.now()) given.delete(old)
      const ticket = randomBytes(16).toString('hex')
      given.set(ticket, { value, until: Date.now() + TEN_MINUTES })
      return ticket
    },
    redeem(ticket: string): T | undefined {
      const found = given.get(ticket)
      given.delete(ticket)
      return found && found.until >= Date.now() ? found.value : undefined
    },
  }
}
