import type { ResponseData, ReceivedData, Backends } from 'contract'
import type { Context, Hono } from 'hono'
import { miniApps, type Area } from 'records/mini-apps'
import { drain, isForm, readData, refuseTooLarge, refuseUnreadable, type Data } from './body'
import { clientOf, originOf, type Client } from './device'
import { contentOf, keyIn, storedResponse, storeResponse } from './idempotency'
import { withHashes } from './hashes'
import { addOpenFile, addPaper } from './papers'
import type { Person } from './people'
import { Refusal } from './refusal'
import { setSessionCookie, personByToken } from './sessions'
import { transaction, type Row, type Table } from '../store'
import { receiveFile, removeFile } from './uploads'

export { Refusal, type Data }

export interface EndpointRequest extends Client {
  /** Query and body. A body that is a string is in `text`, an array in `list`. */
  data: Data
  me: Person
  token: string
  context: Context
}
type Handler<C> = (call: C) => unknown
type GuestRequest = Omit<EndpointRequest, 'me'> & { me?: Person }

/** Reads the data of a request before its handler runs. */
type ReadBody = (context: Context) => Promise<Data>

/** The result of a handler, as the contract defines it for the path. */
type HandlerResult<Path> = Path extends { bare: infer Data }
  ? BareResponse<Data>
  : Path extends { map: infer More }
    ? Reply<ResponseData<Path>, More>
    : ResponseData<Path> | Reply<ResponseData<Path>> | (null extends ResponseData<Path> ? void : never)
/**
 * Slow handlers, such as those that read a picture, return a promise. If they also write data, the promise resolves
 * with a function that writes it.
 */
type MaybePromise<T> = T | Promise<T | (() => T)>
interface AddRoute<AreaApi, C> {
  <Key extends keyof AreaApi & string>(
    path: Key,
    handler: (
      call: Omit<C, 'data'> & { data: ReceivedData<AreaApi[Key]> },
    ) => MaybePromise<HandlerResult<AreaApi[Key]>>,
    ...take: AreaApi[Key] extends { form: true } ? ['form'] : [ReadBody?]
  ): void
  /** For paths that are built at runtime, which the contract can't check. */
  <Key extends string>(path: string extends Key ? Key : never, handler: Handler<C>, take?: ReadBody): void
}

interface Dialect {
  /** Codes for a success, for guests who have to log in, and for a refusal (500 by default). */
  success: number | string
  guest: number | string
  refused?: number
  /** The fields that contain the message. */
  messageFields: ('msg' | 'message')[]
}
const business: Dialect = { success: 0, guest: 401, messageFields: ['msg'] }
const dialects: Record<Area, Dialect> = {
  // Some pages read `msg`, others `message`.
  vj: { success: 200, guest: 401, messageFields: ['msg', 'message'] },
  vq: { success: 0, guest: '401', messageFields: ['msg'] },
  frs: business,
  dvq: business,
  zvra: business,
  // Pages take 500 for "nothing exists yet", so refusals have another code.
  kvr: { success: 200, guest: 401, refused: 400, messageFields: ['msg'] },
  lnq: { success: 200, guest: 401, messageFields: ['message'] },
  pmz: { success: '200', guest: '20004', messageFields: ['message'] },
}

/** A response with its own message, or with a `map` in addition to the data. */
export class Reply<Data = null, More = undefined> {
  constructor(
    readonly text: string,
    readonly data?: Data,
    readonly map?: More,
    readonly code?: number,
  ) {}
}

/** A response without code and message. */
export class BareResponse<Data> {
  constructor(readonly data: Data) {}
}

const paths = new Map<string, (context: Context) => Promise<Response>>()
/** Handlers by path, except those with their own way to read the body, such as uploads. A test calls each of them. */
export const handlers = new Map<string, Handler<EndpointRequest>>()

/** Adds all paths to the server. Literal segments have priority over ":names", whatever the order of the modules. */
export function serveAreas(app: Hono) {
  const plain = (path: string) => path.replace(/:\w+/g, '~')
  for (const key of [...paths.keys()].sort((a, b) => (plain(a) < plain(b) ? -1 : 1))) {
    const [path, method] = key.split(' ')
    if (method) app.on(method, path, paths.get(key)!)
    else app.all(path, paths.get(key)!)
  }
}

/** Returns the HTTP method that a path accepts: the first one if there are several, POST if it accepts all. */
export function methodOf(address: string) {
  const fits = (path: string) => new RegExp(`^${path.replace(/:\w+/g, '[^/]+')}$`).test(`/vaxi-api/${address}`)
  const declared = [...paths.keys()].map((key) => key.split(' '))
  const [, method] =
    declared.find(([path]) => path === `/vaxi-api/${address}`) ?? declared.find(([path]) => fits(path)) ?? []
  return method ?? 'POST'
}

/**
 * Returns functions that register the paths of a mini-app's backend. What a handler returns becomes the `data` of a
 * successful response.
 */
