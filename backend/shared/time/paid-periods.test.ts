/*
 * Tests paid periods for several keys on an in-memory store with a faked clock. The first test
 * follows fixed cases, the second compares 500 days of random additions with a simple set of paid
 * days.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeStore, openStore } from '../store'
import { seededRandom } from '../../../test/random'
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
  // Two days from now on, then the day that was planned to begin in two days: they join without a
  // gap.
  expect(onTop.left('b')).toBe(3 * DAY)

  vi.advanceTimersByTime(2 * DAY)
  expect([onTop.left('a'), onTop.left('b')]).toEqual([8 * DAY, DAY])
  expect(onTop.running()).toEqual(['b', 'a'])

  vi.advanceTimersByTime(DAY)
  expect([onTop.left('b'), onTop.running()]).toEqual([0, ['a']])
  vi.advanceTimersByTime(7 * DAY)
  expect(onTop.running()).toEqual([])
})

test('a period starts on its day or after the running one, and later ones move without losing any time', () => {
  const { chance, oneOf } = seededRandom(1)
  const start = Date.now()
  /** Numbers of the days that are paid. */
  const paidDays = new Set<number>()
  for (let today = 0; today < 500; today++) {
    vi.setSystemTime(start + today * DAY)
    if (chance(0.2)) {
      const [firstDay, days] = [today + oneOf([0, 0, 1, 4, 9]), oneOf([1, 3, 7])]
      onTop.add('a', days, start + firstDay * DAY)
      const { size } = paidDays
      // Takes the free days from `firstDay` on and skips paid ones. With 5 to 7 paid, three days
      // from day 4 become 4, 8 and 9.
      for (let day = firstDay; paidDays.size < size + days; day++) paidDays.add(day)
    }
    expect(onTop.left('a') > 0).toBe(paidDays.has(today))
    // Without a paid day left, the minimum is Infinity, and 0 is expected below.
    const next = Math.min(...[...paidDays].filter((day) => day >= today))
    expect(onTop.startsAt('a')).toBe(next > today && next < Infinity ? start + next * DAY : 0)
  }
})
