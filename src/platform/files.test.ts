/*
 * Checks the fallback for a service worker that never becomes ready: `saveFile` still resolves,
 * and a video that fails to load gets a blob URL instead.
 */
import { expect, test, vi } from 'vitest'
import { saveFile, savedFile, serveSavedFiles } from './files'

test('without the service worker, saved files are kept and shown', async () => {
  vi.useFakeTimers()
  const kept = new Map<string, Response>()
  const shelf = {
    put: async (address: string, file: Response) => void kept.set(location.origin + address, file),
    // The file is stored by path, but the player asks with its full URL, so both are resolved to
    // one key. A response body can be read only once, hence the clone.
    match: async (address: string) => kept.get(new URL(address, location.origin).href)?.clone(),
  }
  vi.stubGlobal('caches', { open: async () => shelf })
  const worker = { register: async () => {}, ready: new Promise(() => {}) }
  Object.defineProperty(navigator, 'serviceWorker', { value: worker, configurable: true })
  Object.assign(URL, { createObjectURL: () => 'blob:film' })
  serveSavedFiles()

  const saving = saveFile(new Blob(['film'], { type: 'video/mp4' }))
  // Passes the 4000 ms limit, which alone lets `saveFile` finish here, as `ready` stays pending.
  await vi.advanceTimersByTimeAsync(5000)
  const address = await saving
  expect(await savedFile(address)).toMatchObject({ type: 'video/mp4' })
  const player = document.body.appendChild(Object.assign(document.createElement('video'), { src: address }))
  player.dispatchEvent(new Event('error'))
  await vi.waitFor(() => expect(player.src).toBe('blob:film'))
})
