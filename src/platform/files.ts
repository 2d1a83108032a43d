const SHELF = 'saved'
let served: Promise<unknown> | undefined

/** Starts what gives saved files back under their addresses (public/saved.js). */
export function serveSavedFiles() {
  served = navigator.serviceWorker?.register('/saved.js').then(
    () => navigator.serviceWorker.ready,
    () => undefined,
  )
}

/**
 * Keeps a file on the device. Its address works as the source of a picture, after a restart too; and when the phone has
 * taken it away, if it is told where the picture is `from`.
 */
export async function saveFile(file: Blob, from = ''): Promise<string> {
  await served
  const address = `/saved/${crypto.randomUUID()}${from && `?from=${encodeURIComponent(from)}`}`
  const shelf = await caches.open(SHELF)
  await shelf.put(address, new Response(file, { headers: { 'content-type': file.type } }))
  return address
}

/** What is still there, and of which kind: a phone that is short of room takes files away by itself. */
export async function savedFiles(): Promise<Map<string, string>> {
  const shelf = await caches.open(SHELF)
  const [requests, files] = await Promise.all([shelf.keys(), shelf.matchAll()])
  const addressOf = (url: string) => url.slice(location.origin.length)
  return new Map(requests.map(({ url }, place) => [addressOf(url), files[place].headers.get('content-type') ?? '']))
}

export async function removeFile(address: string) {
  await (await caches.open(SHELF)).delete(address)
}

export const removeAllFiles = () => caches.delete(SHELF)
