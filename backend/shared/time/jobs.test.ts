/*
 * Tests planned and daily work on a database file in a temporary folder, with faked timers and
 * dates. Closing one backend and creating another on the same file plays a restart, so work that
 * is still due has to come from the stored jobs.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend } from '../../app'
import { prepare } from '../store/database'
import { delayedJob, everyDay } from './jobs'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'novaru-'))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(() => {
  vi.useRealTimers()
  rmSync(folder, { recursive: true })
})

test('delayed work runs at its time, also after a restart or months later', async () => {
  const done: string[] = []
  const note = delayedJob<string>('test', (text) => done.push(text))
  const day = 24 * 3600_000
  const first = createBackend(join(folder, 'novaru.db'))
  note('soon', day)
  // One timer can wait for 2^31 - 1 ms, about 24.8 days, so this job is reached through several
  // timers in a row.
  note('late', 60 * day)
  first.close()

  const second = createBackend(join(folder, 'novaru.db'))
  await vi.advanceTimersByTimeAsync(59 * day)
  expect(done).toEqual(['soon'])
  await vi.advanceTimersByTimeAsync(day)
  expect(done).toEqual(['soon', 'late'])
  second.close()
})

test('daily work runs at its hour, or later that day if the backend was off for days', async () => {
  const done: string[] = []
  everyDay('morning', 8, () => done.push(new Date().toISOString().slice(0, 16)))
  async function runFrom(start: string, hours = 0) {
    vi.setSystemTime(start)
    const backend = createBackend(join(folder, 'novaru.db'))
    await vi.advanceTimersByTimeAsync(hours * 3600_000)
    backend.close()
    return done.splice(0)
  }
  expect(await runFrom('2027-03-01T07:00:00+08:00', 2)).toEqual(['2027-03-01T00:00'])
  // The job for 2 March is overdue and runs at once, at 02:00 UTC. 08:00 in China has passed, so
  // the work is done.
  expect(await runFrom('2027-03-03T10:00:00+08:00', 1)).toEqual(['2027-03-03T02:00'])
  // The job left from 4 March runs at 07:00, too early for the work, and just plans the one for
  // 08:00.
  expect(await runFrom('2027-03-06T07:00:00+08:00', 2)).toEqual(['2027-03-06T00:00'])
})

test('failed work is repeated with growing pauses, also after a full disk', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const backend = createBackend(join(folder, 'novaru.db'))
  const minute = 60_000
  const tries: number[] = []
  const start = Date.now()
  delayedJob<null>('broken', () => {
    tries.push((Date.now() - start) / minute)
    if (tries.length < 4) throw new Error('not yet')
  })(null, 0)
  await vi.advanceTimersByTimeAsync(20 * minute)
  // The pauses double: 1, 2 and 4 minutes. The fourth try succeeds, so none follows.
  expect(tries).toEqual([0, 1, 3, 7])

  const done: string[] = []
  delayedJob<string>('refund', (text) => done.push(text))('refund', minute)
  // SQLite now refuses writes, so neither removing the job nor storing its failure works, and a
  // timer of one minute leads to the next try.
  prepare('PRAGMA query_only = 1').run()
  await vi.advanceTimersByTimeAsync(5 * minute)
  expect(done).toEqual([])
  prepare('PRAGMA query_only = 0').run()
  await vi.advanceTimersByTimeAsync(minute)
  expect(done).toEqual(['refund'])
  backend.close()
})
