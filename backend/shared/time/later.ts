import { table, together, type Row } from '../store'

interface Job extends Row {
  kind: string
  dueAt: number
  data: unknown
}
const jobs = table<Job>('jobs', 'dueAt')
const works = new Map<string, (data: never) => void>()
let timer: ReturnType<typeof setTimeout>
/** As far as a timer reaches. */
const LONGEST_WAIT = 2 ** 31 - 1

/** Names a work that the backend does by itself after a while, even if it has been restarted in between. */
export function later<T>(kind: string, work: (data: T) => void) {
  works.set(kind, work)
  return (data: T, ms: number) => {
    jobs.add({ kind, dueAt: Date.now() + ms, data })
    waitForJobs()
  }
}

export function waitForJobs() {
  clearTimeout(timer)
  const next = jobs.first({}, { by: 'dueAt' })
  if (!next) return
  const wait = Math.max(0, next.dueAt - Date.now())
  timer = wait > LONGEST_WAIT ? setTimeout(waitForJobs, LONGEST_WAIT) : setTimeout(doNext, wait, next)
}
export const forgetJobs = () => clearTimeout(timer)

function doNext({ id, kind, data }: Job) {
  try {
    together(() => {
      jobs.remove({ id })
      works.get(kind)?.(data as never)
    })
  } catch (error) {
    console.error(error)
    jobs.remove({ id })
  }
  waitForJobs()
}
