import { onScopeDispose } from 'vue'
import { onBroadcast } from '@/common/handover'
import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import type { ChatLog } from './chatLogSocket'
import { mediaOutbox, type OutgoingMedia } from './mediaOutbox'

type Log = ChatLog<'frs'> | ChatLog<'zvra'>

/** A message's `flag` for pictures and recordings, in the business and medical mini-apps. */
export const PICTURE = 2
export const VOICE = 3

/** Asks for the permission first. Returns `undefined` if the user refuses it or cancels. */
export async function choosePicture(from: MediaSource): Promise<File | undefined> {
  return (await askPermission(from)) ? (await chooseImages({ source: [from] }))[0] : undefined
}

const imageSize = (url: string) =>
  new Promise<{ width: number; height: number }>((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = reject
    picture.src = url
  })

interface Options {
  /** Whether only the two participants can open the files. */
  paper?: boolean
  /** Called before a picture or recording is sent. Throws the reason if that isn't possible. */
  check?: () => Promise<void>
}

export function chatMedia(log: Log, { paper, check }: Options = {}) {
  const closed = new Promise<false>((resolve) => onScopeDispose(() => resolve(false), true))
  async function send({ content, duration }: OutgoingMedia): Promise<boolean> {
    await check?.()
    // The message's title contains the user's name, which is loaded with the conversation.
    if (!log.me) return false
    const fields = duration
      ? ({ title: `${log.me.name}发来一段语音`, flag: VOICE, duration } as const)
      : ({ title: `${log.me.name}发来一张图片`, flag: PICTURE, ...(await imageSize(content)) } as const)
    // After the page has closed, `log.send` never resolves. The message then counts as unsent.
    const isSent = await Promise.race([log.send(content, fields, { isUnique: true }), closed])
    if (isSent && !duration) toast('发送成功', { icon: 'success' })
    return isSent
  }
  const outbox = mediaOutbox({ area: log.area, draft: log.draft, paper, send })
  onBroadcast('textArrived', ({ draft, text }) => {
    const sent = draft === log.draft && outbox.list.find(({ content }) => content === text)
    if (sent) outbox.remove(sent)
  })
  return outbox
}
