import type { Context } from 'hono'
import { expiringMap } from '../store/expiring-map'
import type { Person } from './people'
import { Refusal } from './refusal'

/**
 * The user who waits for slow work. With a `context`, the work is skipped if the connection closes before it begins.
 */
export interface Requester {
  me: Person
  context?: Context
}

const LATELY = 10 * 60_000
/**
 * Returns a queue for slow work, one job at a time. Users whose jobs have taken little time lately come first. The time
 * of a job is added to that of `ownerId`, by default the caller. `mostWaiting` limits the waiting jobs of each user.
 */
export function fairQueue(mostWaiting = 10) {
  const spent = expiringMap<number>(LATELY)
  const had = (id: string) => spent.get(id) ?? 0
  const waiting: { id: string; begin: () => void }[] = []
  let isBusy = false
  type Caller = Pick<Requester, 'context'> & { me: Pick<Person, 'id'> }
  return async <T>({ me: { id }, context }: Caller, work: () => Promise<T>, ownerId = id): Promise<T> => {
    const signal = context?.req.raw.signal
    if (isBusy) {
      if (waiting.filter((one) => one.id === id).length >= mostWaiting) throw new Refusal('操作太频繁，请稍后再试')
      await new Promise<void>((begin) => waiting.push({ id, begin }))
    }
    isBusy = true
    const begun = performance.now()
    try {
      if (signal?.aborted) throw new Refusal('请求已取消')
      return await work()
    } finally {
      spent.set(ownerId, had(ownerId) + performance.now() - begun)
      const next = waiting.sort((a, b) => had(a.id) - had(b.id)).shift()
      if (next) next.begin()
      else isBusy = false
    }
  }
}

/** How long an idle helper stays, in ms: each takes memory. */
const IDLE = 120_000
/**
 * Returns a function that runs work in a separate process or thread, as work on a picture can only be stopped by ending
 * its process. This function returns `undefined` if the work takes longer than `longest` ms. After that, and after a
 * failure, the next call starts a new helper.
 */
export function restartableWorker<Helper>(start: () => Helper, end: (helper: Helper) => void, longest: number) {
  let known: Helper | undefined
  let idle: NodeJS.Timeout
  function stop() {
    if (known) end(known)
    known = undefined
  }
  return async <T>(work: (helper: Helper) => Promise<T>): Promise<T | undefined> => {
    clearTimeout(idle)
    let late: NodeJS.Timeout
    const tooLong = new Promise<undefined>((resolve) => {
      late = setTimeout(() => {
        stop()
        resolve(undefined)
      }, longest)
    })
    try {
      return await Promise.race([work((known ??= start())), tooLong])
    } catch (error) {
      stop()
      throw error
    } finally {
      clearTimeout(late!)
      idle = setTimeout(stop, IDLE).unref()
    }
  }
}
