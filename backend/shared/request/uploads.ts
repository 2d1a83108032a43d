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

/** Recognises a file by its first bytes, not by its name. Phones also record sound in video containers. */
const beginnings: [ending: string, kinds: FileKind[], begins: RegExp][] = [
  ['jpg', ['picture'], /^\xff\xd8\xff/],
  ['png', ['picture'], /^\x89PNG/],
  ['gif', ['picture'], /^GIF8/],
  ['webp', ['picture'], /^RIFF....WEBP/s],
  ['wav', ['sound'], /^RIFF....WAVE/s],
  ['m4a', ['sound'], /^\0\0\0.ftypM4A/s],
  // Excludes HEIC and AVIF pictures: they begin like MP4 files, and few phones can show them.
  ['mp4', ['video', 'sound'], /^\0\0\0.ftyp(?!hei|hev|mif|msf|avi)/s],
  ['webm', ['video', 'sound'], /^.E\xdf\xa3/s],
  ['ogg', ['sound'], /^OggS/],
  ['mp3', ['sound'], /^(ID3|\xff[\xe2-\xff])/],
  ['pdf', ['pdf'], /^%PDF/],
]
const LONGEST_BEGINNING = 16
const words: Record<FileKind | '', string> = {
  picture: 'JPG、PNG、GIF和WebP图片',
  video: 'MP4和WebM视频',
  sound: '音频',
  pdf: 'PDF文件',
  '': '图片、视频、音频和PDF文件',
}
export const MAX_FILE_MB = 200
/** Maximum size of the files that a user can upload in 24 hours, in bytes. */
export const MAX_DAILY_BYTES = 10 * 1024 ** 3
/** Uploaded bytes by sender. */
export const uploadedBytes = countedFor(24 * 3600_000)

let folder = ''
/** The folder for incomplete uploads. After a crash, the next start deletes its content. */
const arriving = () => join(folder, 'arriving')
export function openUploads(path: string) {
  folder = path
  rmSync(arriving(), { recursive: true, force: true })
  for (const place of [arriving(), join(folder, 'papers'), join(folder, 'films')]) mkdirSync(place, { recursive: true })
}
/** The path of the file with this URL. */
export const filePathOf = (address: string) => join(folder, /^\/uploads\/(((papers|films)\/)?[^/]+)/.exec(address)![1])
/** Returns the last part of a PDF's URL, which contains the file's own name. Empty for other files. */
function nameBehind(ending: string, name = '') {
  const letters = [...name.replace(/\.pdf$/i, '')].slice(0, LONGEST_NAME)
  return ending === 'pdf' ? `/${encodeURIComponent(letters.join('') || 'document')}.pdf` : ''
}
const LONGEST_NAME = 40

export const removeFile = (address: string) => rmSync(filePathOf(address), { force: true })

/** Writes an incoming file. */
async function keep(arrives: Readable, path: string, sender: string) {
  const file = await open(path, 'wx')
  try {
    for await (const piece of arrives.iterator({ destroyOnReturn: false })) {
      if (uploadedBytes.add(sender, piece.length) > MAX_DAILY_BYTES) throw new Refusal('今天上传的文件太多，请明天再试')
      await file.appendFile(piece)
    }
  } finally {
    await file.close()
  }
}

interface Upload {
  /** The URL of the stored file, without the host. */
  address: string
  isPaper: boolean
}
/**
 * Returns the sender's id and, for files with a name of their own, the URL. Can refuse a file before it is read.
 */
type Accept = (fields: Record<string, string>) => { sender: string; address?: string }
/**
 * Stores the file in the field "file" while it arrives, so that it doesn't fill the memory. The fields before it say
 * which kind of file is expected (`takes`) and whether it is private (`paper`).
 */
export async function receiveFile(
  request: Request,
  accept: Accept,
  { takes: only }: { takes?: FileKind } = {},
): Promise<Upload> {
  const part = join(arriving(), randomBytes(16).toString('hex'))
  const fields: Record<string, string> = {}
  let file: BusboyFileStream | undefined
  let name: string | undefined
  let kept: Promise<unknown> | undefined
  let place: string | undefined
  try {
    const form = new Busboy({
      headers: { 'content-type': request.headers.get('content-type') ?? '' },
      limits: { fileSize: MAX_FILE_MB * 1024 * 1024, files: 1, fields: 10, fieldSize: 1024 },
    })
    form.on('field', (name, value) => void (fields[name] = value))
    form.on('file', (_, stream, filename) => {
      name = filename
      file = stream
      kept = (async () => {
        const { sender, address } = accept(fields)
        place = address
        await keep(stream, part, sender)
      })()
      // Read the rest of the form, too. If the connection closed early, the sender wouldn't see the error.
      kept.catch(() => stream.resume())
    })
    await pipeline(Readable.fromWeb(request.body as import('node:stream/web').ReadableStream), form)
    await kept
    if (!file) throw new Refusal('请选择文件')
    if (file.truncated) throw new Refusal(`文件不能超过${MAX_FILE_MB}MB`)

    const takes = only ?? ((Object.hasOwn(words, fields.takes) ? fields.takes : '') as FileKind | '')
    const start = await beginningOf(part)
    const found = beginnings.find(([, kinds, begins]) => (!takes || kinds.includes(takes)) && begins.test(start))
    if (!found) throw new Refusal(`只支持${words[takes]}`)
    const isPaper = Boolean(fields.paper)
    const ownPlace = `/uploads/${isPaper ? 'papers/' : ''}${randomBytes(16).toString('hex')}.${found[0]}`
    const address = place ?? ownPlace + nameBehind(found[0], name)
    await rename(part, filePathOf(address))
    return { address, isPaper }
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
    await kept?.catch(() => {})
    await rm(part, { force: true })
  }
}

async function beginningOf(path: string): Promise<string> {
  const file = await open(path)
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(LONGEST_BEGINNING))
    return buffer.toString('latin1', 0, bytesRead)
  } finally {
    await file.close()
  }
}

const ADDRESS = String.raw`\/uploads\/(?:(?:papers\/)?[0-9a-f]{32}\.\w+|films\/)`
const HOST = new RegExp(String.raw`https?:\/\/[^/\s"\\]+(?=${ADDRESS})`, 'g')
/** Removes the host from URLs of uploaded files, so that they work wherever the backend is reached from. */
export const removeHosts = (text: string) => text.replace(HOST, '')

/**
 * The URL, if it is a file on this backend; else empty. An external URL would reveal who opens it, and one with ".."
 * could reach other files.
 */
export const localFile = (address: unknown) =>
  typeof address === 'string' && /^(?!.*\/\.\.(\/|$))\/\w[\w./%!'()*~-]{0,500}$/.test(address) ? address : ''

/** Maximum number of URLs in a list, above what any form sends. Each URL is checked, which blocks other requests. */
const MAX_LISTED = 50
/** Splits a list of URLs that is separated by ",". */
export const splitUrls = (joined: unknown) => String(joined ?? '').split(',', MAX_LISTED)
/** Returns the URLs in such a list that are files on this backend, up to `most`. */
export const localFiles = (joined: unknown, most?: number) =>
  splitUrls(joined).map(localFile).filter(Boolean).slice(0, most)

export function serveUploads(app: Hono) {
  app.get('/uploads/:file{[0-9a-f]{32}\\.\\w+}/:name?', ({ req }) =>
    fileResponse(filePathOf(req.path), req.raw, { forGood: true }),
  )
}
