/*
 * Checks which taps count while pop-ups are opening, using fake timers and synthetic clicks on the
 * rendered elements. Each test opens real sheets or dialogs, moves the clock by some milliseconds,
 * taps and then looks at what was answered. The pop-ups are appended to the shared document, so
 * the tests look for the last matching element where earlier ones may remain.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { actionSheet, confirm, toast } from './dialogs'
import { openSheet } from './sheets'

afterEach(() => void vi.useRealTimers())

/** Taps like a finger. */
const touch = (element: Element, clientY = 0) =>
  element.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true, cancelable: true, clientY }))

/**
 * The smallest content that a sheet accepts: its only button emits "answer", which `openSheet`
 * turns into the result.
 */
const question = {
  emits: ['answer'],
  render(this: { $emit(event: string, value: string): void }) {
    return h('button', { onClick: () => this.$emit('answer', 'Yes') }, 'Delete it?')
  },
}
test.each([
  ['question', () => openSheet(question, {}, { dismissValue: null })],
  ['choice', () => actionSheet(['Delete'])],
])('the second tap of a double tap neither answers nor closes the %s that the first has opened', async (_, open) => {
  vi.useFakeTimers()
  const answered = vi.fn()
  void open().then(answered)
  await vi.advanceTimersByTimeAsync(100)
  expect(document.activeElement?.ariaModal).toBe('true')
  const overlay = [...document.querySelectorAll('.van-overlay')].at(-1)!
  // Both taps come 100 ms after opening. The first would choose the button and the second would
  // close the sheet, so either would call `answered` if it counted.
  touch([...document.querySelectorAll('.van-popup button')].at(-1)!)
  touch(overlay)
  await vi.advanceTimersByTimeAsync(500)
  expect(answered).not.toHaveBeenCalled()
  // Messages need no answer.
  toast('Saved')
  await vi.advanceTimersByTimeAsync(100)
  // By now the sheet has been open for 700 ms. The toast is only 100 ms old, but must not block
  // taps again as a new question would.
  touch(overlay)
  // Moves no time, but lets the promise callbacks run.
  await vi.advanceTimersByTimeAsync(0)
  expect(answered).toHaveBeenCalledOnce()
})

test('the second tap of a double tap answers only the first of two questions', async () => {
  vi.useFakeTimers()
  const answers: unknown[] = []
  void confirm({ text: 'Delete it?' })
    .then((isSure) => (answers.push(isSure), confirm({ text: 'Delete it for good?' })))
    .then((isSure) => answers.push(isSure))
  await vi.advanceTimersByTimeAsync(500)
  const tapConfirm = () => touch(document.querySelector('.van-dialog__confirm')!)
  tapConfirm()
  await vi.advanceTimersByTimeAsync(100)
  // Comes 100 ms after the first tap, when the second question has just replaced the first. It
  // must not add another `true`.
  tapConfirm()
  await vi.advanceTimersByTimeAsync(500)
  expect(answers).toEqual([true])
  tapConfirm()
  await vi.advanceTimersByTimeAsync(0)
  expect(answers).toEqual([true, true])
})

test('users who know a pop-up can tap in it before it is fully open', async () => {
  vi.useFakeTimers()
  const pressed = vi.fn()
  const keypad = { render: () => h('button', { onClick: pressed }, '2') }
  // The clock of the tests before may be ahead.
  await vi.advanceTimersByTimeAsync(5000)
  // The position matters below: 600 is 200 px away and counts 150 ms after opening, but 810 is
  // only 10 px away and is taken for the second tap of this one.
  touch(document.body, 800)
  void openSheet(keypad, {})
  await vi.advanceTimersByTimeAsync(50)
  const tapKey = (y: number) => touch([...document.querySelectorAll('.van-popup button')].at(-1)!, y)
  // Belongs to a finger that was on its way before the pop-up opened.
  tapKey(600)
  expect(pressed).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  tapKey(600)
  tapKey(600)
  expect(pressed).toHaveBeenCalledTimes(2)
  // The second tap of a double tap.
  tapKey(810)
  expect(pressed).toHaveBeenCalledTimes(2)
})
