import 'fake-indexeddb/auto'
import { webcrypto } from 'node:crypto'
import { follow } from './running'

/** What jsdom lacks of a browser. */
const subtle = new Proxy(webcrypto.subtle, {
  get:
    (ciphers, name: 'encrypt') =>
    (...values: Parameters<SubtleCrypto['encrypt']>) =>
      follow(ciphers[name](...values)),
})
Object.defineProperty(webcrypto, 'subtle', { value: subtle })
Object.defineProperty(globalThis, 'crypto', { value: webcrypto })
class Quiet {
  observe() {}
  unobserve() {}
  disconnect() {}
}
Object.assign(globalThis, { ResizeObserver: Quiet, IntersectionObserver: Quiet })
// Plain functions are tested without a browser.
if (typeof window !== 'undefined') {
  Object.assign(window, { scrollTo() {} })
  window.HTMLMediaElement.prototype.play = async () => {}
  window.HTMLMediaElement.prototype.pause = () => {}
  Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 14) Chrome/126 Mobile' })
}
