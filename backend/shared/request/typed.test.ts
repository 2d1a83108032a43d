/*
 * Checks that `typed` trims first, then counts an emoji as one character, not two.
 */
import { expect, test } from 'vitest'
import { typed } from './typed'

test('a text is kept whole or refused, and counted as its field counts', () => {
  const whole = '🙂'.repeat(200)
  expect(typed(` ${whole}\n`, 200)).toBe(whole)
  expect(() => typed(whole + '。', 200)).toThrow('不能超过200字')
})
