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

export async function removeFile(address: string) {
  await (await caches.open(SHELF)).delete(address)
}

export const removeAllFiles = () => caches.delete(SHELF)
