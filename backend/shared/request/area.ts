import type { Answer, Asked, Backends } from 'contract'
import type { Context, Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { miniApps, type Area } from 'records/mini-apps'
import { callerOf, siteOf, type Caller } from './device'
import { closeRequest, contentOf, keyIn, storedResponse, storeResponse } from './deeds'
import { withHashes } from './hashes'
import { addOpenFile, addPaper } from './papers'
import { parse } from './parse'
import type { Person } from './people'
import { Refusal } from './refusal'
import { giveCookie, personOf } from './sessions'
import { together, type Row, type Table } from '../store'
import { receiveFile, removeFile, withoutHost } from './uploads'

export { Refusal }

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- what a caller sends is checked by each handler
export type Data = Record<string, any>
export interface Call extends Caller {
  /** Query and body together; a bare text body stands under `text`. */
  data: Data
  me: Person
  token: string
  context: Context
}
type Handler<C> = (call: C) => unknown
type GuestCall = Omit<Call, 'me'> & { me?: Person }

/** Reads what a caller sends, before the handler begins. */
type Take = (context: Context) => Promise<Data>

/** What a handler has to give, by the contract of its path. */
type Answered<Path> = Path extends { bare: infer Data }
  ? Bare<Data>
  : Path extends { map: infer More }
    ? Reply<Answer<Path>, More>
    : Answer<Path> | Reply<Answer<Path>> | (null extends Answer<Path> ? void : never)
/** What takes a while, as reading a picture does, may come later. It writes in a function that it gives at its end. */
type Soon<T> = T | Promise<T | (() => T)>
interface Serve<Paths, C> {
  <Key extends keyof Paths & string>(
    path: Key,
    handler: (call: Omit<C, 'data'> & { data: Asked<Paths[Key]> }) => Soon<Answered<Paths[Key]>>,
    ...take: Paths[Key] extends { form: true } ? ['form'] : [Take?]
  ): void
  /** What serves several mini-apps puts its paths together, which the contract can't check. */
  <Key extends string>(path: string extends Key ? Key : never, handler: Handler<C>, take?: Take): void
}

interface Dialect {
  /** The codes by which callers tell a success, a guest and a refusal. */
  success: number | string
  guest: number | string
  refused?: number
  /** Where they read what is said. */
  words: ('msg' | 'message')[]
}
const business: Dialect = { success: 0, guest: 401, words: ['msg'] }
const dialects: Record<Area, Dialect> = {
  // Some of its pages read the one, some the other.
  vj: { success: 200, guest: 401, words: ['msg', 'message'] },
  vq: { success: 0, guest: '401', words: ['msg'] },
  frs: business,
  dvq: business,
  zvra: business,
  // Here 500 says that there is nothing yet.
  kvr: { success: 200, guest: 401, refused: 400, words: ['msg'] },
  lnq: { success: 200, guest: 401, words: ['message'] },
  pmz: { success: '200', guest: '20004', words: ['message'] },
}

/** An answer with a text of its own, or with a `map` beside the data. */
export class Reply<Data = null, More = undefined> {
  constructor(
    readonly text: string,
    readonly data?: Data,
    readonly map?: More,
    readonly code?: number,
  ) {}
}

/** The data by itself, without code and text. */
export class Bare<Data> {
  constructor(readonly data: Data) {}
}

const paths = new Map<string, (context: Context) => Promise<Response>>()
/** What answers each path, for the test that calls all of them. Those that read files in their own way are not among them. */
export const handlers = new Map<string, Handler<Call>>()

/** Literal segments come before ":names", whichever file declares them. */
export function serveAreas(app: Hono) {
  const plain = (path: string) => path.replace(/:\w+/g, '~')
  for (const key of [...paths.keys()].sort((a, b) => (plain(a) < plain(b) ? -1 : 1))) {
    const [path, method] = key.split(' ')
    if (method) app.on(method, path, paths.get(key)!)
    else app.all(path, paths.get(key)!)
  }
}

/** The method by which a path is asked; of several the first. */
export function methodOf(address: string) {
  const fits = (path: string) => new RegExp(`^${path.replace(/:\w+/g, '[^/]+')}$`).test(`/vaxi-api/${address}`)
  const declared = [...paths.keys()].map((key) => key.split(' '))
  const [, method] =
    declared.find(([path]) => path === `/vaxi-api/${address}`) ?? declared.find(([path]) => fits(path)) ?? []
  return method ?? 'POST'
}

/** What declares paths of a mini-app's backend: what a handler returns is the `data` of a success. */
export function area<Name extends Area>(name: Name) {
  const { root } = miniApps[name]
  const { success, guest, refused = 500, words } = dialects[name]
  const say = (code: number | string, text: string, data?: unknown, map?: unknown) => {
    return { code, ...Object.fromEntries(words.map((field) => [field, text])), data, map }
  }
  function bodyOf(result: unknown) {
    if (result instanceof Bare) return result.data
    if (result instanceof Reply) return say(result.code ?? success, result.text, result.data, result.map)
    return say(success, '操作成功', result ?? null)
  }

  /** "PUT notices" answers this method only; without one a path answers all. */
  function serve(
    path: string,
    handler: Handler<GuestCall>,
    { guests = false, take, drop }: { guests?: boolean; take?: Take | 'form'; drop?: (data: Data) => void } = {},
  ) {
    const [address, method = ''] = path.split(' ').reverse()
    const key = `${root}${address} ${method}`.trim()
    if (paths.has(key)) throw new Error(`Two subjects answer ${key}`)
    if (typeof take !== 'function') handlers.set(key, handler as Handler<Call>)
    const receive = reader(path, take)
    paths.set(key, async (context) => {
      const token = context.req.header('token') ?? ''
      let data: Data = {}
      try {
        const isRead = guests || Boolean(personOf(token))
        data = isRead ? await receive(context) : await letGo(context)
        const idempotencyKey = keyIn(context.req.header('idempotency-key'))
        // Payments still close and ask in one request.
        const [closes, payer] = [keyIn(context.req.header('closes-key')), personOf(token)]
        if (closes && payer) together(() => closeRequest(closes, payer))
        const content =
          isRead && idempotencyKey && closes !== idempotencyKey ? contentOf(idempotencyKey, [key, data]) : ''
        const run = (work: (me?: Person) => unknown) =>
          together(() => {
            const me = personOf(token)
            const request = { key: idempotencyKey, content, token, me }
            const stored = storedResponse(request)
            if (stored?.body) return stored.body
            // Also before the second part of slow requests: the session may have ended.
            if (!me && !guests) throw new Refusal('请先登录', guest)
            if (stored) throw new Refusal('这次操作已取消')
            const result = work(me)
            if (result instanceof Promise) return result
            const body = bodyOf(result)
            storeResponse(request, body)
            return body
          })
        const body = await withHashes(() =>
          run((me) => {
            if (me) giveCookie(token, context)
            const result = handler({ ...callerOf(context), data, me, token, context })
            if (!(result instanceof Promise)) return result
            return result.then((late) => (typeof late === 'function' ? run(() => late()) : bodyOf(late)))
          }),
        )
        return context.json(body)
      } catch (error) {
        drop?.(data)
        if (!(error instanceof Refusal)) throw error
        context.status(error.status)
        return context.json(say(error.code ?? refused, error.message, undefined, error.map))
      }
    })
  }
  const open = (path: string, handler: Handler<GuestCall>, take?: Take | 'form') =>
    serve(path, handler, { guests: true, take })
  const on = (path: string, handler: Handler<Call>, take?: Take | 'form') =>
    serve(path, handler as Handler<GuestCall>, { take })
  return {
    name,
    /** Answers guests too. */
    open: open as Serve<Backends[Name], GuestCall>,
    on: on as Serve<Backends[Name], Call>,
    /** Keeps the file that comes in the field "file"; `shape` tells where its address stands in the answer. */
    upload(path: string, shape: (url: string) => unknown = (url) => url) {
      const handler: Handler<GuestCall> = ({ data: { address, isPaper }, me, context }) => {
        if (isPaper) addPaper(address, me!)
        else addOpenFile(address, me!)
        return shape(new URL(address, siteOf(context)).href)
      }
      serve(path, handler, {
        take: (context) => receiveFile(context.req.raw),
        drop: ({ address }) => void (address && removeFile(address)),
      })
    },
  }
}
export type Paths = ReturnType<typeof area>

/** The caller's own record with this id. Anyone else's is refused as if there were none. */
export function mine<T extends Row & { personId: string }>(table: Table<T>, id: unknown, me: Person): T {
  const row = table.get(String(id))
  if (row?.personId !== me.id) throw new Refusal('记录不存在或已删除')
  return row
}

/** Page and size, in the spellings that callers have for them. */
const PAGE = ['_p_no', '_P_no', 'p_no', 'pageNo', 'pageNum', 'currentPage', 'page']
const SIZE = ['_p_size', '_p_no_size', 'p_size', 'pageSize', 'limit', 'size']
const LAST_PAGE = 1e9
/** More than anyone has, or reads at once. */
const WHOLE = 1000
/** Of a call whose body is a list of them. What is done to some of them only would pass for done to all. */
export function idsIn({ list }: Data): string[] {
  if (!Array.isArray(list)) return []
  return list.length > WHOLE ? tooLarge() : list.map(String)
}

/** One page of a list, for `find(match, { ...portion(data) })` and for `slice`; the list to who names neither page nor size. */
export function portion(data: Data) {
  const read = (names: string[], otherwise: number) =>
    Math.floor(Number(names.map((name) => data[name]).find((value) => Number(value) > 0))) || otherwise
  if (!read([...PAGE, ...SIZE], 0)) return { limit: WHOLE, offset: 0 }
  const limit = Math.min(read(SIZE, 10), 100)
  return { limit, offset: (Math.min(read(PAGE, 1), LAST_PAGE) - 1) * limit }
}
/** The same page of rows that are put together in memory. */
export function pageOf<T>(rows: T[], data: Data): T[] {
  const { limit, offset } = portion(data)
  return rows.slice(offset, offset + limit)
}

/** What strangers send fills no memory. It has to come to its end, or the answer would get lost on a slow line. */
async function letGo(context: Context): Promise<Data> {
  await context.req.raw.body?.pipeTo(new WritableStream()).catch(unreadable)
  return {}
}
/** What makes no sense or breaks off is the caller's fault, not ours. */
function unreadable(): never {
  throw new Refusal('请求有误，请重试')
}

const MOST_BYTES = 1024 * 1024
const MOST_BYTES_OF_GUESTS = 32 * 1024
function tooLarge(): never {
  throw new Refusal('内容太大，无法发送')
}
const FORM = 'application/x-www-form-urlencoded'
const isForm = ({ req }: Context) => (req.header('content-type') ?? '').startsWith(FORM)
/** Another backend wouldn't read a body in the wrong encoding either, so a slip shows at once. */
const reader =
  (path: string, take: Take | 'form' = read): Take =>
  async (context) => {
    const isHeld = path.includes(' ') && !path.startsWith('GET ')
    if (isHeld && isForm(context) !== (take === 'form')) unreadable()
    return take === 'form' ? read(context) : take(context)
  }

/** What a caller sends, of a size that nobody can fill the memory with. */
export async function read(context: Context): Promise<Data> {
  const query = Object.fromEntries(Object.entries(context.req.query()).map(([name, text]) => [name, withoutHost(text)]))
  if (context.req.method === 'GET') return query
  const maxSize = personOf(context.req.header('token')) ? MOST_BYTES : MOST_BYTES_OF_GUESTS
  await bodyLimit({ maxSize, onError: tooLarge })(context, async () => {})
  const type = context.req.header('content-type') ?? ''
  if (type.startsWith('multipart/form-data')) return { ...query, ...(await context.req.parseBody().catch(unreadable)) }
  const text = withoutHost(await context.req.text().catch(unreadable))
  if (isForm(context)) {
    return { ...query, ...Object.fromEntries(new URLSearchParams(text)) }
  }
  try {
    const body = parse(text)
    return body && typeof body === 'object' && !Array.isArray(body)
      ? { ...query, ...body }
      : // As a number a long id would lose its end.
        { ...query, text: typeof body === 'number' ? text.trim() : String(body), list: body }
  } catch {
    return { ...query, text }
  }
}
