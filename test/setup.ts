import 'fake-indexeddb/auto'
import { webcrypto } from 'node:crypto'
import { IDBFactory } from 'fake-indexeddb'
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
    addEventListener(...listener: Parameters<Window['addEventListener']>) {
      left.push(() => target.removeEventListener(...listener))
      addEventListener.apply(target, listener)
    },
  })
}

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
own(globalThis, { crypto: webcrypto, indexedDB: new IDBFactory(), ResizeObserver: Quiet, IntersectionObserver: Quiet })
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
own(navigator, { userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/126 Mobile' })
own(HTMLElement.prototype, { scrollIntoView() {} })
own(HTMLMediaElement.prototype, { async play() {}, pause() {} })
