import { baseCompile } from '@vue/compiler-core'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as Vue from 'vue'
import { guardTaps } from '../../build/guard-taps'
import { globalClickGuardMixin } from './taps'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A button with this handler on a page that saves and closes. */
function openPage(handler: string) {
  const { code } = baseCompile(`<button @click="${handler}" />`, { nodeTransforms: [guardTaps] })
  const render = Object.assign(new Function('Vue', code)(Vue), { _rc: true })
  const [savePhrase, close] = [vi.fn(), vi.fn()]
  const page = Vue.createApp({
    render,
    mixins: [globalClickGuardMixin],
    data: () => ({ row: 'row' }),
    methods: { savePhrase, close },
  }).mount(document.createElement('div')) as Vue.ComponentPublicInstance & { savePhrase(row: string): void }
  return { page, savePhrase, close, tap: () => page.$el.click() }
}

test.each(['savePhrase', 'savePhrase(row)', '() => savePhrase(row)', 'row && savePhrase(row)'])(
  'a quick second tap does not run "%s" again; a later one and the page itself do',
  (handler) => {
    const { page, savePhrase, tap } = openPage(handler)
    tap()
    tap()
    expect(savePhrase).toHaveBeenCalledOnce()
    if (handler !== 'savePhrase') expect(savePhrase).toHaveBeenCalledWith('row')
    page.savePhrase('row')
    page.savePhrase('row')
    expect(savePhrase).toHaveBeenCalledTimes(3)
    vi.advanceTimersByTime(500)
    tap()
    expect(savePhrase).toHaveBeenCalledTimes(4)
  },
)

test('what is no action runs with each tap', () => {
  const { close, tap } = openPage('close')
  tap()
  tap()
  expect(close).toHaveBeenCalledTimes(2)
})
