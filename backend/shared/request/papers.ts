import { linkSync, readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { Hono } from 'hono'
import { fileResponse } from './files'
import { marks } from '../store/marks'
import type { Person } from './people'
import { fingerprint, personIn } from './sessions'
import { onceStored, table, type Row } from '../store'
import { addressesIn, fileAt, ownFile, removeFile } from './uploads'

/** Pictures of identity cards, licences, certificates, résumés: each by its address, with whoever has uploaded it. */
interface Paper extends Row {
  personId: string
  /** Where everyone can open it, too, when it was made a paper afterwards. */
  open?: string
}
const papers = table<Paper>('papers', 'personId')
const shown = marks('paper')

export const addPaper = (address: string, owner: Person) => papers.add({ id: address, personId: owner.id })

/** Lets someone else see a paper, where a record of its owner allows it. Whoever names another's shows nothing. */
export function showPaper(address: string, ownerId: string, viewerId: string) {
  if (papers.get(address)?.personId === ownerId) shown.set(viewerId, address, true)
}

/** Who else may see papers that change hands with what their owner says today, such as the photos of an album. */
type Rule = (address: string, viewer: Person) => boolean
const rules: Rule[] = []
export const showPapersBy = (rule: Rule) => void rules.push(rule)

export function servePapers(app: Hono) {
  app.get('/uploads/papers/:file{[0-9a-f]{32}\\.\\w+}/:name?', async ({ req }) => {
    const viewer = personIn(req.header('cookie'))
    // As it was given out, with its name encoded.
    const address = new URL(req.url).pathname
    const isOpen =
      viewer &&
      (papers.get(address)?.personId === viewer.id ||
        shown.has(viewer.id, address) ||
        rules.some((mayOpen) => mayOpen(address, viewer)))
    if (!isOpen) return new Response(null, { status: 404 })
    const response = await fileResponse(fileAt(address), req.raw)
    response.headers.set('cache-control', 'private, no-cache')
    return response
  })
}

/** The address of the caller's own paper, else the empty text. Pictures that come with the app stay as they are. */
export function ownPaper(address: unknown, me: Person) {
  const file = ownFile(address)
  return !file.startsWith('/uploads/') || papers.get(file)?.personId === me.id ? file : ''
}

/** The caller's own among several, which come joined by ","; only so many, if named. */
export const ownPapers = (joined: unknown, me: Person, most?: number) =>
  addressesIn(joined)
    .map((address) => ownPaper(address, me))
    .filter(Boolean)
    .slice(0, most)

/** The address of what the caller may show others: their own paper, or what everyone can open; else the empty text. */
export function showable(address: unknown, me: Person) {
  const file = ownFile(address)
  return file.startsWith('/uploads/papers/') ? ownPaper(file, me) : file
}

/** Whether the caller has uploaded this picture as a paper: what comes with the app proves nothing. */
const isOwnPicture = (address: string, me: Person) =>
  papers.get(address)?.personId === me.id && /\.(jpg|png|gif|webp)$/.test(address)

/** Pictures that prove something, which come joined by ","; only so many, if named. */
export const ownProofs = (joined: unknown, me: Person, most?: number) =>
  addressesIn(joined)
    .filter((address) => isOwnPicture(address, me))
    .slice(0, most)

/** Who has uploaded what everyone can open: nobody else may make it their paper, and close it. */
const uploaded = marks('upload')
export const addOpenFile = (address: string, owner: Person) => uploaded.set(owner.id, address, true)

/**
 * Who has uploaded a picture without saying that it is a paper makes it one with this. Empty when there is none. It gets
 * another name: whom it is shown for a while doesn't learn where it stays open.
 */
export function paperOf(picture: string, me: Person): string {
  const [, ending] = /^[0-9a-f]{32}\.(jpg|png|gif|webp)$/.exec(picture) ?? []
  if (!ending) return ''
  const open = `/uploads/${picture}`
  const isOpen = uploaded.has(me.id, open)
  const address = `/uploads/papers/${isOpen ? `${fingerprint(picture).slice(0, 32)}.${ending}` : picture}`
  if (isOpen && !papers.get(address)) {
    // Under both names at once: a copy of large ones would keep everyone waiting. A call that failed may have left one.
    removeFile(address)
    linkSync(fileAt(open), fileAt(address))
    papers.add({ id: address, personId: me.id, open })
  }
  return isOwnPicture(address, me) ? address : ''
}

/** A picture that its owner takes back, wherever its addresses have got to. */
export function removePaper(address: string) {
  const paper = papers.get(address)
  if (!paper) return
  const { personId, open = address.replace('/papers/', '/') } = paper
  papers.remove({ id: address })
  uploaded.set(personId, open, false)
  for (const each of [address, open]) onceStored(() => rmSync(fileAt(each), { force: true }))
}
/** Before an account ends. */
export const removePapers = (personId: string) => papers.find({ personId }).forEach(({ id }) => removePaper(id))

/** Younger files may be about to get their record. */
const HOUR = 3600_000
/** A crash may come between a file and its record: then it opens for nobody, and would outlive its owner's account. */
export function removeLostPapers() {
  const folder = fileAt('/uploads/papers')
  const known = new Set(papers.find().map(({ id }) => fileAt(id)))
  for (const file of readdirSync(folder).map((name) => join(folder, name)))
    if (!known.has(file) && statSync(file).mtimeMs < Date.now() - HOUR) rmSync(file)
}
