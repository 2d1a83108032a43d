import { vi } from 'vitest'

/** Simulates a file cache that contains this file, and a network that returns it. */
export function stubSavedFile(address: string, file: Response) {
  const match = async (requestedUrl: string) => (requestedUrl === address ? file : undefined)
  vi.stubGlobal('caches', { open: async () => ({ put: async () => {}, delete: async () => true, match }) })
  Object.assign(URL, { createObjectURL: () => 'blob:kept' })
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => (call[0] === address ? file : fetch(...call)))
}

export function answerUpload(upload: XMLHttpRequest, responseText: string) {
  Object.assign(upload, { status: 200, responseText })
  upload.onload!(new ProgressEvent('load'))
}

/** Beginning of an MP4 file, which is enough for uploads. */
export const MP4_START = new Uint8Array([0, 0, 0, 8, ...new TextEncoder().encode('ftypisom')])
export const stubSavedVideo = (address: string) =>
  stubSavedFile(address, { ok: true, blob: async () => new Blob([MP4_START]) } as Response)
