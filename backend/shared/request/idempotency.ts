import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto'
import type { ClosedRequest } from 'contract/vj/requests'
import type { Person } from './people'
import { Refusal } from './refusal'
import { sha256 } from './sessions'
import { between, containing, table, tables, writtenRecords, type Row } from '../store'

/**
 * The response to a request that has changed data. If the response is lost, the app sends the request again with the
 * same idempotency key and gets this one. It may contain secrets, so it is encrypted with the key, which isn't stored.
 */
interface StoredResponse extends Row {
  /** Hash of the key. */
  name: string
  personId: string
  /** Hash of the session token. It identifies the sender of a repeated logout, whose session has already ended. */
  tokenHash?: string
  /** Hash of what was sent. */
  content?: string
  /** The encrypted response. Missing if the request was closed before it arrived. */
  answer?: string
  /** The records that the request has added for its user. If there are none, those that it has changed. */
  records: string[]
  isNew?: boolean
  /**
   * Whether these records have changed since then, so that a retry must not get this response: liking, unliking and
   * liking again has to end in a like.
   */
  isOutdated?: boolean
}
const responses = table<StoredResponse>('deeds', 'name', 'personId')
const DAY = 24 * 3600_000
/** Maximum number of stored responses for each user, as each new request is compared with all of them. */
const MAX = 1000

export interface KeyedRequest {
  key: string
  /** Hash by `contentOf`. Empty if the session has ended, as the body isn't read then. */
  content: string
  token: string
  me?: Person
}
/** Returns the key, or an empty string if it is short enough to be guessed. */
export const keyIn = (header = '') => (header.length < 16 ? '' : header)
/** The hash includes the key, so that nobody can guess a password in the content. */
export const contentOf = (key: string, data: unknown) => sha256(`content ${key} ${JSON.stringify(data)}`)
const nameOf = (key: string) => sha256(`response ${key}`)

const CIPHER = 'aes-256-gcm'
const [IV, TAG] = [12, 16]
const secretOf = (key: string) => createHash('sha256').update(`answer ${key}`).digest()
function encrypt(text: string, key: string): string {
  const iv = randomBytes(IV)
  const cipher = createCipheriv(CIPHER, secretOf(key), iv)
  const encrypted = [cipher.update(text, 'utf8'), cipher.final()]
  return Buffer.concat([iv, cipher.getAuthTag(), ...encrypted]).toString('base64')
}
function decrypt(text: string, key: string): unknown {
  const bytes = Buffer.from(text, 'base64')
  const decipher = createDecipheriv(CIPHER, secretOf(key), bytes.subarray(0, IV))
  decipher.setAuthTag(bytes.subarray(IV, IV + TAG))
  return JSON.parse(decipher.update(bytes.subarray(IV + TAG), undefined, 'utf8') + decipher.final('utf8'))
}

function find(key: string, me?: Person, token?: string): StoredResponse | undefined {
  const tokenHash = token === undefined ? '' : sha256(token)
  return responses
    .find({ name: nameOf(key), createdAt: between(Date.now() - DAY, Infinity) })
    .find((stored) => (me && stored.personId === me.id) || stored.tokenHash === tokenHash)
}
function add(key: string, personId: string, stored: Partial<StoredResponse>) {
  responses.remove({ name: nameOf(key), personId })
  responses.remove({ createdAt: between(0, Date.now() - DAY) })
  responses.add({ name: nameOf(key), personId, records: [], ...stored })
  const oldest = personId && responses.first({ personId }, { newest: true, offset: MAX })
  if (oldest) responses.remove({ id: oldest.id })
}

/** Returns the stored response to a repeated request. Without a `body`, the request was closed and must not run. */
export function storedResponse({ key, content, token, me }: KeyedRequest): { body?: unknown } | undefined {
  const stored = key ? find(key, me, token) : undefined
  if (!stored) return undefined
  if (!stored.answer) return {}
  const isOther = content && stored.content !== content
  // If the user means a new change, the app sends it with a new key.
  if (isOther || stored.isOutdated) throw new Refusal('内容已有变化，请重新提交', undefined, undefined, 422)
  return { body: decrypt(stored.answer, key) }
}

/**
 * Stores the response and which records the request has written. A request that writes nothing can simply run again.
 */
export function storeResponse({ key, content, token, me }: KeyedRequest, body: unknown) {
  const written = writtenRecords()
  if (!key || !written.length) return
  const added = written.filter(({ newOf }) => me && newOf === me.id)
  const records = (added.length ? added : written).map(({ record }) => record)
  if (me) {
    const changed = containing(written.map(({ record }) => record))
    for (const { id } of responses.find({ personId: me.id, records: changed, isOutdated: false }))
      responses.change(id, { isOutdated: true })
  }
  const answer = encrypt(JSON.stringify(body), key)
  const isNew = added.length > 0
  add(key, me?.id ?? '', { tokenHash: sha256(token), content, answer, records, isNew, isOutdated: false })
}

function exists(record: string): boolean {
  const [name, id] = record.split(' ')
  return Boolean(tables.get(name)!.get(id))
}
/**
 * Returns the response to the caller's earlier request with this key. If that request hasn't arrived yet, it won't run
 * any more.
 */
export function closeRequest(key: string, me: Person): ClosedRequest {
  const stored = find(key, me)
  if (!stored) add(key, me.id, {})
  if (!stored?.answer) return { isDone: false }
  responses.change(stored.id, { isOutdated: false })
  // The added records may have been deleted since then.
  const isNew = stored.isNew && stored.records.some(exists)
  return { isDone: true, isNew, response: decrypt(stored.answer, key) }
}
