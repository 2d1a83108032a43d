import { toast } from '@/platform/dialogs'
import { chooseVideo, videoDuration } from '@/platform/media'

const MAX_SECONDS = 15

/** Chooses a video from the camera or the album. Shows an error if it is too long. */
export async function chooseFilm(): Promise<File | undefined> {
  const film = await chooseVideo()
  if (!film) return
  const seconds = await videoDuration(film).catch(() => undefined)
  if (seconds && seconds <= MAX_SECONDS) return film
  toast(seconds ? `时长不可超过${MAX_SECONDS}秒` : '此视频无法播放，请换一个')
}
