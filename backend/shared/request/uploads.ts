import { randomBytes } from 'node:crypto'
import { mkdirSync, rmSync } from 'node:fs'
import { open, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import Busboy, { type BusboyFileStream } from '@fastify/busboy'
import type { Hono } from 'hono'
import type { FileKind } from 'records/files'
import { fileResponse } from './files'
import { Refusal } from './refusal'
import { countedFor } from '../store/expiring-map'

/** Recognises a file's type by its first bytes, not by its name. */
const fileTypes: [ending: string, kinds: FileKind[], begins: RegExp][] = [
  ['jpg', ['picture'], /^\xff\xd8\xff/],
  ['png', ['picture'], /^\x89PNG/],
  ['gif', ['picture'], /^GIF8/],
  ['webp', ['picture'], /^RIFF....WEBP/s],
  ['wav', ['sound'], /^RIFF....WAVE/s],
  ['m4a', ['sound'], /^\0\0\0.ftypM4A/s],
  // Excludes HEIC and AVIF pictures: they begin like MP4 files, and not all phones can show them.
  ['mp4', ['video', 'sound'], /^\0\0\0.ftyp(?!hei|hev|mif|msf|avi)/s],
  ['webm', ['video', 'sound'], /^.E\xdf\xa3/s],
  ['ogg', ['sound'], /^OggS/],
  ['mp3', ['sound'], /^(ID3|\xff[\xe2-\xff])/],
  ['pdf', ['pdf'], /^%PDF/],
]
const SIGNATURE_LENGTH = 16
const kindNames: Record<FileKind | '', string> = {
  picture: 'JPG、PNG、GIF和WebP图片',
  video: 'MP4和WebM视频',
  sound: '音频',
  pdf: 'PDF文件',
  '': '图片、视频、音频和PDF文件',
}
export const MAX_FILE_MB = 200
/** Maximum size of a user's uploads in 24 hours, in bytes. */
export const MAX_DAILY_BYTES = 10 * 1024 ** 3
export const uploadedBytes = countedFor(24 * 3600_000)

let folder = ''
/** The folder for incomplete uploads. After a crash, the next start deletes its content. */
const incompleteFolder = () => join(folder, 'arriving')
export function openUploads(path: string) {
  folder = path
  rmSync(incompleteFolder(), { recursive: true, force: true })
  for (const path of [incompleteFolder(), join(folder, 'papers'), join(folder, 'films')])
    mkdirSync(path, { recursive: true })
}
export const filePathOf = (url: string) => join(folder, /^\/uploads\/(((papers|films)\/)?[^/]+)/.exec(url)![1])
/** Returns the last part of a PDF's URL, which contains the file's original name. Empty for other files. */
function nameSuffix(extension: string, name = '') {
  const letters = [...name.replace(/\.pdf$/i, '')].slice(0, MAX_NAME_LENGTH)
  return extension === 'pdf' ? `/${encodeURIComponent(letters.join('') || 'document')}.pdf` : ''
}
const MAX_NAME_LENGTH = 40

export const removeFile = (url: string) => rmSync(filePathOf(url), { force: true })

async function writeFile(stream: Readable, path: string, sender: string) {
  const file = await open(path, 'wx')
  try {
    for await (const chunk of stream.iterator({ destroyOnReturn: false })) {
      if (uploadedBytes.add(sender, chunk.length) > MAX_DAILY_BYTES) throw new Refusal('今天上传的文件太多，请明天再试')
      await file.appendFile(chunk)
    }
  } finally {
    await file.close()
  }
}

interface Upload {
  /** The URL of the stored file, without the host. */
  url: string
  isPaper: boolean
  /** The other fields of the form. */
  fields: Record<string, string>
}
/**
 * Decides from the form's fields whether to accept an upload. `url` is set if the sender has chosen the file's name.
 */
type Accept = (fields: Record<string, string>) => { sender: string; url?: string }
/**
 * Stores an uploaded file. The form's fields can say which kind of file is expected (`takes`) and whether it is private
 * (`paper`).
 */
export async function receiveFile(
  request: Request,
  accept: Accept,
  { takes: requiredKind }: { takes?: FileKind } = {},
): Promise<Upload> {
  const temporaryPath = join(incompleteFolder(), randomBytes(16).toString('hex'))
  const fields: Record<string, string> = {}
  let file: BusboyFileStream | undefined
  let name: string | undefined
  let written: Promise<unknown> | undefined
  let chosenUrl: string | undefined
  try {
    const form = new Busboy({
      headers: { 'content-type': request.headers.get('content-type') ?? '' },
      limits: { fileSize: MAX_FILE_MB * 1024 * 1024, files: 1, fields: 10, fieldSize: 1024 },
    })
    form.on('field', (name, value) => void (fields[name] = value))
    form.on('file', (_, stream, filename) => {
      name = filename
      file = stream
      written = (async () => {
        const { sender, url } = accept(fields)
        chosenUrl = url
        await writeFile(stream, temporaryPath, sender)
      })()
      // Read the rest of the form, too. If the connection closed early, the sender wouldn't see the error.
      written.catch(() => stream.resume())
    })
    await pipeline(Readable.fromWeb(request.body as import('node:stream/web').ReadableStream), form)
    await written
    if (!file) throw new Refusal('请选择文件')
    if (file.truncated) throw new Refusal(`文件不能超过${MAX_FILE_MB}MB`)

    const takes = requiredKind ?? ((Object.hasOwn(kindNames, fields.takes) ? fields.takes : '') as FileKind | '')
    const start = await signatureOf(temporaryPath)
    const fileType = fileTypes.find(([, kinds, begins]) => (!takes || kinds.includes(takes)) && begins.test(start))
    if (!fileType) throw new Refusal(`只支持${kindNames[takes]}`)
    const isPaper = Boolean(fields.paper)
    const randomUrl = `/uploads/${isPaper ? 'papers/' : ''}${randomBytes(16).toString('hex')}.${fileType[0]}`
    const url = chosenUrl ?? randomUrl + nameSuffix(fileType[0], name)
    await rename(temporaryPath, filePathOf(url))
    return { url, isPaper, fields }
  } catch (error) {
    file?.destroy()
    const { code = '', syscall } = error as NodeJS.ErrnoException
    if (['ENOSPC', 'EDQUOT'].includes(code)) {
      console.error('The disk is full: an upload was refused.')
      throw new Refusal('存储空间不足，文件没有保存', 507, undefined, 507)
    }
    // System errors are disk errors; others are caused by the upload.
    if (error instanceof Refusal || syscall) throw error
    throw new Refusal('上传失败，请重试')
  } finally {
    await written?.catch(() => {})
    await rm(temporaryPath, { force: true })
  }
}

async function signatureOf(path: string): Promise<string> {
  const file = await open(path)
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(SIGNATURE_LENGTH))
    return buffer.toString('latin1', 0, bytesRead)
  } finally {
    await file.close()
  }
}

