const SHELF = 'saved'
/** So long after the start a file waits for what gives it back. On an iPhone that was left at once it never comes. */
const PATIENCE = 4000
let served: Promise<unknown> | undefined
let patience: Promise<unknown> | undefined

/** Once saved files are given back under their addresses: for what can show a file from elsewhere until then. */
export const filesServed = () => served

/** Starts what gives saved files back under their addresses (public/saved.js). */
export function serveSavedFiles() {
  served = navigator.serviceWorker?.register('/saved.js').then(
    () => navigator.serviceWorker.ready,
    () => undefined,
  )
  patience = Promise.race([served, new Promise((resolve) => setTimeout(resolve, PATIENCE))])
  document.addEventListener('error', ({ target }) => void showSaved(target), true)
}
/** Where nothing gives it back, a picture or a film is shown from the file itself. */
async function showSaved(target: EventTarget | null) {
  if (!(target instanceof HTMLImageElement || target instanceof HTMLMediaElement)) return
  const { src } = target
  const file = src.startsWith(`${location.origin}/saved/`) && (await savedFile(src))
  if (file) target.src = URL.createObjectURL(file)
}

/**
 * Keeps a file on the device. Its address works as the source of a picture, after a restart too; and when the phone has
 * taken it away, if it is told where the picture is `from`.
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
