import type { Area } from 'records/mini-apps'
import { Refusal } from '../request/area'
import { between, not, oneOf, table, reserveName, type Row, type Condition } from '../store'

interface Period {
  startsAt: number
  endsAt: number
}
interface Term extends Row, Period {
  kind: string
  target: string
}
/** A new period, and the later ones that it moves. */
interface Plan {
  added: Period
  moved: (Period & { id: string })[]
}
const periods = table<Term>('terms', 'target', 'endsAt')

export const DAY = 24 * 3600_000

/** Stores until when something is paid, such as a membership or a place at the top of a list. */
export function paidPeriods(area: Area, name: string) {
  const kind = `${area} ${name}`
  reserveName(`terms: ${kind}`)
  const notEnded = () => between(Date.now() + 1, Infinity)
  const currentAndLater = (target: string) => periods.find({ kind, target, endsAt: notEnded() }, { by: 'startsAt' })
  /** Plans a period that begins at `start`, or after the one that runs then. Later ones that would overlap move. */
  function plan(target: string, days: number, start = Date.now()): Plan {
    const terms = currentAndLater(target)
    const startsAt = terms.reduce((free, term) => (term.startsAt <= free ? Math.max(free, term.endsAt) : free), start)
    const added = { startsAt, endsAt: startsAt + days * DAY }
    let free = added.endsAt
    const moved = terms.flatMap(({ id, ...term }) => {
      if (term.startsAt < startsAt || term.startsAt >= free) return []
      const period = { id, startsAt: free, endsAt: free + term.endsAt - term.startsAt }
      free = period.endsAt
      return [period]
    })
    return { added, moved }
  }
  return {
    plan,
    /** Adds a period as planned by `plan`. */
    add(target: string, days: number, start?: number): Plan {
      const { added, moved } = plan(target, days, start)
      for (const { id, ...period } of moved) periods.change(id, period)
      periods.add({ kind, target, ...added })
      return { added, moved }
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

/**
 * Throws a refusal if paid days at the top of a list would be lost, because the record is only shown until `end`.
 * `advice` says what the user can do instead.
 */
export function requireShown({ added, moved }: Plan, end: number, advice: string) {
  const shownDays = Math.floor((end - added.startsAt) / DAY)
  if (shownDays < 1) throw new Refusal(`该内容届时展示不足1天，${advice}`)
  if (added.endsAt > end) throw new Refusal(`该内容届时只展示${shownDays}天，请减少置顶天数`)
  if (moved.some(({ endsAt }) => endsAt > end)) throw new Refusal(`已预约的置顶会顺延到展示结束之后，${advice}`)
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
