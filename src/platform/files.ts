const SHELF = 'saved'
let served: Promise<unknown> | undefined

/** Starts what gives saved files back under their addresses (public/saved.js). */
export function serveSavedFiles() {
  served = navigator.serviceWorker?.register('/saved.js').then(
    () => navigator.serviceWorker.ready,
    () => undefined,
  )
}

/** Keeps a file on the device. Its address works as the source of a picture, after a restart too. */
export async function saveFile(file: Blob): Promise<string> {
  await served
  const address = `/saved/${crypto.randomUUID()}`
  const shelf = await caches.open(SHELF)
  await shelf.put(address, new Response(file, { headers: { 'content-type': file.type } }))
  return address
}

/** What is still there, and of which kind: a phone that is short of room takes files away by itself. */
export async function savedFiles(): Promise<Map<string, string>> {
  const shelf = await caches.open(SHELF)
  const [requests, files] = await Promise.all([shelf.keys(), shelf.matchAll()])
  return new Map(
    requests.map(({ url }, place) => [new URL(url).pathname, files[place].headers.get('content-type') ?? '']),
  )
}

export async function removeFile(address: string) {
  await (await caches.open(SHELF)).delete(address)
}

export const removeAllFiles = () => caches.delete(SHELF)
