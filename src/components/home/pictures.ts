import { reactive } from 'vue'
import { lineBack } from '@/platform/line'

const TRY_AGAIN = 5000

const here = reactive(new Set<string>())
const waiting: string[] = []
let atOnce: Promise<unknown> = Promise.resolve()
let inTurn: Promise<void> | undefined

export const isHere = (picture: string) => here.has(picture)

/** For what a screen begins with: small pictures, side by side. */
export function fetchAtOnce(pictures: string[]) {
  const missing = pictures.filter((picture) => !here.has(picture))
  atOnce = Promise.all([atOnce, ...missing.map(fetchPicture)])
}

/** What somebody may want next comes after those, and before all that is large. */
export function fetchNext(fetchAll: () => Promise<unknown>) {
  atOnce = atOnce.then(fetchAll)
}

/** For a while no more is fetched that nobody looks at yet: somebody waits for something else. */
export function holdPictures(ms: number) {
  atOnce = Promise.all([atOnce, new Promise((resolve) => setTimeout(resolve, ms))])
}

/** Large pictures come after those, one by one, so that the line has room for what the user asks for. */
export function fetchInTurn(picture: string) {
  if (here.has(picture) || waiting.includes(picture)) return
  waiting.push(picture)
  inTurn ??= fetchWaiting()
}

/** Settles when the line is free for pictures that nobody looks at yet. */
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
      void lineBack().then(() => setTimeout(() => fetchInTurn(src), TRY_AGAIN))
    }
    image.src = src
  })
}
