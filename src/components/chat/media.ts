import { uploadFile } from '@/common/upload'
import { confirm, toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import type { ChatLog } from './chatLogSocket'

type Log = ChatLog<'frs'> | ChatLog<'zvra'>

/** Values of `flag` in the business and medical mini-app. */
export const PICTURE = 2
export const VOICE = 3

/** Returns false if the user gives up. */
export async function retryUntilDone(send: () => Promise<boolean>): Promise<boolean> {
  while (!(await send().catch(() => false))) {
    if (!(await confirm({ text: '发送失败，请重试', confirmText: '重试' }))) return false
  }
  return true
}

const imageSize = (url: string) =>
  new Promise<{ width: number; height: number }>((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = reject
    picture.src = url
  })

interface UploadOptions {
  /** Whether only the two participants can open the file. */
  paper?: boolean
}

export async function sendPicture(log: Log, from: MediaSource, { paper }: UploadOptions = {}) {
  if (!(await askPermission(from))) return
  const [file] = await chooseImages({ source: [from] })
  if (!file) return
  let url: string | false | undefined
  await retryUntilDone(async () => {
    url = await log.withUpload('图片发送中…', uploadFile(log.area, file, { takes: 'picture', paper }))
    // `false` is a refusal, which another attempt wouldn't change.
    return url !== undefined
  })
  if (!url) return
  const content = url
  const after = log.lastId()
  const isSent = await retryUntilDone(async () => {
    const size = await imageSize(content)
    return log.send(content, { title: `${log.me?.name}发来一张图片`, flag: PICTURE, ...size }, after)
  })
  if (isSent) toast('发送成功', { icon: 'success' })
}

export interface UploadedVoice {
  content: string
  /** In seconds, such as "3.4". */
  duration: string
  /** The id of the last message before the first attempt to send it. */
  after: string
}
/** Returns `undefined` if the user gives up. */
export async function uploadVoice(log: Log, file: File, seconds: number, { paper }: UploadOptions = {}) {
  let url: string | false | undefined
  await retryUntilDone(async () => {
    const upload = uploadFile(log.area, file, { takes: 'sound', paper, fields: { type: 'audio' } })
    url = await log.withUpload('语音发送中…', upload)
    return Boolean(url)
  })
  if (!url) return
  return { content: url, duration: seconds.toFixed(1), after: log.lastId() } satisfies UploadedVoice
}
export const sendUploadedVoice = (log: Log, { content, duration, after }: UploadedVoice) =>
  retryUntilDone(() => log.send(content, { title: `${log.me?.name}发来一段语音`, flag: VOICE, duration }, after))

export async function sendVoice(log: Log, file: File, seconds: number) {
  const voice = await uploadVoice(log, file, seconds)
  if (voice) await sendUploadedVoice(log, voice)
}
