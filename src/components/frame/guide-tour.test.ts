/*
 * Runs the tour on fake timers and checks its start, its steps, its end and the flag in storage.
 * `beforeEach` clears the flag and gives elements fixed rectangles, and `openTour` mounts the
 * component into a small page. Its `wait`, `start` and `tap` run the due timers and wait for the
 * next render, so that a test can read the text straight after them.
 */
import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, type ComponentPublicInstance } from 'vue'
import { installMembers } from '@/common/members'
import { storage } from '@/platform/storage'
import guideTour, { type GuideStep } from './guide-tour.vue'

const SEEN = 'test_guide_seen'
/**
 * The second target extends the hole down to 320. The note anchored to `#missing` has no element
 * to stand at, and the tests expect its text not to appear.
 */
const step = (target: string, text: string): GuideStep => ({
  targets: [target, { left: 0, top: 300, width: 50, height: 20 }],
  annotations: [
    { type: 'pill', text, action: 'next' },
    { type: 'text', text: 'nowhere', anchor: '#missing' },
  ],
})

beforeEach(() => {
  vi.useFakeTimers()
  storage.remove(SEEN)
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockImplementation(function (this: HTMLElement) {
    return { left: 10, top: 100, width: this.id ? 100 : 375, height: 40 } as DOMRect
  })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

function openTour(...steps: GuideStep[]) {
  document.body.innerHTML = '<div class="page"><i id="first"></i><i id="second"></i><main></main></div>'
  const app = createApp(guideTour, { steps, storageKey: SEEN })
  app.use(createPinia())
  installMembers(app)
  const tour = app.mount('main') as ComponentPublicInstance & { start(): void }
  const wait = async (ms: number) => (await vi.advanceTimersByTimeAsync(ms), nextTick())
  return {
    wait,
    // An empty string means that the tour is open without notes, `undefined` that it is gone.
    shown: () => document.querySelector('.guide-tour')?.textContent?.trim(),
    hole: () => document.querySelector<HTMLElement>('.hole')!.style,
    start: () => (tour.start(), wait(0)),
    tap: () => (document.querySelector<HTMLElement>('.pill')!.click(), wait(500)),
  }
}

test('a tour starts automatically until it was seen, and the page can start it again', async () => {
  const { wait, shown, hole, tap } = openTour(step('#first', 'on'), step('#second', 'done'))
  await wait(600)
  expect(shown()).toBe('on')
  // `#first` and the elements around it all report a top of 100, so the hole starts at 0 when
  // measured from one of them. The fixed rectangle ends at 300 + 20 = 320.
  expect([hole().top, hole().height]).toEqual(['0px', '320px'])
  await tap()
  expect(shown()).toBe('done')
  await tap()
  expect([shown(), storage.get(SEEN)]).toEqual([undefined, true])

  const again = openTour(step('#first', 'on'))
  await again.wait(5000)
  expect(again.shown()).toBeUndefined()
  await again.start()
  expect(again.shown()).toBe('on')
})

test('a missing target ends the tour without marking it as seen', async () => {
  const { wait, shown } = openTour(step('#late', 'on'))
  // The tour starts after 600 ms and gives the target 8 more waits of 300 ms: at 2999 ms it is
  // still open, at 3000 ms it is gone.
  await wait(600 + 8 * 300 - 1)
  expect(shown()).toBe('')
  await wait(1)
  expect([shown(), storage.get(SEEN)]).toEqual([undefined, ''])
})

test('notes are on the side with more space, and lead to the end of the tour', async () => {
  const { wait, shown, tap } = openTour(
    { targets: [{ left: 300, top: 20, width: 60, height: 40 }], lines: ['这里查看', '所有消息'] },
    { targets: [{ left: 10, top: 30, width: 60, height: 4 }], lines: ['这里写新的'] },
  )
  await wait(600)
  const arrow = () => document.querySelector<HTMLImageElement>('.note img')!
  const top = (selector: string) => parseFloat(document.querySelector<HTMLElement>(selector)!.parentElement!.style.top)
  expect(shown()).toBe('这里查看所有消息下一步')
  // `notesBeside` picks this picture for a hole right of the middle with more space above.
  expect(arrow().src).toContain('youxia')
  expect(top('.tip')).toBeLessThan(top('.pill'))
  expect(top('.pill')).toBeLessThan(20)
  await tap()
  expect(shown()).toBe('这里写新的我知道了')
  await tap()
  expect([shown(), storage.get(SEEN)]).toEqual([undefined, true])
})
