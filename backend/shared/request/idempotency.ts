import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto'
import type { ClosedRequest } from 'contract/vj/requests'
import type { Person } from './people'
import { Refusal } from './refusal'
import { sha256 } from './sessions'
import { between, table, tables, writtenRecords, type Row } from '../store'
import { countedFor } from '../store/expiring-map'

/** The response to a request that has changed data, for retries with the same idempotency key. */
interface StoredResponse extends Row {
  /** Hash of the idempotency key. */
  name: string
  personId: string
  /** Hash of the session token. Recognises retries of guests, and of users whose session has ended. */
  tokenHash?: string
  content?: string
  /** The encrypted response. Missing if the app has cancelled the request before it arrived. */
  answer?: string
  /** If `isNew` is set, the user's records that the request has added. Otherwise, all records that it has changed. */
  records: string[]
  /** Hash of these records after the request. Once they have changed, a retry is refused. */
  recordsHash?: string
  isNew?: boolean
  /** Whether `closeRequest` has told the app about changes. A retry gets the response in any case then. */
  isClosed?: boolean
}
const responses = table<StoredResponse>('deeds', 'name', 'personId')
const DAY = 24 * 3600_000
/** Maximum number of stored responses for each user. */
const MAX_RESPONSES = 1000

export interface KeyedRequest {
  key: string
  /** Hash of the request's content. Empty without a key, or if the sender has to log in first. */
  content: string
  token: string
  me?: Person
}
/** Returns the key, or an empty string if it is short enough to be guessed. */
export const validKey = (header = '') => (header.length < 16 ? '' : header)
/** Sorts fields and leaves out empty ones. A restart of the app can change both. */
const withoutFormat = (_: string, value: unknown) => {
  if (!value || typeof value !== 'object' || Array.isArray(value)) return value
  const fields = Object.entries(value).filter(([, content]) => content !== '' && content !== null)
  return Object.fromEntries(fields.sort(([a], [b]) => (a < b ? -1 : 1)))
}
/** The hash includes the key, so that nobody can guess a password in the content. */
export const contentHash = (key: string, data: unknown) =>
  sha256(`content ${key} ${JSON.stringify(data, withoutFormat)}`)
const keyHash = (key: string) => sha256(`response ${key}`)

const CIPHER = 'aes-256-gcm'
const [IV_LENGTH, TAG_LENGTH] = [12, 16]
const encryptionKey = (key: string) => createHash('sha256').update(`answer ${key}`).digest()
function encrypt(text: string, key: string): string {
  const iv = randomBytes(IV_LENGTH)
  const cipher = createCipheriv(CIPHER, encryptionKey(key), iv)
  const encrypted = [cipher.update(text, 'utf8'), cipher.final()]
  return Buffer.concat([iv, cipher.getAuthTag(), ...encrypted]).toString('base64')
}
function decrypt(text: string, key: string): unknown {
  const bytes = Buffer.from(text, 'base64')
  const decipher = createDecipheriv(CIPHER, encryptionKey(key), bytes.subarray(0, IV_LENGTH))
  decipher.setAuthTag(bytes.subarray(IV_LENGTH, IV_LENGTH + TAG_LENGTH))
  return JSON.parse(decipher.update(bytes.subarray(IV_LENGTH + TAG_LENGTH), undefined, 'utf8') + decipher.final('utf8'))
}

/** Fields that change when somebody reads a record or writes in a conversation. They don't count as changes. */
const READING_FIELDS = 'chosenAt heat hits isRead lastAt read seen shares unread unseenBy viewedAt views'.split(' ')
function findRecord(record: string): Row | undefined {
  const [name, ...id] = record.split(' ')
  return tables.get(name)!.get(id.join(' '))
}
const hashRecords = (records: string[]) =>
  sha256(JSON.stringify(records.map(findRecord), (field, value) => (READING_FIELDS.includes(field) ? null : value)))
const hasChanged = ({ records, recordsHash }: StoredResponse) => hashRecords(records) !== recordsHash

function findResponse(key: string, me?: Person, token?: string): StoredResponse | undefined {
  const tokenHash = token === undefined ? '' : sha256(token)
  return responses
    .find({ name: keyHash(key), createdAt: between(Date.now() - DAY, Infinity) })
    .find((stored) => (me && stored.personId === me.id) || stored.tokenHash === tokenHash)
}
function addResponse(key: string, personId: string, stored: Partial<StoredResponse>) {
  responses.remove({ name: keyHash(key), personId })
  responses.remove({ createdAt: between(0, Date.now() - DAY) })
  responses.add({ name: keyHash(key), personId, records: [], ...stored })
  const oldest = personId && responses.first({ personId }, { newest: true, offset: MAX_RESPONSES })
  if (oldest) responses.remove({ id: oldest.id })
}

/** Maximum number of requests with the same key and other content in ten minutes, as they could guess a password. */
const MAX_OTHER_CONTENTS = 5
const otherContents = countedFor(10 * 60_000)

/**
 * Returns the stored response to a retry, or `undefined` if there is none. Throws a refusal if the request was
 * cancelled, has other content, or the records have changed since then.
 */
export function storedResponse({ key, content, token, me }: KeyedRequest): { body: unknown } | undefined {
  const stored = key ? findResponse(key, me, token) : undefined
  if (!stored) return undefined
  if (!stored.answer) throw new Refusal('这次操作已取消')
  const isOtherContent = content && (stored.content !== content || otherContents.of(stored.id) >= MAX_OTHER_CONTENTS)
  if (isOtherContent) otherContents.add(stored.id)
  if (isOtherContent || (!stored.isClosed && hasChanged(stored)))
    throw new Refusal('内容已有变化，请重新提交', undefined, undefined, 422)
  return { body: decrypt(stored.answer, key) }
}

/** Stores the response for a retry. Requests that have changed nothing can simply run again. */
export function storeResponse({ key, content, token, me }: KeyedRequest, body: unknown) {
  const writes = writtenRecords()
  if (!key || !writes.length) return
  const added = writes.filter(({ newOf }) => me && newOf === me.id)
  const records = (added.length ? added : writes).map(({ record }) => record)
  const answer = encrypt(JSON.stringify(body), key)
  const details = { records, recordsHash: hashRecords(records), isNew: added.length > 0 }
  addResponse(key, me?.id ?? '', { tokenHash: sha256(token), content, answer, ...details })
}

/**
 * Returns the response to an earlier request of the caller. If that request hasn't arrived yet, it won't run any more.
 */
export function closeRequest(key: string, me: Person): ClosedRequest {
  const stored = findResponse(key, me)
  if (!stored) addResponse(key, me.id, {})
  if (!stored?.answer) return { isDone: false }
  responses.change(stored.id, { isClosed: true })
  // The added records may have been deleted since then.
  const isNew = stored.isNew && stored.records.some(findRecord)
  return { isDone: true, isNew, hasChanged: hasChanged(stored), response: decrypt(stored.answer, key) }
}
