import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto'
import type { Person } from './people'
import { fingerprint } from './sessions'
import { between, hasWritten, table, type Row } from '../store'

/**
 * What calls were answered that carry a number of their own. Who got no answer calls again with the same number, and reads
 * what they would have read then. Answers may hold secrets: they open by the number only, which isn't kept itself.
 */
interface Done extends Row {
  deed: string
  by: string
  /** By whom, if the session has ended with it. */
  tokenHash: string
  answer: string
}
const done = table<Done>('deeds', 'deed')
const DAY = 24 * 3600_000

export interface Deed {
  path: string
  number: string
  token: string
  me?: Person
}

const WAY = 'aes-256-gcm'
const [IV, TAG] = [12, 16]
const keyOf = ({ path, number }: Deed) => createHash('sha256').update(`answer ${path} ${number}`).digest()
function seal(text: string, deed: Deed): string {
  const iv = randomBytes(IV)
  const cipher = createCipheriv(WAY, keyOf(deed), iv)
  const sealed = [cipher.update(text, 'utf8'), cipher.final()]
  return Buffer.concat([iv, cipher.getAuthTag(), ...sealed]).toString('base64')
}
function unseal(sealed: string, deed: Deed): string {
  const bytes = Buffer.from(sealed, 'base64')
  const decipher = createDecipheriv(WAY, keyOf(deed), bytes.subarray(0, IV))
  decipher.setAuthTag(bytes.subarray(IV, IV + TAG))
  return decipher.update(bytes.subarray(IV + TAG), undefined, 'utf8') + decipher.final('utf8')
}

/** What the same call was answered within a day, for who made it. */
export function answeredBefore(deed: Deed): { body: unknown } | undefined {
  const { path, number, token, me } = deed
  if (!number) return
  const by = me ? { by: me.id } : { tokenHash: fingerprint(token) }
  const before = done.first({
    deed: fingerprint(`${path} ${number}`),
    ...by,
    createdAt: between(Date.now() - DAY, Infinity),
  })
  return before && { body: JSON.parse(unseal(before.answer, deed)) }
}

/** Together with what it answers for. What has changed nothing may be asked anew, and is answered by what is true then. */
export function keepAnswer<T>(deed: Deed, body: T): T {
  const { path, number, token, me } = deed
  if (!number || !hasWritten()) return body
  done.remove({ createdAt: between(0, Date.now() - DAY) })
  done.add({
    deed: fingerprint(`${path} ${number}`),
    by: me?.id ?? '',
    tokenHash: fingerprint(token),
    answer: seal(JSON.stringify(body), deed),
  })
  return body
}
