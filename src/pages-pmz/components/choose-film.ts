import { toast } from '@/platform/dialogs'
import { chooseVideo, secondsOf } from '@/platform/media'

const MOST_SECONDS = 15

/** Chooses a video from the camera or the album. Shows an error if it is too long. */
export async function chooseFilm(): Promise<File | undefined> {
  const film = await chooseVideo()
  if (!film) return
  const seconds = await secondsOf(film).catch(() => undefined)
  if (seconds && seconds <= MOST_SECONDS) return film
  toast(seconds ? `时长不可超过${MOST_SECONDS}秒` : '此视频无法播放，请换一个')
}
