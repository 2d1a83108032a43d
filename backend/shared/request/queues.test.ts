/*
 * Checks in which order `fairQueue` runs jobs and which it refuses, and how `restartableWorker`
 * treats a worker that starts too late. Jobs note their names in an array, which is compared with
 * the expected order. With the faked clock, a job costs exactly the time of its `setTimeout`, and
 * `finish` moves that clock on.
 */
import type { Context } from 'hono'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Person } from './people'
import { fairQueue, restartableWorker } from './queues'

// The queue measures how long jobs take, which depends on the load of the machine.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Lets 100 ms pass, in which the work ends. */
async function finish<T>(work: Promise<T>): Promise<T> {
  // The clock must move before `work` is awaited, as faked timers don't fire on their own.
  await vi.advanceTimersByTimeAsync(100)
  return work
}

const of = (id: string) => ({ me: { id } as Person })

test('jobs run one after the other, and users with recent long jobs wait for others', async () => {
  const inTurn = fairQueue()
  const done: string[] = []
  const work = (id: string, ms: number) =>
    inTurn(of(id), async () => {
      done.push(`${id} begins`)
      await new Promise((resolve) => setTimeout(resolve, ms))
      done.push(`${id} ends`)
      if (!ms) throw new Error('broken')
    })
  // Leaves 30 ms on the account of `much` and 5 ms on that of `some`, which count for the next
  // batch.
  await finish(Promise.all([work('much', 30), work('some', 5)]))
  // Begins at once because the queue is idle, even though `much` has used the most time. Its error
  // must not block the queue: `new` (0 ms), `some` (5 ms) and `much` (30 ms) follow.
  const broken = expect(work('much', 0)).rejects.toThrow()
  await finish(Promise.all([broken, work('much', 1), work('some', 1), work('new', 1)]))
  const order = ['much', 'some', 'much', 'new', 'some', 'much']
  expect(done).toEqual(order.flatMap((id) => [`${id} begins`, `${id} ends`]))
})

test("a user's next step doesn't wait for another job of a user with long ones", async () => {
  const inTurn = fairQueue()
  const done: string[] = []
  const work = (id: string, ms: number) =>
    inTurn(of(id), async () => {
      await new Promise((resolve) => setTimeout(resolve, ms))
      done.push(id)
    })
  const twoSteps = async () => {
    await work('steps', 1)
    await work('steps', 1)
  }
  // After the first job, `much` has used 20 ms and `steps` none. The second step is queued just
  // before the next job is chosen, and with 1 ms used it still precedes `much`.
  await finish(Promise.all([work('much', 20), work('much', 20), twoSteps()]))
  expect(done).toEqual(['much', 'steps', 'steps', 'much'])
})

test('jobs of closed connections and above the limit of ten per user are skipped', async () => {
  const inTurn = fairQueue()
  const done: string[] = []
  async function work(name: string) {
    done.push(name)
    await new Promise((resolve) => setTimeout(resolve, 1))
  }
  const closing = new AbortController()
  const context = { req: { raw: { signal: closing.signal } } } as Context
  // `first` runs immediately and doesn't count as waiting. Of the eleven `next` jobs, ten may wait
  // and the last, at index 12, is refused.
  const all = [
    inTurn(of('much'), () => work('first')),
    inTurn({ ...of('left'), context }, () => work('left')),
    ...Array.from({ length: 11 }, () => inTurn(of('much'), () => work('next'))),
    inTurn(of('other'), () => work('other')),
  ]
  // The job of `left` is already waiting; it is rejected when its turn comes, without calling
  // `work`.
  closing.abort()
  const refused = (await finish(Promise.allSettled(all))).flatMap(({ status }, at) => (status === 'rejected' ? at : []))
  expect(refused).toEqual([1, 12])
  expect(done).toEqual(['first', 'other', ...Array(10).fill('next')])
})

test('the time counts for the owner of a picture, the place in the queue for the caller', async () => {
  const inTurn = fairQueue()
  const done: string[] = []
  const work = (id: string, ownerId?: string) =>
    inTurn(
      of(id),
      async () => {
        done.push(id)
        await new Promise((resolve) => setTimeout(resolve, 5))
      },
      ownerId,
    )
  // The 5 ms are charged to `owner`. In the next batch `first` begins at once, then `viewer` with
  // 0 ms overtakes `owner`, who queued earlier.
  await finish(work('viewer', 'owner'))
  await finish(Promise.all([work('first'), work('owner'), work('viewer')]))
  expect(done).toEqual(['viewer', 'first', 'viewer', 'owner'])
})

test('a worker that starts after the timeout is ended unused, and the next call starts another one', async () => {
  // Keeps the `resolve` functions, so that the test decides when each worker has started.
  const starting: ((name: string) => void)[] = []
  const [used, ended]: string[][] = [[], []]
  const run = restartableWorker(
    () => new Promise<string>((resolve) => starting.push(resolve)),
    (name) => void ended.push(name),
    20,
  )
  const work = async (name: string) => used.push(name)
  // No worker starts within the 20 ms allowed, so the result is `undefined`.
  expect(await finish(run(work))).toBeUndefined()
  const next = run(work)
  // The late worker is no longer the current one, so it goes to `ended` without being given any
  // work.
  starting[0]('late')
  starting[1]('new')
  await next
  expect({ used, ended }).toEqual({ used: ['new'], ended: ['late'] })
})
