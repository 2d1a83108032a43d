import { reactive } from 'vue'
import { untilOnline } from '@/platform/connection'

const TRY_AGAIN = 5000

const here = reactive(new Set<string>())
const waiting: string[] = []
let atOnce: Promise<unknown> = Promise.resolve()
let inTurn: Promise<void> | undefined

export const isHere = (picture: string) => here.has(picture)

/** Downloads the small pictures of the first screen in parallel. */
export function fetchAtOnce(pictures: string[]) {
  const missing = pictures.filter((picture) => !here.has(picture))
  atOnce = Promise.all([atOnce, ...missing.map(fetchPicture)])
}

/** Runs other downloads after the small pictures of the first screen, and before the large ones. */
export function fetchNext(fetchAll: () => Promise<unknown>) {
  atOnce = atOnce.then(fetchAll)
}

/** Pauses the downloads of large pictures for `ms`. */
export function holdPictures(ms: number) {
  atOnce = Promise.all([atOnce, new Promise((resolve) => setTimeout(resolve, ms))])
}

/** Downloads large pictures one after the other, so that the connection isn't blocked. */
export function fetchInTurn(picture: string) {
  if (here.has(picture) || waiting.includes(picture)) return
  waiting.push(picture)
  inTurn ??= fetchWaiting()
}

/** Resolves when no pictures are being downloaded, so that further downloads can start. */
export async function allHere() {
  await atOnce
  while (inTurn) await inTurn
}

async function fetchWaiting() {
  while (waiting.length) {
    await atOnce
    const next = waiting.shift()!
    if (!here.has(next)) await fetchPicture(next)
  }
  inTurn = undefined
}

function fetchPicture(src: string) {
  return new Promise<void>((end) => {
    const image = new Image()
    image.onload = () => end(void here.add(src))
    image.onerror = () => {
      end()
      void untilOnline().then(() => setTimeout(() => fetchInTurn(src), TRY_AGAIN))
    }
    image.src = src
  })
}