const URL_PATTERN = String.raw`\/uploads\/(?:(?:papers\/)?[0-9a-f]{32}\.\w+|films\/)`
const HOST_PATTERN = new RegExp(String.raw`https?:\/\/[^/\s"\\]+(?=${URL_PATTERN})`, 'g')
/** Removes the host from URLs of uploaded files, so that they work wherever the backend is reached from. */
export const removeHosts = (text: string) => text.replace(HOST_PATTERN, '')

/**
 * Returns the URL if it is a path on this server, else an empty string. An external URL would tell its server who opens
 * it, and one with ".." could reach other files.
 */
export const localFile = (url: unknown) =>
  typeof url === 'string' && /^(?!.*\/\.\.(\/|$))\/\w[\w./%!'()*~-]{0,500}$/.test(url) ? url : ''

/** Maximum number of URLs in a list. Checking more would block other requests. */
const MAX_URLS = 50
export const splitUrls = (joined: unknown) => String(joined ?? '').split(',', MAX_URLS)
/** Returns those of the comma-separated URLs that `localFile` accepts, up to `maxCount`. */
export const localFiles = (joined: unknown, maxCount?: number) =>
  splitUrls(joined).map(localFile).filter(Boolean).slice(0, maxCount)

export function serveUploads(app: Hono) {
  app.get('/uploads/:file{[0-9a-f]{32}\\.\\w+}/:name?', ({ req }) =>
    fileResponse(filePathOf(req.path), req.raw, { isPermanent: true }),
  )
}
