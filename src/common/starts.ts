import type { Directive } from 'vue'

/** Starts a film, silently where the phone allows no sound. False when it can't be played. */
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
 * `v-starts` on a film that a tap has asked for: it begins as soon as it stands there. Phones allow its sound only while
 * they still deal with that tap; where it comes later, it begins silently.
 */
export const starts: Directive<HTMLVideoElement> = {
  mounted: (film) => void start(film),
}
