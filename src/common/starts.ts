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

/** `v-starts`: plays a video as soon as it appears, muted if the phone doesn't allow sound. */
export const starts: Directive<HTMLVideoElement> = {
  mounted: (video) => void playVideo(video),
}
