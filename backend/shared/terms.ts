import type { Area } from 'records/mini-apps'
import { between, table, type Row } from './store'

interface Term extends Row {
  kind: string
  target: string
  startsAt: number
  endsAt: number
}
const all = table<Term>('terms', 'target', 'endsAt')

export const DAY = 24 * 3600_000

/** Days that were paid for something: a place at the top, an advertisement, the use of a video. They end by the clock. */
export function terms(area: Area, name: string) {
  const kind = `${area} ${name}`
  const notOver = () => between(Date.now() + 1, Infinity)
  const coming = (target: string) => all.find({ kind, target, endsAt: notOver() }, { by: 'startsAt' })
  return {
    /** From `start` on, or as soon after it as no other days of the same are in the way. */
    add(target: string, days: number, start = Date.now()) {
      const others = coming(target)
      const startsAt = others.reduce(
        (free, term) => (term.startsAt < free + days * DAY ? Math.max(free, term.endsAt) : free),
        start,
      )
      return all.add({ kind, target, startsAt, endsAt: startsAt + days * DAY })
    },
    /** How many milliseconds it still runs without a pause; 0 when it doesn't run now. */
    left(target: string): number {
      const now = Date.now()
      const end = coming(target).reduce((end, { startsAt, endsAt }) => (startsAt <= end ? endsAt : end), now)
      return end - now
    },
    /** The day on which it begins, when it is booked for later; 0 otherwise. */
    startsAt(target: string): number {
      const [first] = coming(target)
      return first && first.startsAt > Date.now() ? first.startsAt : 0
    },
    /** What runs now, the one that began last first. */
    running(): string[] {
      const now = all.find(
        { kind, startsAt: between(0, Date.now()), endsAt: notOver() },
        { by: 'startsAt', newest: true },
      )
      return now.map(({ target }) => target)
    },
  }
}
