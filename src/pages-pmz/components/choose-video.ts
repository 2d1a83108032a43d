import { toast } from '@/platform/dialogs'
import { chooseVideo, videoDuration } from '@/platform/media'

const MAX_SECONDS = 15

/** Returns `undefined` if the user cancels, or if the video is too long or can't be played. */
export async function chooseShortVideo(): Promise<File | undefined> {
  const video = await chooseVideo()
  if (!video) return
  const seconds = await videoDuration(video).catch(() => undefined)
  if (seconds && seconds <= MAX_SECONDS) return video
  toast(seconds ? `时长不可超过${MAX_SECONDS}秒` : '此视频无法播放，请换一个')
}
