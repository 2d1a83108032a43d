import type { Area } from 'records/mini-apps'
import { between, not, oneOf, table, reserveName, type Row, type Condition } from '../store'

interface Term extends Row {
  kind: string
  target: string
  startsAt: number
  endsAt: number
}
const periods = table<Term>('terms', 'target', 'endsAt')

export const DAY = 24 * 3600_000

/** Stores until when something is paid, such as a membership or a place at the top of a list. */
export function paidPeriods(area: Area, name: string) {
  const kind = `${area} ${name}`
  reserveName(`terms: ${kind}`)
  const notEnded = () => between(Date.now() + 1, Infinity)
  const currentAndLater = (target: string) => periods.find({ kind, target, endsAt: notEnded() }, { by: 'startsAt' })
  /** Returns when a new period begins: at `start`, or after other periods for the same record that would overlap. */
  const freeFrom = (target: string, days: number, start = Date.now()) =>
    currentAndLater(target).reduce(
      (free, term) => (term.startsAt < free + days * DAY ? Math.max(free, term.endsAt) : free),
      start,
    )
  return {
    freeFrom,
    /** Adds a period, which begins at the time that `freeFrom` returns. */
    add(target: string, days: number, start?: number) {
      const startsAt = freeFrom(target, days, start)
      return periods.add({ kind, target, startsAt, endsAt: startsAt + days * DAY })
    },
    /** The remaining time in milliseconds, including periods that follow directly; 0 if none is running. */
    left(target: string): number {
      const now = Date.now()
      const end = currentAndLater(target).reduce((end, { startsAt, endsAt }) => (startsAt <= end ? endsAt : end), now)
      return end - now
    },
    /** The start of the next period, if none is running yet; else 0. */
    startsAt(target: string): number {
      const [first] = currentAndLater(target)
      return first && first.startsAt > Date.now() ? first.startsAt : 0
    },
    /** Ids of the records that have a running period; the latest start comes first. */
    running(): string[] {
      const now = periods.find(
        { kind, startsAt: between(0, Date.now()), endsAt: notEnded() },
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
export function topFirst<T>(top: string[], find: (id: Condition, page: Page) => T[], { limit, offset = 0 }: Page): T[] {
  const above = top.length ? find(oneOf(top), { limit: top.length }) : []
  const shown = above.slice(offset, offset + limit)
  const rest = { limit: limit - shown.length, offset: Math.max(0, offset - above.length) }
  return rest.limit ? [...shown, ...find(not(oneOf(top)), rest)] : shown
}

/** Converts a time in China's time zone to ms. For past and invalid times, returns the current time. */
export const startTimeOf = (time: unknown) => Math.max(Date.now(), Date.parse(`${time}+08:00`.replace(' ', 'T')) || 0)
