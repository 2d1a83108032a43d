/*
 * Mounts a row with `v-hold` next to a plain button and sends both synthetic pointer and click
 * events under fake timers. The call counts show which clicks the directive swallows after a long
 * press and which get through.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, withDirectives } from 'vue'
import { hold } from './hold'

test('lifting the finger after a long press taps nothing, and the next tap counts', async () => {
  vi.useFakeTimers()
  const [onHold, onRowTap, onAnswer] = [vi.fn(), vi.fn(), vi.fn()]
  const page = document.body.appendChild(document.createElement('div'))
  const row = () => withDirectives(h('p', { onClick: onRowTap }), [[hold, onHold]])
  createApp(() => [row(), h('button', { onClick: onAnswer })]).mount(page)
  const [message, answer] = page.children
  const send = (type: string, target: Element, detail = 1) =>
    target.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail }))
  async function longPress(...clicked: Element[]) {
    send('pointerdown', message)
    // 600 ms exceeds the 500 ms of `LONG_PRESS_MS`, so the timer fires before `pointerup` can
    // clear it.
    await vi.advanceTimersByTimeAsync(600)
    send('pointerup', message)
    clicked.forEach((element) => send('click', element))
  }
  // Some phones click the element that is under the finger now, others send no click.
  await longPress(message)
  await longPress(answer)
  await longPress()
  expect([onHold, onRowTap, onAnswer].map(({ mock }) => mock.calls.length)).toEqual([3, 0, 0])
  // The last long press sent no click, so its suppression is still active. This `pointerdown` ends
  // it, and the click counts.
  send('pointerdown', answer)
  send('click', answer)
  await longPress()
  // Keyboards and screen readers send no `pointerdown`.
  send('click', answer, 0)
  expect(onAnswer).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
