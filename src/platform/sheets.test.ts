import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { actionSheet, confirm } from './dialogs'
import { openSheet } from './sheets'

afterEach(() => void vi.useRealTimers())

test.each([
  ['question', () => openSheet({ render: () => h('p', 'How much?') }, {}, { dismissValue: null })],
  ['choice', () => actionSheet(['Delete'])],
])("the second tap of a double tap doesn't close the %s that the first has opened", async (_, open) => {
  vi.useFakeTimers()
  const answered = vi.fn()
  void open().then(answered)
  await vi.advanceTimersByTimeAsync(100)
  expect(document.activeElement?.ariaModal).toBe('true')
  const overlay = [...document.querySelectorAll<HTMLElement>('.van-overlay')].at(-1)!
  overlay.click()
  await vi.advanceTimersByTimeAsync(500)
  expect(answered).not.toHaveBeenCalled()
  overlay.click()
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
  const tapConfirm = () => document.querySelector<HTMLElement>('.van-dialog__confirm')!.click()
  tapConfirm()
  await vi.advanceTimersByTimeAsync(100)
  tapConfirm()
  await vi.advanceTimersByTimeAsync(500)
  expect(answers).toEqual([true])
  tapConfirm()
  await vi.advanceTimersByTimeAsync(0)
  expect(answers).toEqual([true, true])
})
