import { table, together, type Row } from './store'

interface Job extends Row {
  kind: string
  dueAt: number
  data: unknown
}
const jobs = table<Job>('jobs', 'dueAt')
const works = new Map<string, (data: never) => void>()
let timer: ReturnType<typeof setTimeout>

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
  if (next) timer = setTimeout(doNext, Math.max(0, next.dueAt - Date.now()), next)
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