export function area<Name extends Area>(name: Name) {
  const { root } = miniApps[name]
  const { success, guest, refused = 500, messageFields } = dialects[name]
  const envelope = (code: number | string, text: string, data?: unknown, map?: unknown) => {
    return { code, ...Object.fromEntries(messageFields.map((field) => [field, text])), data, map }
  }
  function bodyOf(result: unknown) {
    if (result instanceof BareResponse) return result.data
    if (result instanceof Reply) return envelope(result.code ?? success, result.text, result.data, result.map)
    return envelope(success, '操作成功', result ?? null)
  }

  /** Registers a path. "PUT notices" only serves PUT requests, a path without a method serves all. */
  function serve(
    path: string,
    handler: Handler<GuestRequest>,
    { guests = false, take, drop }: { guests?: boolean; take?: ReadBody | 'form'; drop?: (data: Data) => void } = {},
  ) {
    const [address, method = ''] = path.split(' ').reverse()
    const fullPath = `${root}${address} ${method}`.trim()
    if (paths.has(fullPath)) throw new Error(`Two modules serve ${fullPath}`)
    if (typeof take !== 'function') handlers.set(fullPath, handler as Handler<EndpointRequest>)
    function receive(context: Context): Promise<Data> {
      // Refuse a form if the contract expects JSON, and JSON if it expects a form.
      if (method && method !== 'GET' && isForm(context) !== (take === 'form')) refuseUnreadable()
      return typeof take === 'function' ? take(context) : readData(context)
    }
    paths.set(fullPath, async (context) => {
      const token = context.req.header('token') ?? ''
      const key = keyIn(context.req.header('idempotency-key'))
      let data: Data = {}
      let content = ''
      /**
       * Runs `work` in a transaction and returns the response. A repeated request gets its stored response instead.
       */
      const respond = (work: (me?: Person) => unknown) =>
        transaction(() => {
          const me = personByToken(token)
          const request = { key, content, token, me }
          const stored = storedResponse(request)
          if (stored?.body) return stored.body
          if (!me && !guests) throw new Refusal('请先登录', guest)
          if (stored) throw new Refusal('这次操作已取消')
          const result = work(me)
          if (result instanceof Promise) return result
          const body = bodyOf(result)
          storeResponse(request, body)
          return body
        })
      try {
        if (guests || personByToken(token)) {
          data = await receive(context)
          if (key) content = contentOf(key, [fullPath, data])
        } else await drain(context)
        const callerId = personByToken(token)?.id ?? clientOf(context).address
        const body = await withHashes(callerId, () =>
          respond((me) => {
            if (me) setSessionCookie(token, context)
            const result = handler({ ...clientOf(context), data, me, token, context })
            if (!(result instanceof Promise)) return result
            // The transaction can't wait for a slow handler. The function that writes its data runs in a second
            // transaction.
            return result.then((late) => (typeof late === 'function' ? respond(() => late()) : bodyOf(late)))
          }),
        )
        return context.json(body)
      } catch (error) {
        drop?.(data)
        if (!(error instanceof Refusal)) throw error
        context.status(error.status)
        return context.json(envelope(error.code ?? refused, error.message, undefined, error.map))
      }
    })
  }
  const publicRoute = (path: string, handler: Handler<GuestRequest>, take?: ReadBody | 'form') =>
    serve(path, handler, { guests: true, take })
  const route = (path: string, handler: Handler<EndpointRequest>, take?: ReadBody | 'form') =>
    serve(path, handler as Handler<GuestRequest>, { take })
  return {
    name,
    /** Registers a path that guests can use, too. */
    publicRoute: publicRoute as AddRoute<Backends[Name], GuestRequest>,
    route: route as AddRoute<Backends[Name], EndpointRequest>,
    /**
     * Registers an upload, which stores the file in the field "file". `shape` converts its URL to the data of the
     * response.
     */
    upload(path: string, shape: (url: string) => unknown = (url) => url) {
      const handler: Handler<GuestRequest> = ({ data: { address, isPaper }, me, context }) => {
        if (isPaper) addPaper(address, me!)
        else addOpenFile(address, me!)
        return shape(new URL(address, originOf(context)).href)
      }
      serve(path, handler, {
        take({ req }) {
          const { id: sender } = personByToken(req.header('token'))!
          return receiveFile(req.raw, () => ({ sender }))
        },
        drop: ({ address }) => void (address && removeFile(address)),
      })
    },
  }
}
export type AreaApi = ReturnType<typeof area>

/** Returns the caller's record. Throws the same refusal for a missing record and another user's. */
export function requireOwn<T extends Row & { personId: string }>(table: Table<T>, id: unknown, me: Person): T {
  const row = table.get(String(id))
  if (row?.personId !== me.id) throw new Refusal('记录不存在或已删除')
  return row
}

/** Names of the parameters for the page and its size. */
const PAGE = ['_p_no', '_P_no', 'p_no', 'pageNo', 'pageNum', 'currentPage', 'page']
const SIZE = ['_p_size', '_p_no_size', 'p_size', 'pageSize', 'limit', 'size']
const LAST_PAGE = 1e9
/** Maximum length of a list without pages. */
const MAX_ROWS = 1000
/** Returns the ids in a body that is a list. Refuses too many: handling only some of them would look like a success. */
export function idsIn({ list }: Data): string[] {
  if (!Array.isArray(list)) return []
  return list.length > MAX_ROWS ? refuseTooLarge() : list.map(String)
}

/** Returns limit and offset of the requested page, or of the whole list if the request has no such parameters. */
export function pagination(data: Data) {
  const read = (names: string[], otherwise: number) =>
    Math.floor(Number(names.map((name) => data[name]).find((value) => Number(value) > 0))) || otherwise
  if (!read([...PAGE, ...SIZE], 0)) return { limit: MAX_ROWS, offset: 0 }
  const limit = Math.min(read(SIZE, 10), 100)
  return { limit, offset: (Math.min(read(PAGE, 1), LAST_PAGE) - 1) * limit }
}
/** Returns the requested page of a list in memory. */
export function pageOf<T>(rows: T[], data: Data): T[] {
  const { limit, offset } = pagination(data)
  return rows.slice(offset, offset + limit)
}
