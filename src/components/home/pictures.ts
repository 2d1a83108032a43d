import { reactive } from 'vue'

const TRY_AGAIN = 5000

const here = reactive(new Set<string>())
let line: Promise<unknown> = Promise.resolve()

export const isHere = (picture: string) => here.has(picture)

/** Large pictures come one after the other, so that the line has room for what the user asks for. */
export function fetchInTurn(picture: string) {
  line = line.then(async () => {
    if (!here.has(picture)) await fetchPicture(picture)
  })
}

function fetchPicture(src: string) {
  return new Promise<void>((end) => {
    const image = new Image()
    image.onload = () => end(void here.add(src))
    image.onerror = () => {
      end()
      setTimeout(() => fetchInTurn(src), TRY_AGAIN)
    }
    image.src = src
  })
}
