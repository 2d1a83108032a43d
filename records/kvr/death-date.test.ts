import { afterEach, expect, test, vi } from 'vitest'
import { joinDate, isPossibleDeathDate } from './death-date'

afterEach(() => vi.useRealTimers())

test('partial dates of death are accepted, impossible and future ones rejected', () => {
  vi.useFakeTimers({ now: new Date('2026-12-24T04:00:00Z') })
  const possible = ['--', '1912--', '1998-7-', '-4-5', '-2-29', '2024-2-29', '2000-2-29', '1898-3-31', '2026-12-24']
  const impossible = [
    '2023-2-29',
    '1900-2-29',
    '1998-4-31',
    '1998-13-1',
    '1998--3',
    '2027--',
    '2026-12-26',
    '1998',
    'x-1-1',
  ]
  expect(possible.filter((date) => !isPossibleDeathDate(date))).toEqual([])
  expect(impossible.filter(isPossibleDeathDate)).toEqual([])
  expect(joinDate(['1998', '07', ' 3'])).toBe('1998-7-3')
})
