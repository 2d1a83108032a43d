import { reactive } from 'vue'
import { untilOnline } from '@/platform/connection'

const RETRY_DELAY_MS = 5000

const loadedPictures = reactive(new Set<string>())
const queuedPictures: string[] = []
let firstDownloads: Promise<unknown> = Promise.resolve()
let queueRun: Promise<void> | undefined

export const isPictureLoaded = (picture: string) => loadedPictures.has(picture)

/** Downloads the small pictures of the first screen in parallel. */
export function preloadPictures(pictures: string[]) {
  const missing = pictures.filter((picture) => !loadedPictures.has(picture))
  firstDownloads = Promise.all([firstDownloads, ...missing.map(fetchPicture)])
}

/** Runs other downloads after the small pictures of the first screen, and before the large ones. */
export function preloadAfterPictures(fetchAll: () => Promise<unknown>) {
  firstDownloads = firstDownloads.then(fetchAll)
}

export function pausePictureQueue(ms: number) {
  firstDownloads = Promise.all([firstDownloads, new Promise((resolve) => setTimeout(resolve, ms))])
}

/** Downloads large pictures one after the other, so that the connection isn't blocked. */
export function queuePicture(picture: string) {
  if (loadedPictures.has(picture) || queuedPictures.includes(picture)) return
  queuedPictures.push(picture)
  queueRun ??= runQueue()
}

export async function untilPicturesLoaded() {
  await firstDownloads
  while (queueRun) await queueRun
}

async function runQueue() {
  while (queuedPictures.length) {
    await firstDownloads
    const next = queuedPictures.shift()!
    if (!loadedPictures.has(next)) await fetchPicture(next)
  }
  queueRun = undefined
}

function fetchPicture(src: string) {
  return new Promise<void>((end) => {
    const image = new Image()
    image.onload = () => end(void loadedPictures.add(src))
    image.onerror = () => {
      end()
      void untilOnline().then(() => setTimeout(() => queuePicture(src), RETRY_DELAY_MS))
    }
    image.src = src
  })
}
