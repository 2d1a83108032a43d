/*
 * Compiles small templates with the build's own transforms and checks the result. The tap tests
 * mount the compiled buttons together with the mixin that provides $tap, click them under fake
 * timers and count the calls of mocked methods. The last test only searches the generated code for
 * a role.
 */
import { baseCompile } from '@vue/compiler-core'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as Vue from 'vue'
import { guardTaps } from '../../build/guard-taps'
import { makeAccessible } from '../../build/reach-taps'
import { globalClickGuardMixin } from './taps'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * The loop gives two buttons the same handler, which shows whether taps are told apart by element
 * or only by handler.
 */
function openPage(handler: string, modifier = '') {
  const { code } = baseCompile(`<button v-for="key in ['1', '2']" @click${modifier}="${handler}" />`, {
    nodeTransforms: [guardTaps],
  })
  // The compiled code looks up names in a with block. The _rc flag makes Vue pass it the proxy
  // meant for such code.
  const render = Object.assign(new Function('Vue', code)(Vue), { _rc: true })
  const [savePhrase, close] = [vi.fn(), vi.fn()]
  const place = document.createElement('div')
  const page = Vue.createApp({
    render,
    mixins: [globalClickGuardMixin],
    methods: { savePhrase, close },
  }).mount(place) as Vue.ComponentPublicInstance & { savePhrase(key: string): void }
  const [one, two] = place.querySelectorAll('button')
  return { page, savePhrase, close, one, two }
}

test.each([
  'savePhrase',
  'savePhrase(key)',
  '() => savePhrase(key)',
  'key && savePhrase(key)',
  'close(); savePhrase(key)',
])('a fast second tap doesn\'t run "%s" again, but a later one, another element and the page itself do', (handler) => {
  const { page, savePhrase, one, two } = openPage(handler)
  one.click()
  one.click()
  expect(savePhrase).toHaveBeenCalledOnce()
  two.click()
  expect(savePhrase).toHaveBeenCalledTimes(2)
  // Vue calls a handler that is only a method name with the event, so no key can be expected
  // there.
  if (handler !== 'savePhrase') expect(savePhrase.mock.calls).toEqual([['1'], ['2']])
  // Calls from the page's code aren't taps: both count, from 2 to 4.
  page.savePhrase('1')
  page.savePhrase('1')
  expect(savePhrase).toHaveBeenCalledTimes(4)
  // The guard compares with <, so a tap after exactly 500 ms counts again.
  vi.advanceTimersByTime(500)
  one.click()
  expect(savePhrase).toHaveBeenCalledTimes(5)
})

test("every tap counts on elements that allow it, and for methods that aren't actions", () => {
  const keypad = openPage('savePhrase(key)', '.each')
  const others = openPage('close')
  for (const { one } of [keypad, others]) {
    one.click()
    one.click()
  }
  expect(keypad.savePhrase).toHaveBeenCalledTimes(2)
  expect(others.close).toHaveBeenCalledTimes(2)
})

test.each([
  ['<article @click="open">Words<van-icon name="arrow" /></article>', 'button'],
  ['<article @click="open"><p><button @click.stop="call">Call</button></p></article>', 'link'],
  ['<li @click="open"><slot /></li>', 'link'],
  ['<van-field @click="open" />', 'button'],
  ['<div role="radio" @click="open" />', 'radio'],
  ['<div tabindex="-1" @click="open" />', undefined],
])('screen readers describe what a tap does: %s', (template, role) => {
  const { code } = baseCompile(template, { nodeTransforms: [makeAccessible] })
  // Reads the first role in the code; undefined means there is none.
  expect(/role: "(\w+)"/.exec(code)?.[1]).toBe(role)
})
