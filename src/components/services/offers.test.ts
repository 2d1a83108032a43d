/*
 * Checks that `moneyText` treats numbers and numeric strings alike, and accepts 0 as a minimum.
 */
import { expect, test } from 'vitest'
import { moneyText } from './offers'

test.each([
  [0, 5000, '0-5000元'],
  ['0', '5000', '0-5000元'],
  [-1, 5000, '面议'],
  ['-1', '', '面议'],
  [null, null, '面议'],
  ['', '', '面议'],
])('a salary from %o to %o is shown as %s', (low, up, text) => {
  expect(moneyText(low, up)).toBe(text)
})
