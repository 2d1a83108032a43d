/*
 * Checks what `waitUntil` returns when its check succeeds at once, first online and then after an
 * offline start.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { waitUntil } from './connection'

afterEach(() => vi.restoreAllMocks())

test('a phone that was offline has lost its connection, even if the first check succeeds', async () => {
  const check = vi.fn(async () => true)
  expect(await waitUntil(check)).toBe(false)

  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const waiting = waitUntil(check)
  // By now `waitUntil` has read `onLine` and listens for the event.
  onLine.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  expect(await waiting).toBe(true)
  expect(check).toHaveBeenCalledTimes(2)
})
