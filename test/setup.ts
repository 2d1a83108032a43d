import 'fake-indexeddb/auto'
import { webcrypto } from 'node:crypto'
import { IDBFactory } from 'fake-indexeddb'
import { afterAll, vi } from 'vitest'
import type { App } from 'vue'
import { follow } from './running'

/** Test files share the window, so undo the changes of the previous file. */
const shared = window as typeof window & { left?: (() => void)[] }
shared.left?.forEach((undo) => undo())
const left: (() => void)[] = (shared.left = [])
localStorage.clear()
history.replaceState(null, '', '/')
document.body.replaceChildren()

const own = (target: object, values: object) =>
  Object.entries(values).forEach(([name, value]) =>
    Object.defineProperty(target, name, { value, configurable: true, writable: true }),
  )
for (const target of [window, document]) {
  const { addEventListener } = target
  left.push(() => own(target, { addEventListener }))
  own(target, {
    addEventListener(...[event, listener, options]: Parameters<Window['addEventListener']>) {
      // Weak reference, so that closed pages can be garbage collected.
      const kept = new WeakRef(listener)
      left.push(() => target.removeEventListener(event, kept.deref()!, options))
      addEventListener.call(target, event, listener, options)
    },
  })
}

/** Packages are shared, too. Clear their references to pages, or memory would grow with each test file. */
afterAll(() => {
  for (const place of document.querySelectorAll<Element & { __vue_app__?: App }>('*')) place.__vue_app__?.unmount()
  // Clear jsdom's cache of selectors.
  const inside = Object.getOwnPropertySymbols(document).find(({ description }) => description === 'impl')!
  const { _nwsapi, _nwsapiDontThrow } = Reflect.get(document, inside)
  for (const selectors of [_nwsapi, _nwsapiDontThrow]) selectors?.configure({}, true)
  // Remove all frames but the main window from jsdom's list.
  Reflect.get(document.defaultView!, '_currentOriginData').windowsInSameOrigin.length = 1
  // Pending timers keep a reference to the fake clock.
  vi.clearAllTimers()
  // Clear Vitest's list of mocks. The list isn't exported, so clear it while `resetAllMocks` iterates over it.
  const { forEach } = Set.prototype
  Set.prototype.forEach = Set.prototype.clear
  vi.resetAllMocks()
  own(Set.prototype, { forEach })
})

/** Browser features that jsdom lacks. */
const ciphers = webcrypto.subtle
const subtle = new Proxy(ciphers, {
  get:
    (_, name: 'encrypt') =>
    (...values: Parameters<SubtleCrypto['encrypt']>) =>
      follow(ciphers[name](...values)),
})
class Quiet {
  observe() {}
  unobserve() {}
  disconnect() {}
}
left.push(() => own(webcrypto, { subtle: ciphers }))
own(webcrypto, { subtle })
own(globalThis, {
  crypto: webcrypto,
  indexedDB: new IDBFactory(),
  ResizeObserver: Quiet,
  IntersectionObserver: Quiet,
  // Node's version never releases its listeners.
  PerformanceObserver: Quiet,
})
own(URL, { createObjectURL: () => 'blob:', revokeObjectURL() {} })
own(window, {
  scrollTo() {},
  reportError(fault: unknown) {
    queueMicrotask(() => {
      throw fault
    })
  },
})
const coords = { latitude: 31.3009, longitude: 120.5811 }
/** Location of the simulated phone: Suzhou. */
own(navigator, { geolocation: { getCurrentPosition: (tell: (found: object) => void) => tell({ coords }) } })
// "jsdom" in the user agent stops Vue from recording events for its developer tools.
own(navigator, { userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/126 Mobile jsdom' })
own(HTMLElement.prototype, { scrollIntoView() {} })
own(HTMLMediaElement.prototype, { async play() {}, pause() {} })
