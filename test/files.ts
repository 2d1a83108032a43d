import { vi } from 'vitest'

/** A phone that keeps files, and has this one from the network or its own shelf. */
export function keepFiles(address: string, file: Response) {
  const match = async (asked: string) => (asked === address ? file : undefined)
  vi.stubGlobal('caches', { open: async () => ({ put: async () => {}, delete: async () => true, match }) })
  Object.assign(URL, { createObjectURL: () => 'blob:kept' })
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => (call[0] === address ? file : fetch(...call)))
}

/** An upload is over, and this has come back. */
export function answerUpload(upload: XMLHttpRequest, responseText: string) {
  Object.assign(upload, { status: 200, responseText })
  upload.onload!(new ProgressEvent('load'))
}

/** As a film begins: that much the storages look at. */
const FILM = new Uint8Array([0, 0, 0, 8, ...new TextEncoder().encode('ftypisom')])
/** The same with a film. */
export const keepFilm = (address: string) =>
  keepFiles(address, { ok: true, blob: async () => new Blob([FILM]) } as Response)
