import { randomBytes } from 'node:crypto'
import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Hono } from 'hono'
import { fileResponse } from './files'

/** What a file is, by how it begins: neither its name nor its sender is asked. */
const beginnings: [ending: string, begins: RegExp][] = [
  ['jpg', /^\xff\xd8\xff/],
  ['png', /^\x89PNG/],
  ['gif', /^GIF8/],
  ['webp', /^RIFF....WEBP/s],
  ['wav', /^RIFF....WAVE/s],
  ['m4a', /^....ftypM4A/s],
  ['mp4', /^....ftyp/s],
  ['webm', /^.E\xdf\xa3/s],
  ['ogg', /^OggS/],
  ['mp3', /^(ID3|\xff[\xe2-\xff])/],
  ['pdf', /^%PDF/],
]
export const MOST_BYTES = 200 * 1024 * 1024

let folder = ''
export const openUploads = (path: string) => void (folder = path)

/** Keeps a picture, sound, video or PDF and gives its path; nothing when it is none of these. */
export async function keepFile(file: unknown): Promise<string | undefined> {
  if (!(file instanceof Blob)) return
  const bytes = Buffer.from(await file.arrayBuffer())
  const start = bytes.toString('latin1', 0, 16)
  const ending = beginnings.find(([, begins]) => begins.test(start))?.[0]
  if (!ending) return
  const name = `${randomBytes(16).toString('hex')}.${ending}`
  await mkdir(folder, { recursive: true })
  await writeFile(join(folder, name), bytes)
  return '/uploads/' + name
}

/** Addresses of kept files are remembered without their host, so they open wherever this backend is reached from. */
export const withoutHost = (text: string) => text.replace(/https?:\/\/[^/\s"\\]+(?=\/uploads\/[0-9a-f]{32}\.\w+)/g, '')

/** The address of a file that lies here, else the empty text: one from elsewhere would tell a stranger who looks at it. */
export const ownFile = (address: unknown) =>
  typeof address === 'string' && /^\/\w[\w./-]{0,200}$/.test(address) ? address : ''

export function serveUploads(app: Hono) {
  app.get('/uploads/:name{[0-9a-f]{32}\\.\\w+}', (context) =>
    fileResponse(join(folder, context.req.param('name')), context.req.raw, { forGood: true }),
  )
}
