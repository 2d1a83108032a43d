const CACHE_NAME = 'saved'
/** How long after the app's start `saveFile` waits for the service worker, in ms. On iPhones it may never be ready. */
const SERVICE_WORKER_TIMEOUT_MS = 4000
let serviceWorkerReady: Promise<unknown> | undefined
let readyOrTimeout: Promise<unknown> | undefined

export const untilFilesServed = () => serviceWorkerReady

/** Registers the service worker that serves saved files (public/saved.js). */
export function serveSavedFiles() {
  serviceWorkerReady = navigator.serviceWorker?.register('/saved.js').then(
    () => navigator.serviceWorker.ready,
    () => undefined,
  )
  readyOrTimeout = Promise.race([
    serviceWorkerReady,
    new Promise((resolve) => setTimeout(resolve, SERVICE_WORKER_TIMEOUT_MS)),
  ])
  document.addEventListener('error', ({ target }) => void showSaved(target), true)
}
/** Shows a saved picture or video from its file if the service worker hasn't served it. */
async function showSaved(target: EventTarget | null) {
  if (!(target instanceof HTMLImageElement || target instanceof HTMLMediaElement)) return
  const { src } = target
  const file = src.startsWith(`${location.origin}/saved/`) && (await savedFile(src))
  if (file) target.src = URL.createObjectURL(file)
}

/**
 * Returns a URL that also works after a restart. If the phone has deleted the file, a picture is loaded from
 * `sourceUrl`.
 */
export async function saveFile(file: Blob, sourceUrl = ''): Promise<string> {
  const url = `/saved/${crypto.randomUUID()}${sourceUrl && `?from=${encodeURIComponent(sourceUrl)}`}`
  const cache = await caches.open(CACHE_NAME)
  await cache.put(url, new Response(file, { headers: { 'content-type': file.type } }))
  await readyOrTimeout
  return url
}
/** Files that the phone couldn't save, for example because its storage is full. They are lost if the app closes. */
const unsavedFiles = new Map<string, Blob>()
/** Saves a file that the user hasn't sent yet. If that fails, the returned URL works until the app closes. */
export async function saveUnsentFile(file: Blob): Promise<string> {
  const url = await saveFile(file).catch(() => '')
  if (url) return url
  const temporaryUrl = URL.createObjectURL(file)
  unsavedFiles.set(temporaryUrl, file)
  return temporaryUrl
}
export const worksAfterRestart = (url: string) => !unsavedFiles.has(url)

export const savedFile = async (url: string): Promise<Blob | undefined> =>
  unsavedFiles.get(url) ?? (await (await caches.open(CACHE_NAME)).match(url))?.blob()

/** Returns the MIME types of the saved files, by URL. */
export async function savedFiles(): Promise<Map<string, string>> {
  const cache = await caches.open(CACHE_NAME)
  const [requests, files] = await Promise.all([cache.keys(), cache.matchAll()])
  const pathOf = (url: string) => url.slice(location.origin.length)
  return new Map(requests.map(({ url }, index) => [pathOf(url), files[index].headers.get('content-type') ?? '']))
}

export async function removeFile(url: string) {
  if (!unsavedFiles.delete(url)) await (await caches.open(CACHE_NAME)).delete(url)
}
