const SHELF = 'saved'

/** Keeps a file on the device. Its address works as the source of a picture, after a restart too (see public/saved.js). */
export async function saveFile(file: Blob): Promise<string> {
  const address = `/saved/${crypto.randomUUID()}`
  const shelf = await caches.open(SHELF)
  await shelf.put(address, new Response(file, { headers: { 'content-type': file.type } }))
  return address
}

export async function removeFile(address: string) {
  await (await caches.open(SHELF)).delete(address)
}

export function serveSavedFiles() {
  void navigator.serviceWorker?.register('/saved.js').catch(() => undefined)
}
