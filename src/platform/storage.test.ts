/*
 * Makes the browser's storage fail and checks what `safeStorage` still returns and which reason it
 * reports. A mocked `setItem` stands for full storage, a getter that throws for forbidden storage.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { onStorageError, safeStorage } from './storage'

afterEach(() => vi.restoreAllMocks())

test("values that can't be stored are kept until the app ends, and never replaced by older ones", () => {
  const why: string[] = []
  // Each call creates a wrapper with its own memory on the same `localStorage`, like a new start
  // of the app.
  const open = (find = () => localStorage) => safeStorage(find, (reason) => why.push(reason))
  const store = open()
  store.set('draft', 'old')
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  store.set('draft', 'new')
  expect([store.get('draft'), store.keys(), why]).toEqual(['new', ['draft'], ['full']])
  // The failed write has also removed "old", so a new start finds nothing rather than an outdated
  // draft.
  expect(open().get('draft')).toBeNull()

  const forbidden = open(() => {
    throw new DOMException('', 'SecurityError')
  })
  forbidden.set('token', 'x')
  expect([forbidden.get('token'), why.at(-1)]).toEqual(['x', 'refused'])
  forbidden.remove('token')
  expect([forbidden.get('token'), forbidden.keys()]).toEqual([null, []])
})

test('listeners that are added later are informed, too', async () => {
  const { storage } = await import('./storage')
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  // Fails before there is a listener. The reason is kept and passed on by `onStorageError`.
  storage.set('privacyAgreed', true)
  const told = vi.fn()
  onStorageError(told)
  expect(told).toHaveBeenCalledWith('full')
})
