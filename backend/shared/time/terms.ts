import type { Area } from 'records/mini-apps'
import { between, not, oneOf, table, takeName, type Row, type Test } from '../store'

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
  takeName(`terms: ${kind}`)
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

interface Page {
  limit: number
  offset?: number
}
/** One page of a list in which those that have paid for it stand above the others. */
export function topFirst<T>(top: string[], find: (id: Test, page: Page) => T[], { limit, offset = 0 }: Page): T[] {
  const above = top.length ? find(oneOf(top), { limit: top.length }) : []
  const shown = above.slice(offset, offset + limit)
  const rest = { limit: limit - shown.length, offset: Math.max(0, offset - above.length) }
  return rest.limit ? [...shown, ...find(not(oneOf(top)), rest)] : shown
}

/** When days begin that someone has chosen: at that time of day in China, or at once. */
export const startOf = (time: unknown) => Math.max(Date.now(), Date.parse(`${time}+08:00`.replace(' ', 'T')) || 0)
