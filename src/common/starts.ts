import type { Directive } from 'vue'

/** Plays a video, muted if sound isn't allowed. Returns false if it can't be played. */
export async function start(film: HTMLVideoElement): Promise<boolean> {
  try {
    await film.play()
  } catch (refusal) {
    if ((refusal as Error).name !== 'NotAllowedError') return false
    film.muted = true
    return film.play().then(
      () => true,
      () => false,
    )
  }
  return true
}

/**
 * `v-starts`: plays a video when it appears after a tap. Phones only allow sound shortly after the tap; otherwise it
 * starts muted.
 */
export const starts: Directive<HTMLVideoElement> = {
  mounted: (film) => void start(film),
}
