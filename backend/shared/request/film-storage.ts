import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { existsSync, readdirSync, rmSync } from 'node:fs'
import { open } from 'node:fs/promises'
import type { Hono } from 'hono'
import { COVER_ID } from 'records/pmz/film-cover'
import { Refusal } from './area'
import { fileResponse } from './files'
import { onceStored } from '../store'
import { fileAt, MOST_MB, receiveFile } from './uploads'

/**
 * The storage for films: who has a policy of ours sends a film here as a form, under a name of their own. It knows nobody
 * and trusts what is signed. A new start makes old policies void; then a new one is asked for.
 */
const secret = randomBytes(32)
const ACCESS = 'films'
/** So long an upload may take to begin. */
const VALID = 30 * 60_000
const FILMS = '/uploads/films'
/** The time of its upload, and what nobody guesses. */
const NAME = /^\d{14}[\w-]{1,60}\.mp4$/

/** Of a box with an id: size, kind and id. */
const HEAD = 8 + COVER_ID.length

const signatureOf = (policy: string) => createHmac('sha256', secret).update(policy).digest('base64')

/** Lets who has it send films whose names begin with `dir`. */
export function uploadPolicy(site: string, dir: string) {
  const conditions = [
    ['starts-with', '$key', dir],
    ['content-length-range', 0, MOST_MB * 1024 * 1024],
  ]
  const expiration = new Date(Date.now() + VALID).toISOString()
  const policy = Buffer.from(JSON.stringify({ expiration, conditions })).toString('base64')
  return { type: 'ALI', host: site + FILMS, dir, policy, accessid: ACCESS, signature: signatureOf(policy) }
}

/** Where the film of a form goes, if its policy allows that. */
function placeFor({ key = '', policy = '', signature = '', OSSAccessKeyId }: Record<string, string>): string {
  const [given, own] = [signature, signatureOf(policy)].map((text) => Buffer.from(text))
  const isSigned = OSSAccessKeyId === ACCESS && given.length === own.length && timingSafeEqual(given, own)
  if (!isSigned) throw new Refusal('SignatureDoesNotMatch')
  const { expiration, conditions } = JSON.parse(Buffer.from(policy, 'base64').toString())
  if (Date.parse(expiration) < Date.now()) throw new Refusal('PolicyExpired')
  const [[, , dir]] = conditions
  const address = `${FILMS}/${key}`
  if (!key.startsWith(dir) || !NAME.test(key.slice(dir.length))) throw new Refusal('InvalidKey')
  if (existsSync(fileAt(address))) throw new Refusal('FileAlreadyExists')
  return address
}

/** The cover that a film carries (see records/pmz/film-cover.ts). */
async function coverIn(path: string): Promise<Buffer | undefined> {
  const file = await open(path).catch(() => undefined)
  if (!file) return
  try {
    const { size } = await file.stat()
    const head = Buffer.alloc(HEAD)
    for (let at = 0; at + HEAD <= size;) {
      await file.read(head, 0, HEAD, at)
      const short = head.readUInt32BE()
      const length = short === 1 ? Number(head.readBigUInt64BE(8)) : short
      if (length < 8 || at + length > size) return
      if (head.toString('latin1', 4) === 'uuid' + COVER_ID) {
        const cover = Buffer.alloc(length - HEAD)
        await file.read(cover, 0, cover.length, at + HEAD)
        return cover
      }
      at += length
    }
  } finally {
    await file.close()
  }
}

export function serveFilmStorage(app: Hono) {
  app.post(FILMS, async (context) => {
    try {
      await receiveFile(context.req.raw, { takes: 'video', placeFor })
      return context.body(null, 200)
    } catch (error) {
      if (error instanceof Refusal) return context.text(error.message, 403)
      throw error
    }
  })
  app.get(`${FILMS}/:file{[\\w-]+\\.mp4}`, async (context) => {
    const path = fileAt(context.req.path)
    if (!context.req.query('x-oss-process')?.startsWith('video/snapshot')) {
      return fileResponse(path, context.req.raw, { forGood: true })
    }
    const cover = await coverIn(path)
    if (!cover) return context.body(null, 404)
    return context.body(new Uint8Array(cover), 200, {
      'content-type': 'image/jpeg',
      'cache-control': 'public, max-age=31536000, immutable',
    })
  })
}

/** A film that is there, of whoever's names begin with `dir`, or that came by the usual way. */
export const isKeptFilm = (address: string, dir: string) =>
  (address.startsWith(`${FILMS}/${dir}`) || /^\/uploads\/\w+\.(mp4|webm)$/.test(address)) && existsSync(fileAt(address))

/** What nobody shows any more can't be opened any more either. */
export function removeFilm(address: string) {
  if (address.startsWith(`${FILMS}/`)) onceStored(() => rmSync(fileAt(address), { force: true }))
}
/** All whose names begin with `dir`. */
export function removeFilms(dir: string) {
  const films = readdirSync(fileAt(FILMS)).filter((name) => name.startsWith(dir))
  films.forEach((name) => removeFilm(`${FILMS}/${name}`))
}
