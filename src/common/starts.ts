import type { Directive } from 'vue'

/**
 * `v-starts` on a film that a tap has asked for: it begins as soon as it stands there. Phones allow its sound only while
 * they still deal with that tap; where it comes later, it begins silently.
 */
export const starts: Directive<HTMLVideoElement> = {
  async mounted(film) {
    try {
      await film.play()
    } catch (refusal) {
      if ((refusal as Error).name !== 'NotAllowedError') return
      film.muted = true
      await film.play().catch(() => undefined)
    }
  },
}
