import { linkSync, readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { Hono } from 'hono'
import { fileResponse } from './files'
import { marks } from '../store/marks'
import type { Person } from './people'
import { sha256, personByCookies } from './sessions'
import { afterCommit, table, type Row } from '../store'
import { splitUrls, filePathOf, localFile, removeFile } from './uploads'

/** A private document, such as an identity card. Its `id` is its URL. */
interface Paper extends Row {
  personId: string
  /** The public URL of the same file, if it was uploaded publicly first. */
  open?: string
}
const papers = table<Paper>('papers', 'personId')
const sharedPapers = marks('paper')

export const addPaper = (url: string, owner: Person) => papers.add({ id: url, personId: owner.id })

/** Allows another user to see a document. Only works for documents of `ownerId`. */
export function sharePaper(url: string, ownerId: string, viewerId: string) {
  if (papers.get(url)?.personId === ownerId) sharedPapers.set(viewerId, url, true)
}

/** Decides whether a user can see a document of another user, for example a photo in an album. */
type Rule = (url: string, viewer: Person) => boolean
const rules: Rule[] = []
export const sharePapersBy = (rule: Rule) => void rules.push(rule)

export function servePapers(app: Hono) {
  app.get('/uploads/papers/:file{[0-9a-f]{32}\\.\\w+}/:name?', async ({ req }) => {
    const viewer = personByCookies(req.header('cookie'))
    // Keep the URL encoded, as it is in the database.
    const url = new URL(req.url).pathname
    const isOpen =
      viewer &&
      (papers.get(url)?.personId === viewer.id ||
        sharedPapers.has(viewer.id, url) ||
        rules.some((mayOpen) => mayOpen(url, viewer)))
    if (!isOpen) return new Response(null, { status: 404 })
    const response = await fileResponse(filePathOf(url), req.raw)
    response.headers.set('cache-control', 'private, no-cache')
    return response
  })
}

/** Returns the URL if it is the user's own document or a file that comes with the app, else an empty string. */
export function ownPaper(url: unknown, me: Person) {
  const file = localFile(url)
  return !file.startsWith('/uploads/') || papers.get(file)?.personId === me.id ? file : ''
}

/** Returns those of the comma-separated URLs that `ownPaper` accepts, up to `maxCount`. */
export const ownPapers = (joined: unknown, me: Person, maxCount?: number) =>
  splitUrls(joined)
    .map((url) => ownPaper(url, me))
    .filter(Boolean)
    .slice(0, maxCount)

/** Returns the URL if it is public or the user's own document, else an empty string. */
export function publishableFile(url: unknown, me: Person) {
  const file = localFile(url)
  return file.startsWith('/uploads/papers/') ? ownPaper(file, me) : file
}

/** Whether the URL is that of a picture which the user has uploaded as a private document. */
const isOwnPicture = (url: string, me: Person) =>
  papers.get(url)?.personId === me.id && /\.(jpg|png|gif|webp)$/.test(url)

/** Returns those of the comma-separated URLs that are the user's own private pictures, up to `maxCount`. */
export const ownProofs = (joined: unknown, me: Person, maxCount?: number) =>
  splitUrls(joined)
    .filter((url) => isOwnPicture(url, me))
    .slice(0, maxCount)

/** Owners of public files. Only they can turn a file into a private document. */
const openFiles = marks('upload')
export const addOpenFile = (url: string, owner: Person) => openFiles.set(owner.id, url, true)

/** Returns a private URL for a picture that the user has uploaded, else an empty string. */
export function makePrivate(picture: string, me: Person): string {
  const [, ending] = /^[0-9a-f]{32}\.(jpg|png|gif|webp)$/.exec(picture) ?? []
  if (!ending) return ''
  const open = `/uploads/${picture}`
  const isOpen = openFiles.has(me.id, open)
  const url = `/uploads/papers/${isOpen ? `${sha256(picture).slice(0, 32)}.${ending}` : picture}`
  if (isOpen && !papers.get(url)) {
    // Link the file, as copying would block other requests. First remove a link that a failed request may have left.
    removeFile(url)
    linkSync(filePathOf(open), filePathOf(url))
    papers.add({ id: url, personId: me.id, open })
  }
  return isOwnPicture(url, me) ? url : ''
}

export function removePaper(url: string) {
  const paper = papers.get(url)
  if (!paper) return
  const { personId, open = url.replace('/papers/', '/') } = paper
  papers.remove({ id: url })
  openFiles.set(personId, open, false)
  for (const each of [url, open]) afterCommit(() => rmSync(filePathOf(each), { force: true }))
}
export const removePapers = (personId: string) => papers.find({ personId }).forEach(({ id }) => removePaper(id))

/** Minimum age of files without a record before they are deleted, in ms. */
const MIN_AGE_MS = 3600_000
/** Deletes private files without a record in the database, which a crash can leave behind. */
export function removeOrphanedPapers() {
  const folder = filePathOf('/uploads/papers')
  const known = new Set(papers.find().map(({ id }) => filePathOf(id)))
  for (const file of readdirSync(folder).map((name) => join(folder, name)))
    if (!known.has(file) && statSync(file).mtimeMs < Date.now() - MIN_AGE_MS) rmSync(file)
}
