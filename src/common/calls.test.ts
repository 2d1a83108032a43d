/*
 * Tests the helpers that keep overlapping requests in order: outdated answers, busy buttons,
 * optimistic toggles and polling. Navigation is mocked so that the tests can show and hide the
 * page themselves, and polling runs on fake timers.
 */
import { expect, test, vi } from 'vitest'
import { latest, poll, toggle, unlessBusy } from './calls'

/**
 * `poll` registers its callbacks through the mocked page, and they land here for the test to call.
 */
const listeners: Record<string, () => void> = {}
vi.mock('@/platform/navigation', () => ({
  currentPage: () => ({
    isShown: true,
    onShow: (listener: () => void) => (listeners.show = listener),
    onHide: (listener: () => void) => (listeners.hide = listener),
    onEnd: () => {},
  }),
}))

test('responses to outdated requests are ignored, also errors, but not those on other topics', async () => {
  const page = {}
  // Each call registers its promise before it waits, so the fourth has replaced the first two by
  // the time they settle. The third has its own topic and isn't affected.
  const answers = [
    latest(page, Promise.resolve('slow')),
    latest(page, Promise.reject(new Error('too late'))),
    latest(page, Promise.resolve('a row'), 'row'),
    latest(page, Promise.resolve('newest')),
  ]
  expect(await Promise.all(answers)).toEqual([undefined, undefined, 'a row', 'newest'])
  await expect(latest(page, Promise.reject(new Error('offline')))).rejects.toThrow('offline')
})

test('a button runs one action at a time, and works again after an error', async () => {
  const page = { busy: false }
  const save = vi.fn(() => Promise.reject(new Error('offline')))
  // Not awaited yet, so `busy` is still true when the second call arrives.
  const first = unlessBusy(page, save)
  expect(await unlessBusy(page, save)).toBeUndefined()
  await expect(first).rejects.toThrow('offline')
  expect(save).toHaveBeenCalledOnce()
  expect(page.busy).toBe(false)
})

test('a like is shown immediately and undone after a refusal', async () => {
  const row = { isLike: 0, likes: '7' as string | number }
  const refused = toggle(row, 'isLike', async () => false, { count: 'likes' })
  expect(row).toEqual({ isLike: 1, likes: 8 })
  await refused
  expect(row).toEqual({ isLike: 0, likes: 7 })
  await toggle(row, 'isLike', async () => true, { count: 'likes' })
  expect(row).toEqual({ isLike: 1, likes: 8 })

  const asked: boolean[] = []
  const save = async (on: boolean) => asked.push(on) > 0
  // The taps turn the like off, on and off again before the first save answers. The row then
  // matches what that save sent, so a single request with false is enough.
  const taps = [1, 2, 3].map(() => toggle(row, 'isLike', save, { count: 'likes' }))
  await Promise.all(taps)
  expect([row, asked]).toEqual([{ isLike: 0, likes: 7 }, [false]])
})

test('polls only while the page is shown, and waits for slow responses', async () => {
  vi.useFakeTimers()
  const load = vi.fn(async () => {})
  poll(1000, load)
  await vi.advanceTimersByTimeAsync(2000)
  // One call at once, then one each at 1000 and 2000 ms.
  expect(load).toHaveBeenCalledTimes(3)
  listeners.hide()
  await vi.advanceTimersByTimeAsync(5000)
  expect(load).toHaveBeenCalledTimes(3)
  load.mockReturnValueOnce(new Promise((answer) => setTimeout(answer, 2500)))
  listeners.show()
  // The ticks at 1000 and 2000 ms are skipped while the response takes 2500 ms; the one at 3000 ms
  // makes the fifth call.
  await vi.advanceTimersByTimeAsync(2500)
  expect(load).toHaveBeenCalledTimes(4)
  await vi.advanceTimersByTimeAsync(1000)
  expect(load).toHaveBeenCalledTimes(5)

  // No second request is sent while the first one is waiting for its response.
  load.mockReturnValueOnce(new Promise((answer) => setTimeout(answer, 15_000)))
  // The 15 seconds run from the creation of the promise, half a second before the tick that makes
  // the sixth call. They end between two ticks, so the next one loads again.
  await vi.advanceTimersByTimeAsync(15_000)
  expect(load).toHaveBeenCalledTimes(6)
  await vi.advanceTimersByTimeAsync(1000)
  expect(load).toHaveBeenCalledTimes(7)
})
