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

const RECENT_MS = 10 * 60_000
/**
 * Returns a queue for slow work, which runs one job at a time. Users whose jobs have taken little time lately come
 * first.
 */
export function fairQueue(maxWaiting = 10) {
  const timeSpent = expiringMap<number>(RECENT_MS)
  const timeSpentBy = (id: string) => timeSpent.get(id) ?? 0
  const waiting: { id: string; begin: () => void }[] = []
  let isBusy = false
  type Caller = Pick<Requester, 'context'> & { me: Pick<Person, 'id'> }
  return async <T>({ me: { id }, context }: Caller, work: () => Promise<T>, ownerId = id): Promise<T> => {
    const signal = context?.req.raw.signal
    if (isBusy) {
      if (waiting.filter((one) => one.id === id).length >= maxWaiting) throw new Refusal('操作太频繁，请稍后再试')
      await new Promise<void>((begin) => waiting.push({ id, begin }))
    }
    isBusy = true
    const startedAt = performance.now()
    try {
      if (signal?.aborted) throw new Refusal('请求已取消')
      return await work()
    } finally {
      timeSpent.set(ownerId, timeSpentBy(ownerId) + performance.now() - startedAt)
      // Before the next job is chosen, the caller can add another one, such as a second reading of a photo.
      process.nextTick(() => {
        const next = waiting.sort((a, b) => timeSpentBy(a.id) - timeSpentBy(b.id)).shift()
        if (next) next.begin()
        else isBusy = false
      })
    }
  }
}

/** An idle worker is ended after this time, as it takes memory. */
const IDLE_MS = 120_000
/**
 * Returns a function that runs work in a worker, which is a separate process or thread. If the work takes longer than
 * `timeoutMs`, the worker is ended and the function returns `undefined`.
 */
export function restartableWorker<Helper>(
  start: () => Helper | Promise<Helper>,
  end: (helper: Helper) => unknown,
  timeoutMs: number,
) {
  let worker: Promise<Helper> | undefined
  let idle: NodeJS.Timeout
  function stop() {
    worker?.then(end).catch(() => {})
    worker = undefined
  }
  async function run<T>(work: (helper: Helper) => Promise<T>): Promise<T | undefined> {
    const current = (worker ??= Promise.resolve(start()))
    const helper = await current
    // Don't use a worker that was stopped while it was starting.
    return worker === current ? work(helper) : undefined
  }
  return async <T>(work: (helper: Helper) => Promise<T>): Promise<T | undefined> => {
    clearTimeout(idle)
    let timeout: NodeJS.Timeout
    const timedOut = new Promise<undefined>((resolve) => {
      timeout = setTimeout(() => {
        stop()
        resolve(undefined)
      }, timeoutMs)
    })
    try {
      return await Promise.race([run(work), timedOut])
    } catch (error) {
      stop()
      throw error
    } finally {
      clearTimeout(timeout!)
      idle = setTimeout(stop, IDLE_MS).unref()
    }
  }
}
