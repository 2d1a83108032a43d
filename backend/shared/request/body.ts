import type { Context } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { parseJson } from './parse-json'
import { Refusal } from './refusal'
import { personByToken } from './sessions'
import { removeHosts } from './uploads'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each handler checks its values
export type Data = Record<string, any>

const MAX_BYTES = 1024 * 1024
const MAX_GUEST_BYTES = 32 * 1024
export function refuseTooLarge(): never {
  throw new Refusal('内容太大，无法发送')
}
export function refuseUnreadable(): never {
  throw new Refusal('请求有误，请重试')
}

/** Reads the rest of a refused request. Otherwise its sender might not get the response. */
export async function drain({ req }: Context): Promise<Data> {
  await req.raw.body?.pipeTo(new WritableStream()).catch(refuseUnreadable)
  return {}
}

export const isForm = ({ req }: Context) =>
  (req.header('content-type') ?? '').startsWith('application/x-www-form-urlencoded')

/** Returns query and body as one object. */
export async function readData(context: Context): Promise<Data> {
  const maxSize = personByToken(context.req.header('token')) ? MAX_BYTES : MAX_GUEST_BYTES
  if (context.req.url.length > maxSize) refuseTooLarge()
  // `req.query()` is slow for long texts with invalid escapes.
  const { searchParams } = new URL(context.req.url)
  const query = Object.fromEntries([...searchParams].map(([name, text]) => [name, removeHosts(text)]))
  if (context.req.method === 'GET') return query
  await bodyLimit({ maxSize, onError: refuseTooLarge })(context, async () => {})
  const type = context.req.header('content-type') ?? ''
  if (type.startsWith('multipart/form-data'))
    return { ...query, ...(await context.req.parseBody().catch(refuseUnreadable)) }
  const text = removeHosts(await context.req.text().catch(refuseUnreadable))
  if (isForm(context)) return { ...query, ...Object.fromEntries(new URLSearchParams(text)) }
  try {
    const body = parseJson(text)
    if (body && typeof body === 'object' && !Array.isArray(body)) return { ...query, ...body }
    // Long ids would lose digits as numbers.
    return { ...query, text: typeof body === 'number' ? text.trim() : String(body), list: body }
  } catch (error) {
    if (error instanceof Refusal) throw error
    return { ...query, text }
  }
}
