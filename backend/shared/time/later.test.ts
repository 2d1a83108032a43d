/*
 * Tests that planned work outlives the backend that planned it. Two backends use the same database
 * file one after the other, while faked timers and dates let two months pass at once.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend } from '../../app'
import { later } from './later'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'novaru-'))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(() => {
  vi.useRealTimers()
  rmSync(folder, { recursive: true })
})

test('work waits for its time, across a restart and for months', async () => {
  const done: string[] = []
  const note = later<string>('test', (text) => done.push(text))
  const day = 24 * 3600_000
  const first = createBackend(join(folder, 'novaru.db'))
  note('soon', day)
  note('late', 60 * day)
  first.close()

  const second = createBackend(join(folder, 'novaru.db'))
  // The wait for the second job exceeds the longest timer, about 24.8 days, so it is split into
  // several.
  await vi.advanceTimersByTimeAsync(59 * day)
  expect(done).toEqual(['soon'])
  await vi.advanceTimersByTimeAsync(day)
  expect(done).toEqual(['soon', 'late'])
  second.close()
})
