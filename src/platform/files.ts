const SHELF = 'saved'
/** How long `saveFile` waits for the service worker after the app's start, in ms. On iPhones it may never be ready. */
const PATIENCE = 4000
let served: Promise<unknown> | undefined
let patience: Promise<unknown> | undefined

/** Resolves when saved files are available by their URLs. */
export const filesServed = () => served

/** Registers the service worker that serves saved files (public/saved.js). */
export function serveSavedFiles() {
  served = navigator.serviceWorker?.register('/saved.js').then(
    () => navigator.serviceWorker.ready,
    () => undefined,
  )
  patience = Promise.race([served, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
  document.addEventListener('error', ({ target }) => void showSaved(target), true)
}
/** Shows a saved picture or video from the file itself if the service worker hasn't served it. */
async function showSaved(target: EventTarget | null) {
  if (!(target instanceof HTMLImageElement || target instanceof HTMLMediaElement)) return
  const { src } = target
  const file = src.startsWith(`${location.origin}/saved/`) && (await savedFile(src))
  if (file) target.src = URL.createObjectURL(file)
}

/**
 * Saves a file on the phone and returns its URL, which also works after a restart. If the phone has deleted the file,
 * the picture is loaded again from `from`.
 */
export async function saveFile(file: Blob, from = ''): Promise<string> {
  const address = `/saved/${crypto.randomUUID()}${from && `?from=${encodeURIComponent(from)}`}`
  const shelf = await caches.open(SHELF)
  await shelf.put(address, new Response(file, { headers: { 'content-type': file.type } }))
  await patience
  return address
}
export const savedFile = async (address: string): Promise<Blob | undefined> =>
  (await (await caches.open(SHELF)).match(address))?.blob()

/** Returns the MIME types of the saved files, by URL. Phones may delete some files to free space. */
export async function savedFiles(): Promise<Map<string, string>> {
  const shelf = await caches.open(SHELF)
  const [requests, files] = await Promise.all([shelf.keys(), shelf.matchAll()])
  const addressOf = (url: string) => url.slice(location.origin.length)
  return new Map(requests.map(({ url }, index) => [addressOf(url), files[index].headers.get('content-type') ?? '']))
}

export async function removeFile(address: string) {
  await (await caches.open(SHELF)).delete(address)
}

export const removeAllFiles = () => caches.delete(SHELF)
