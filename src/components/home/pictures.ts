import { reactive } from 'vue'

const here = reactive(new Set<string>())
let line: Promise<unknown> = Promise.resolve()

export const isHere = (picture: string) => here.has(picture)

/** Large pictures come one after the other, so that the line has room for what the user asks for. */
export function fetchInTurn(picture: string) {
  if (here.has(picture)) return
  line = line.then(
    () =>
      new Promise<void>((end) => {
        const image = new Image()
        image.onload = () => end(void here.add(picture))
        image.onerror = () => end()
        image.src = picture
      }),
  )
}
