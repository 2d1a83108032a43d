import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { existsSync, readdirSync, rmSync } from 'node:fs'
import { open } from 'node:fs/promises'
import type { Hono } from 'hono'
import { COVER_ID } from 'records/pmz/video-cover'
import type { Person } from './people'
import { Refusal } from './refusal'
import { fileResponse, streamPart } from './files'
import { personByCookies } from './sessions'
import { afterCommit } from '../store'
import { filePathOf, MAX_FILE_MB, receiveFile } from './uploads'

/** Key that signs permissions to upload videos. They become invalid when the backend restarts. */
const secret = randomBytes(32)
const ACCESS = 'films'
/** How long a permission to upload a video is valid, in ms. */
const VALID_MS = 30 * 60_000
const VIDEOS_PATH = '/uploads/films'
/** Matches a video's name without its prefix (`dir`): the time of the upload, followed by random characters. */
const VIDEO_NAME = /^\d{14}[\w-]{1,60}\.mp4$/

/** Length of the header before the cover image in a video file, in bytes. */
const HEADER_LENGTH = 8 + COVER_ID.length
/** Maximum size of a video's cover image, in bytes. */
const MAX_COVER_BYTES = 1024 * 1024

const signatureOf = (policy: string) => createHmac('sha256', secret).update(policy).digest('base64')

/** Returns a signed permission for the user to upload videos whose names begin with `dir`. */
export function uploadPolicy(site: string, dir: string, { id: sender }: Person) {
  const conditions = [
    ['starts-with', '$key', dir],
    ['content-length-range', 0, MAX_FILE_MB * 1024 * 1024],
  ]
  const expiration = new Date(Date.now() + VALID_MS).toISOString()
  const policy = Buffer.from(JSON.stringify({ expiration, conditions, sender })).toString('base64')
  return { type: 'ALI', host: site + VIDEOS_PATH, dir, policy, accessid: ACCESS, signature: signatureOf(policy) }
}

/** Returns the sender and the URL of an uploaded video. Throws a refusal if the upload isn't allowed. */
function accept({ key = '', policy = '', signature = '', OSSAccessKeyId }: Record<string, string>) {
  const [given, own] = [signature, signatureOf(policy)].map((text) => Buffer.from(text))
  const isSigned = OSSAccessKeyId === ACCESS && given.length === own.length && timingSafeEqual(given, own)
  if (!isSigned) throw new Refusal('SignatureDoesNotMatch')
  const { expiration, conditions, sender } = JSON.parse(Buffer.from(policy, 'base64').toString())
  if (Date.parse(expiration) < Date.now()) throw new Refusal('PolicyExpired')
  const [[, , dir]] = conditions
  const url = `${VIDEOS_PATH}/${key}`
  if (!key.startsWith(dir) || !VIDEO_NAME.test(key.slice(dir.length))) throw new Refusal('InvalidKey')
  if (existsSync(filePathOf(url))) throw new Refusal('FileAlreadyExists')
  return { sender, url }
}

/** Finds the cover image at the end of a video file. */
async function findCover(path: string) {
  const file = await open(path)
  try {
    const { size } = await file.stat()
    const end = Buffer.alloc(Math.min(size, HEADER_LENGTH + MAX_COVER_BYTES))
    await file.read(end, 0, end.length, size - end.length)
    const length = end.length - (end.lastIndexOf('uuid' + COVER_ID) - 4)
    if (length > HEADER_LENGTH && length <= end.length && end.readUInt32BE(end.length - length) === length)
      return { start: size - length + HEADER_LENGTH, end: size - 1 }
  } finally {
    await file.close()
  }
}
/** Positions of cover images in video files, so that each file is only searched once. */
const covers = new Map<string, ReturnType<typeof findCover>>()
function coverOf(path: string) {
  if (!existsSync(path)) return
  const place = covers.get(path) ?? findCover(path)
  covers.set(path, place)
  place.catch(() => covers.delete(path))
  return place
}

/** Decides whether a user can open a video. Guests are `undefined`. */
type Rule = (url: string, viewer?: Person) => boolean
const rules: Rule[] = []
export const limitVideosBy = (rule: Rule) => void rules.push(rule)

export function serveVideoStorage(app: Hono) {
  app.post(VIDEOS_PATH, async (context) => {
    try {
      await receiveFile(context.req.raw, accept, { takes: 'video' })
      return context.body(null, 200)
    } catch (error) {
      if (error instanceof Refusal) return context.text(error.message, error.status === 507 ? 507 : 403)
      throw error
    }
  })
  app.get(`${VIDEOS_PATH}/:file{[\\w-]+\\.mp4}`, async (context) => {
    const { req } = context
    const path = filePathOf(req.path)
    const isPublic = rules.every((mayOpen) => mayOpen(req.path))
    if (!isPublic) {
      const viewer = personByCookies(req.header('cookie'))
      if (!rules.every((mayOpen) => mayOpen(req.path, viewer))) return context.body(null, 404)
    }
    if (!req.query('x-oss-process')?.startsWith('video/snapshot')) {
      return fileResponse(path, req.raw, { isPermanent: isPublic })
    }
    const cover = await coverOf(path)
    if (!cover) return context.body(null, 404)
    return context.body(streamPart(path, cover), 200, {
      'content-type': 'image/jpeg',
      'content-length': String(cover.end + 1 - cover.start),
      'cache-control': isPublic ? 'public, max-age=31536000, immutable' : 'private, no-cache',
    })
  })
}

/** Whether the video exists. In the video storage, its name also has to begin with `dir`. */
export const isStoredVideo = (url: string, dir: string) =>
  (url.startsWith(`${VIDEOS_PATH}/${dir}`) || /^\/uploads\/\w+\.(mp4|webm)$/.test(url)) && existsSync(filePathOf(url))

export function removeVideo(url: string) {
  if (!url.startsWith(`${VIDEOS_PATH}/`)) return
  afterCommit(() => {
    rmSync(filePathOf(url), { force: true })
    covers.delete(filePathOf(url))
  })
}
/** Deletes all videos whose names begin with `dir`. */
export function removeVideos(dir: string) {
  const films = readdirSync(filePathOf(VIDEOS_PATH)).filter((name) => name.startsWith(dir))
  films.forEach((name) => removeVideo(`${VIDEOS_PATH}/${name}`))
}
