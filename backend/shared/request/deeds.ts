import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto'
import type { Person } from './people'
import { fingerprint } from './sessions'
import { between, holding, oneOf, table, tables, together, writings, type Row, type Table } from '../store'

/**
 * What calls were answered that carry a number of their own. Who got no answer calls again with the same number, and reads
 * what they would have read then. Answers may hold secrets: they open by the number only, which isn't kept itself.
 */
interface Deed extends Row {
  name: string
  personId: string
  /** Its session may have ended with it. */
  tokenHash: string
  answer: string
  /** By which other content is told from it. */
  content: string
  /** What stands for it: as long as its person leaves that as it is, the deed is done. */
  records: string[]
  /** Whether it has added these: then they also have to be there still, whoever may remove them. */
  isNew: boolean
  /** All that it has written. */
  written: string[]
  /** Whether the user has changed its records since: the same request runs again then. */
  isChanged?: boolean
}
const deeds = table<Deed>('deeds', 'name', 'personId')
const HOUR = 3600_000
const DAY = 24 * HOUR
/** Far more than wait for an answer, or are gone on without. Each deed is looked through with each new one. */
const MOST = 1000

const lasting = new Set<string>()
/** Records that stand for a deed whatever becomes of all others: what was paid once isn't paid again. */
export const lasts = <T extends Row>({ name }: Table<T>) => void lasting.add(name)
const isLasting = (record: string) => lasting.has(record.split(' ', 1)[0])
const isThere = (record: string) => {
  const [name] = record.split(' ', 1)
  return Boolean(tables.get(name)!.get(record.slice(name.length + 1)))
}

/** What others have answered meanwhile: whoever says the same again may mean another one. */
const answered = table<Row & { record: string; by: string }>('answered_records', 'record')
export function noteAnswered<T extends Row>({ name }: Table<T>, id: string, by: string) {
  answered.remove({ createdAt: between(0, Date.now() - DAY) })
  answered.add({ record: `${name} ${id}`, by })
}

/** Numbers of calls that their callers go on without: they do nothing when they arrive late. */
const closed = table<Row & { mark: string; by: string }>('closed_calls', 'mark', 'by')
/** `by` is a person or a guest's address: nobody fills the table, or pushes out what others have closed. */
export function closeCall(number: string, by: string) {
  if (!number || isClosed(number)) return
  together(() => {
    closed.remove({ createdAt: between(0, Date.now() - DAY) })
    closed.add({ mark: fingerprint(number), by })
    const tooOld = closed.first({ by }, { newest: true, offset: MOST })
    if (tooOld) closed.remove({ id: tooOld.id })
  })
}
export const isClosed = (number: string, by?: string) =>
  Boolean(number && closed.first({ mark: fingerprint(number), by }))

export interface Numbered {
  number: string
  /** What it says, by `contentOf`. */
  content: string
  token: string
  me?: Person
}
/** What could be guessed is no number: it opens an answer. */
export const numberIn = (header = '') => (header.length < 16 ? '' : header)
/** It may hold a password: without the number nobody can guess at it. */
export const contentOf = (number: string, data: unknown) => fingerprint(`content ${number} ${JSON.stringify(data)}`)
const nameOf = (number: string) => fingerprint(`response ${number}`)

const WAY = 'aes-256-gcm'
const [IV, TAG] = [12, 16]
const keyOf = (number: string) => createHash('sha256').update(`answer ${number}`).digest()
function seal(text: string, number: string): string {
  const iv = randomBytes(IV)
  const cipher = createCipheriv(WAY, keyOf(number), iv)
  const sealed = [cipher.update(text, 'utf8'), cipher.final()]
  return Buffer.concat([iv, cipher.getAuthTag(), ...sealed]).toString('base64')
}
function unseal(sealed: string, number: string): string {
  const bytes = Buffer.from(sealed, 'base64')
  const decipher = createDecipheriv(WAY, keyOf(number), bytes.subarray(0, IV))
  decipher.setAuthTag(bytes.subarray(IV, IV + TAG))
  return decipher.update(bytes.subarray(IV + TAG), undefined, 'utf8') + decipher.final('utf8')
}

/** Returns the stored response to a user's request. A request that wasn't done can't run any more. */
export function closeRequest(key: string, { id }: Person): { isDone: boolean; response?: unknown } {
  const done = deeds.first({ name: nameOf(key), personId: id, createdAt: between(Date.now() - DAY, Infinity) })
  if (done) return { isDone: true, response: JSON.parse(unseal(done.answer, key)) }
  closeCall(key, id)
  return { isDone: false }
}

interface Before {
  body: unknown
  /** The call says something else by now: what its first content has done, which this one has not. */
  otherwise?: 'added' | 'changed'
  /** When it was done, where its person may mean another one by now. */
  doneAt?: number
}
/** What the same call was answered within a day, for who made it. */
export function answeredBefore(call: Numbered): Before | undefined {
  const { number, token, me } = call
  if (!number) return
  // A guest is known by nothing else: another password opens no answer to the right one.
  const by = me ? { personId: me.id } : { tokenHash: fingerprint(token), content: call.content }
  const before = deeds.first({ name: nameOf(call.number), ...by, createdAt: between(Date.now() - DAY, Infinity) })
  const isDone = before && !before.isChanged && (!before.isNew || before.records.some(isThere))
  if (!isDone) return
  const { createdAt, written, isNew, personId } = before
  const isSame = before.content === call.content
  const isLongAgo = createdAt < Date.now() - HOUR
  const since = { record: oneOf(written), createdAt: between(createdAt, Infinity) }
  const isAnswered = answered.find(since).some(({ by }) => by !== personId)
  // What only changes a record is simply changed once more.
  if (isSame && isLongAgo && !isNew && !isAnswered) return
  return {
    body: JSON.parse(unseal(before.answer, number)),
    otherwise: isSame ? undefined : isNew ? 'added' : 'changed',
    doneAt: isSame && (isLongAgo || isAnswered) ? createdAt : undefined,
  }
}

/**
 * Keeps an answer, together with what it answers for. Where nothing was changed the question may be asked anew, and so may
 * a deed that its person has undone since: who likes, takes it back and likes again means it.
 */
export function keepAnswer<T>(call: Numbered, body: T): T {
  const written = writings()
  if (!call.number || !written.length) return body
  const { me } = call
  const personId = me?.id ?? String(written.find(({ newOf }) => newOf)?.newOf ?? '')
  const records = written.map(({ record }) => record)
  const added = written.flatMap(({ newOf, record }) => (newOf === personId && isThere(record) ? record : []))
  const paid = added.filter(isLasting)
  deeds.remove({ name: nameOf(call.number), personId })
  for (const { id } of deeds.find({ personId, records: holding(records) })) deeds.change(id, { isChanged: true })
  deeds.remove({ createdAt: between(0, Date.now() - DAY) })
  deeds.add({
    name: nameOf(call.number),
    personId,
    tokenHash: fingerprint(call.token),
    answer: seal(JSON.stringify(body), call.number),
    content: call.content,
    records: [paid, added, records].find(({ length }) => length)!,
    isNew: added.length > 0,
    written: records,
  })
  const tooOld = me && deeds.first({ personId }, { newest: true, offset: MOST })
  if (tooOld) deeds.remove({ id: tooOld.id })
  return body
}
