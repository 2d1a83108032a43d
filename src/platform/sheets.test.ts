import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { ask } from './sheets'

afterEach(() => void vi.useRealTimers())

test('the second tap of a double tap leaves open what the first has opened', async () => {
  vi.useFakeTimers()
  const answered = vi.fn()
  void ask({ render: () => h('p', 'How much?') }, {}, { dismissed: null }).then(answered)
  await vi.advanceTimersByTimeAsync(100)
  const overlay = document.querySelector<HTMLElement>('.van-overlay')!
  overlay.click()
  await vi.advanceTimersByTimeAsync(500)
  expect(answered).not.toHaveBeenCalled()
  overlay.click()
  await vi.advanceTimersByTimeAsync(0)
  expect(answered).toHaveBeenCalledWith(null)
})
