/*
 * Checks which texts count as phone numbers, both in input fields and in searches, and that
 * everything else comes back unchanged.
 */
import { expect, test } from 'vitest'
import { phoneIn, searchTermOf } from './phone'

test('mobile numbers are recognised in any format, and other texts stay unchanged', () => {
  const written = [
    '138 0000 0001',
    '138-0000-0001',
    '+86 138 0000 0001',
    '+8613800000001',
    '008613800000001',
    '‭13800000001‬',
  ]
  expect(new Set(written.map(phoneIn))).toEqual(new Set(['13800000001']))
  // For example, "86" keeps its digits because no 1 follows, and they don't start with 1, so the
  // text is returned as it was.
  for (const other of ['', '+8', '0512-65112233', '86', '苏州', 'lin1', 'lin123@163.com', '123@'])
    expect(phoneIn(other)).toBe(other)
  expect(phoneIn('138 0')).toBe('1380')
})

test('a search finds phone numbers in any format, and accounts and names stay unchanged', () => {
  // The second search has 13 digits. `phoneIn` would cut it to 11, so `searchTermOf` returns plain
  // digits before calling it.
  const searches = [' 138 0000 0001 ', '1380000000123', '小明 13800000001', '']
  expect(searches.map(searchTermOf)).toEqual(['13800000001', '1380000000123', '小明 13800000001', ''])
})
