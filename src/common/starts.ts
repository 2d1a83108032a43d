import type { Directive } from 'vue'

/** Plays a video, muted if sound isn't allowed. Returns false if it can't be played. */
export async function playVideo(video: HTMLVideoElement): Promise<boolean> {
  try {
    await video.play()
  } catch (refusal) {
    if ((refusal as Error).name !== 'NotAllowedError') return false
    video.muted = true
    return video.play().then(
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
  mounted: (video) => void playVideo(video),
}
