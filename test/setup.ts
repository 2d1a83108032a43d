import 'fake-indexeddb/auto'
import { webcrypto } from 'node:crypto'
import { IDBFactory } from 'fake-indexeddb'
import { afterAll, vi } from 'vitest'
import type { App } from 'vue'
import { follow } from './running'

/** The window is shared, too: what a test file leaves in it, the next one takes away. */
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
      // A page that has gone took its own away, and isn't kept for this.
      const kept = new WeakRef(listener)
      left.push(() => target.removeEventListener(event, kept.deref()!, options))
      addEventListener.call(target, event, listener, options)
    },
  })
}

/** Packages are shared, too: what they remember of a page holds all of its code, and the process would grow by it. */
afterAll(() => {
  for (const place of document.querySelectorAll<Element & { __vue_app__?: App }>('*')) place.__vue_app__?.unmount()
  // Each page that was searched by selectors.
  const inside = Object.getOwnPropertySymbols(document).find(({ description }) => description === 'impl')!
  const { _nwsapi, _nwsapiDontThrow } = Reflect.get(document, inside)
  for (const selectors of [_nwsapi, _nwsapiDontThrow]) selectors?.configure({}, true)
  // Each frame that a page showed.
  Reflect.get(document.defaultView!, '_currentOriginData').windowsInSameOrigin.length = 1
  // What pages still waited for: a cookie remembers its time, and with it the clock.
  vi.clearAllTimers()
  // Each mock: only what resets them all gets at the list.
  const { forEach } = Set.prototype
  Set.prototype.forEach = Set.prototype.clear
  vi.resetAllMocks()
  own(Set.prototype, { forEach })
})

/** What jsdom lacks of a browser. */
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
  // Node's own keeps all who ever listened.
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
/** The phone lies in Suzhou. */
own(navigator, { geolocation: { getCurrentPosition: (tell: (found: object) => void) => tell({ coords }) } })
// Without the last word Vue keeps all that happens, for tools that may come yet.
own(navigator, { userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/126 Mobile jsdom' })
own(HTMLElement.prototype, { scrollIntoView() {} })
own(HTMLMediaElement.prototype, { async play() {}, pause() {} })
