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

/** What a file is, by how it begins: neither its name nor its sender is asked. Phones record sound in wrappings of videos, too. */
const beginnings: [ending: string, kinds: FileKind[], begins: RegExp][] = [
  ['jpg', ['picture'], /^\xff\xd8\xff/],
  ['png', ['picture'], /^\x89PNG/],
  ['gif', ['picture'], /^GIF8/],
  ['webp', ['picture'], /^RIFF....WEBP/s],
  ['wav', ['sound'], /^RIFF....WAVE/s],
  ['m4a', ['sound'], /^\0\0\0.ftypM4A/s],
  // The pictures that come in this wrapping are drawn by few phones.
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
export const MOST_MB = 200

let folder = ''
/** Files that are still arriving; what a crash has left of them goes with the next start. */
const arriving = () => join(folder, 'arriving')
export function openUploads(path: string) {
  folder = path
  rmSync(arriving(), { recursive: true, force: true })
  for (const place of [arriving(), join(folder, 'papers'), join(folder, 'films')]) mkdirSync(place, { recursive: true })
}
/** Where the file of an address lies, whatever name stands behind it. */
export const fileAt = (address: string) => join(folder, /^\/uploads\/(((papers|films)\/)?[^/]+)/.exec(address)![1])
/** Documents keep their own name as the last part of their address; everything else is seen, not named. */
function nameBehind(ending: string, name = '') {
  const letters = [...name.replace(/\.pdf$/i, '')].slice(0, LONGEST_NAME)
  return ending === 'pdf' ? `/${encodeURIComponent(letters.join('') || 'document')}.pdf` : ''
}
const LONGEST_NAME = 40

export const removeFile = (address: string) => rmSync(fileAt(address), { force: true })

/** Writes a file as it arrives, to its last byte. */
async function keep(arrives: Readable, path: string) {
  const file = await open(path, 'wx')
  try {
    for await (const piece of arrives.iterator({ destroyOnReturn: false })) await file.appendFile(piece)
  } finally {
    await file.close()
  }
}

interface Upload {
  /** A picture, sound, video or PDF; nothing when it was none of these. */
  address: string
  isPaper: boolean
}
/** Gives a file its address by the fields before it, or refuses it before it is read. */
type PlaceFor = (fields: Record<string, string>) => string
/**
 * Keeps the file in the field "file" as it arrives, so that none fills the memory. The fields before it tell what it has
 * to be (`takes`) and whether it is a `paper`.
 */
export async function receiveFile(
  request: Request,
  { takes: only, placeFor }: { takes?: FileKind; placeFor?: PlaceFor } = {},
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
      limits: { fileSize: MOST_MB * 1024 * 1024, files: 1, fields: 10, fieldSize: 1024 },
    })
    form.on('field', (name, value) => void (fields[name] = value))
    form.on('file', (_, stream, filename) => {
      name = filename
      file = stream
      kept = (async () => {
        place = placeFor?.(fields)
        await keep(stream, part)
      })()
      // The rest has to come to its end, too: who is cut off while still sending never reads why.
      kept.catch(() => stream.resume())
    })
    await pipeline(Readable.fromWeb(request.body as import('node:stream/web').ReadableStream), form)
    await kept
    if (!file) throw new Refusal('请选择文件')
    if (file.truncated) throw new Refusal(`文件不能超过${MOST_MB}MB`)

    const takes = only ?? ((Object.hasOwn(words, fields.takes) ? fields.takes : '') as FileKind | '')
    const start = await beginningOf(part)
    const found = beginnings.find(([, kinds, begins]) => (!takes || kinds.includes(takes)) && begins.test(start))
    if (!found) throw new Refusal(`只支持${words[takes]}`)
    const isPaper = Boolean(fields.paper)
    const ownPlace = `/uploads/${isPaper ? 'papers/' : ''}${randomBytes(16).toString('hex')}.${found[0]}`
    const address = place ?? ownPlace + nameBehind(found[0], name)
    await rename(part, fileAt(address))
    return { address, isPaper }
  } catch (error) {
    file?.destroy()
    const { code = '', syscall } = error as NodeJS.ErrnoException
    if (['ENOSPC', 'EDQUOT'].includes(code)) {
      console.error('The disk is full: an upload was refused.')
      throw new Refusal('存储空间不足，文件没有保存', 507, undefined, 507)
    }
    // What fails here is the disk; anything else came broken or was cut off.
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
/** Addresses of kept files are remembered without their host, so they open wherever this backend is reached from. */
export const withoutHost = (text: string) =>
  text.replace(new RegExp(String.raw`https?:\/\/[^/\s"\\]+(?=${ADDRESS})`, 'g'), '')

/**
 * The address of a file that lies here, else the empty text: one from elsewhere would tell a stranger who looks at it, and
 * one that climbs out of its folder would be read.
 */
export const ownFile = (address: unknown) =>
  typeof address === 'string' && /^(?!.*\/\.\.(\/|$))\/\w[\w./%!'()*~-]{0,500}$/.test(address) ? address : ''

/** More than any form takes. Each is looked at, and who sends a hundred thousand would hold up everyone. */
const MOST_LISTED = 50
/** Addresses that come joined by ",". */
export const addressesIn = (joined: unknown) => String(joined ?? '').split(',', MOST_LISTED)
/** Those among them that lie here; only so many, if named. */
export const ownFiles = (joined: unknown, most?: number) =>
  addressesIn(joined).map(ownFile).filter(Boolean).slice(0, most)

export function serveUploads(app: Hono) {
  app.get('/uploads/:file{[0-9a-f]{32}\\.\\w+}/:name?', ({ req }) =>
    fileResponse(fileAt(req.path), req.raw, { forGood: true }),
  )
}
