import { asSideEffect, table, reserveName, transaction, type Row } from '../store'
import { dayText } from './times'

interface Job extends Row {
  kind: string
  dueAt: number
  data: unknown
  failures?: number
}
const jobs = table<Job>('jobs', 'dueAt')
const handlers = new Map<string, (data: never) => void>()
let timer: ReturnType<typeof setTimeout>
/** The longest possible timer, in ms. */
const MAX_TIMER_MS = 2 ** 31 - 1
const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

/** Returns a function that plans `work` to run in `ms`. Planned work survives a restart. */
export function delayedJob<T>(kind: string, work: (data: T) => void) {
  reserveName(`jobs: ${kind}`)
  handlers.set(kind, work)
  return (data: T, ms: number) => {
    asSideEffect(() => jobs.add({ kind, dueAt: Date.now() + ms, data }))
    waitForJobs()
  }
}

const dailyJobs: (() => void)[] = []
/**
 * Declares work that runs daily at this hour in China, or later that day if the backend wasn't running. With
 * `catchesUp`, it can also run on a later day.
 */
export function everyDay(kind: string, hour: number, work: () => void, { catchesUp = false } = {}) {
  const timeToday = () => Date.parse(`${dayText(Date.now())}T${String(hour).padStart(2, '0')}:00:00+08:00`)
  const plan = delayedJob<null>(kind, () => {
    planNext()
    if (catchesUp || timeToday() <= Date.now()) work()
  })
  function planNext() {
    const today = timeToday()
    const next = today > Date.now() ? today : today + DAY
    plan(null, next - Date.now())
  }
  dailyJobs.push(() => jobs.first({ kind }) ?? planNext())
}
export function startJobs() {
  for (const begin of dailyJobs) begin()
  waitForJobs()
}

function waitForJobs() {
  clearTimeout(timer)
  const next = jobs.first({}, { by: 'dueAt' })
  if (!next) return
  const wait = Math.max(0, next.dueAt - Date.now())
  timer = wait > MAX_TIMER_MS ? setTimeout(waitForJobs, MAX_TIMER_MS) : setTimeout(runJob, wait, next)
}
export const stopJobs = () => clearTimeout(timer)

/** Runs the next job. If it fails, its changes are undone and it is tried again later. */
function runJob({ id, kind, data, failures = 0 }: Job) {
  try {
    transaction(() => {
      jobs.remove({ id })
      // Earlier versions may have planned work that doesn't exist any more.
      handlers.get(kind)?.(data as never)
    })
  } catch (error) {
    console.error(`Job "${kind}":`, error)
    try {
      jobs.change(id, { dueAt: Date.now() + Math.min(MINUTE * 2 ** failures, DAY), failures: failures + 1 })
    } catch {
      // On a full disk, the failure can't be stored, either. Try again in a minute.
      timer = setTimeout(waitForJobs, MINUTE)
      return
    }
  }
  waitForJobs()
}
