import 'fake-indexeddb/auto'
import { webcrypto } from 'node:crypto'
import { IDBFactory } from 'fake-indexeddb'
import { afterAll, expect, vi } from 'vitest'
import type { App } from 'vue'
import { trackWork } from './running'

// With another backend's format, 5 and "5" are equal.
if (process.env.OTHER_FORMATS) {
  const isValue = (value: unknown) => typeof value === 'number' || typeof value === 'string'
  expect.addEqualityTesters([(a, b) => (isValue(a) && isValue(b) ? String(a) === String(b) : undefined)])
}

/** Test files share the window, so undo the changes of the previous file. */
const sharedWindow = window as typeof window & { cleanups?: (() => void)[] }
sharedWindow.cleanups?.forEach((undo) => undo())
const cleanups: (() => void)[] = (sharedWindow.cleanups = [])
localStorage.clear()
history.replaceState(null, '', '/')
document.body.replaceChildren()

const define = (target: object, values: object) =>
  Object.entries(values).forEach(([name, value]) =>
    Object.defineProperty(target, name, { value, configurable: true, writable: true }),
  )
for (const target of [window, document]) {
  const { addEventListener } = target
  cleanups.push(() => define(target, { addEventListener }))
  define(target, {
    addEventListener(...[event, listener, options]: Parameters<Window['addEventListener']>) {
      // Weak reference, so that closed pages can be garbage collected.
      const listenerRef = new WeakRef(listener)
      cleanups.push(() => target.removeEventListener(event, listenerRef.deref()!, options))
      addEventListener.call(target, event, listener, options)
    },
  })
}

/** Removes references to closed pages, or memory would grow with each test file. */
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
  define(Set.prototype, { forEach })
})

const ciphers = webcrypto.subtle
const subtle = new Proxy(ciphers, {
  get:
    (_, name: 'encrypt') =>
    (...values: Parameters<SubtleCrypto['encrypt']>) =>
      trackWork(ciphers[name](...values)),
})
class StubObserver {
  observe() {}
  unobserve() {}
  disconnect() {}
}
cleanups.push(() => define(webcrypto, { subtle: ciphers }))
define(webcrypto, { subtle })
define(globalThis, {
  crypto: webcrypto,
  indexedDB: new IDBFactory(),
  ResizeObserver: StubObserver,
  IntersectionObserver: StubObserver,
  // Node's `PerformanceObserver` never releases its listeners.
  PerformanceObserver: StubObserver,
})
define(URL, { createObjectURL: () => 'blob:', revokeObjectURL() {} })
define(window, {
  scrollTo() {},
  reportError(fault: unknown) {
    queueMicrotask(() => {
      throw fault
    })
  },
})
const coords = { latitude: 31.3009, longitude: 120.5811 }
define(navigator, { geolocation: { getCurrentPosition: (tell: (found: object) => void) => tell({ coords }) } })
// "jsdom" in the user agent stops Vue from recording events for its developer tools.
define(navigator, { userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/126 Mobile jsdom' })
define(HTMLElement.prototype, { scrollIntoView() {} })
// jsdom also returns null, but prints an error.
define(HTMLCanvasElement.prototype, { getContext: () => null })
define(HTMLMediaElement.prototype, { async play() {}, pause() {} })
