import type { Area } from 'records/mini-apps'
import { onScopeDispose, reactive } from 'vue'
import { errorMessage, isReported, toastError } from '@/common/responses'
import { onSessionEnd, thisSession } from '@/common/session'
import { uploadFile } from '@/common/upload'
import { drafts } from '@/common/user-storage'
import { toast } from '@/platform/dialogs'
import { removeFile, savedFile, saveUnsentFile, worksAfterRestart } from '@/platform/files'

/** A picture or a recording that hasn't arrived yet. */
export interface OutgoingMedia {
  /** URL of the file on the phone, until it is uploaded. */
  file?: string
  content: string
  /** In seconds, such as "3.4". Only set for recordings. */
  duration?: string
  busy?: boolean
}

const KEY = 'yuyin'
/** Unsent files by conversation. Global, because uploads continue after their page closes. */
const outboxes = new Map<string, OutgoingMedia[]>()
onSessionEnd(() => outboxes.clear())

function openOutbox(draft: string): OutgoingMedia[] {
  const stored = drafts.get<OutgoingMedia[]>(KEY + draft) || []
  const outbox = outboxes.get(draft) ?? reactive(stored.map((media) => ({ ...media, busy: false })))
  outboxes.set(draft, outbox)
  return outbox
}

interface Options {
  area: Area
  /** Key for storing the conversation's unsent files. */
  draft: string
  paper?: boolean
  /** Returns whether the message has arrived. */
  send: (media: OutgoingMedia) => Promise<boolean>
}

/** Uploads and sends pictures and recordings. Unsent ones are stored if possible. */
export function mediaOutbox({ area, draft, paper, send }: Options) {
  const list = openOutbox(draft)
  const isCurrent = thisSession()
  let isClosed = false
  onScopeDispose(() => (isClosed = true), true)

  function store() {
    if (!isCurrent()) return
    const stored = list.filter(({ file }) => !file || worksAfterRestart(file))
    if (stored.length) drafts.set(KEY + draft, stored)
    else drafts.remove(KEY + draft)
  }
  function remove(media: OutgoingMedia) {
    if (!list.includes(media)) return
    list.splice(list.indexOf(media), 1)
    if (media.file) void removeFile(media.file)
    store()
  }
  /** Uploads the file, unless that has already happened. Returns whether the message can be sent. */
  async function upload(media: OutgoingMedia): Promise<boolean> {
    const { file: localUrl } = media
    if (!localUrl) return true
    const file = await savedFile(localUrl)
    if (!file) {
      toast('文件已不在手机上')
      remove(media)
      return false
    }
    const options = media.duration
      ? ({ takes: 'sound', fields: { type: 'audio' } } as const)
      : ({ takes: 'picture' } as const)
    const url = await uploadFile(area, file, { ...options, paper })
    // Keep the file after a refusal, too: its reason may pass, such as an expired login.
    if (!url || !isCurrent()) return false
    Object.assign(media, { file: undefined, content: url })
    store()
    void removeFile(localUrl)
    return true
  }
  async function deliver(media: OutgoingMedia) {
    if (media.busy || !isCurrent()) return
    media.busy = true
    try {
      if (!(await upload(media)) || isClosed) return
      if (await send(media)) remove(media)
      else if (!isClosed) toast('发送失败，请重试')
    } catch (error) {
      if (errorMessage(error) || isReported(error)) toastError(error)
      else toast('发送失败，请重试')
    } finally {
      media.busy = false
    }
  }

  return {
    list,
    remove,
    deliver,
    /** Sends the files one after the other. `seconds` is the length of a recording. */
    async add(files: Blob[], seconds?: number) {
      const urls = await Promise.all(files.map(saveUnsentFile))
      const duration = seconds?.toFixed(1)
      const count = list.push(...urls.map((file) => ({ file, content: '', duration })))
      store()
      for (const media of list.slice(count - files.length)) await deliver(media)
    },
  }
}
export type MediaOutbox = ReturnType<typeof mediaOutbox>
