import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeStore, openStore } from '../store'
import { DAY, paidPeriods } from './paid-periods'

const onTop = paidPeriods('vq', 'on top')
beforeEach(() => {
  vi.useFakeTimers()
  openStore(':memory:')
})
afterEach(() => {
  closeStore()
  vi.useRealTimers()
})

test('paid periods follow each other, begin on their day and end automatically', () => {
  onTop.add('a', 3)
  onTop.add('a', 7)
  onTop.add('b', 1, Date.now() + 2 * DAY)
  paidPeriods('frs', 'on top').add('c', 1)
  expect([onTop.left('a'), onTop.left('b'), onTop.left('c')]).toEqual([10 * DAY, 0, 0])
  expect(onTop.running()).toEqual(['a'])

  onTop.add('b', 2)
  expect(onTop.left('b')).toBe(3 * DAY)

  vi.advanceTimersByTime(2 * DAY)
  expect([onTop.left('a'), onTop.left('b')]).toEqual([8 * DAY, DAY])
  expect(onTop.running()).toEqual(['b', 'a'])

  vi.advanceTimersByTime(DAY)
  expect([onTop.left('b'), onTop.running()]).toEqual([0, ['a']])
  vi.advanceTimersByTime(7 * DAY)
  expect(onTop.running()).toEqual([])
})
