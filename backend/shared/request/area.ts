import type { ResponseData, ReceivedData, Backends } from 'contract'
import type { Context, Hono } from 'hono'
import { miniApps, type Area } from 'records/mini-apps'
import { drain, isForm, readData, refuseTooLarge, refuseUnreadable, type Data } from './body'
import { clientOf, originOf, type Client } from './device'
import { contentHash, validKey, storedResponse, storeResponse } from './idempotency'
import { withHashes } from './hashes'
import { addOpenFile, addPaper } from './papers'
import type { Person } from './people'
import { Refusal } from './refusal'
import { setSessionCookie, personByToken } from './sessions'
import { transaction, type Row, type Table } from '../store'
import { receiveFile, removeFile } from './uploads'

export { Refusal, type Data }

/**
 * The endpoints of a mini-app's backend. For each request:
 *
 * 1. The session token in the header identifies the user. Guests can only use public routes.
 * 2. Query and body are combined in `data`.
 * 3. The handler runs in a transaction. An error undoes all its changes. A handler that needs the hash of a secret is
 *    undone, too, and runs again once the hash is computed (`withHashes`).
 * 4. If the handler has changed data, its response is stored with the request's idempotency key. A retry gets the stored
 *    response, and the handler doesn't run again.
 */
export interface EndpointRequest extends Client {
  /** Query and body. If the whole body is a string, it is in `text`; if it is an array, in `list`. */
  data: Data
  /** The user who sends the request. */
  me: Person
  token: string
  context: Context
}
type GuestRequest = Omit<EndpointRequest, 'me'> & { me?: Person }
type Handler<Request> = (request: Request) => unknown
type ReadData = (context: Context) => Promise<Data>

/** What a handler has to return, according to the contract. */
type HandlerResult<Endpoint> = Endpoint extends { bare: infer Data }
  ? BareResponse<Data>
  : Endpoint extends { map: infer Map }
    ? Reply<ResponseData<Endpoint>, Map>
    : ResponseData<Endpoint> | Reply<ResponseData<Endpoint>> | (null extends ResponseData<Endpoint> ? void : never)
/**
 * Handlers with slow work, such as reading a picture, return a promise. To write data after that, the promise resolves
 * with a function, which runs in a transaction of its own.
 */
type MaybePromise<T> = T | Promise<T | (() => T)>
interface AddRoute<Endpoints, Request> {
  <Key extends keyof Endpoints & string>(
    path: Key,
    handler: (
      request: Omit<Request, 'data'> & { data: ReceivedData<Endpoints[Key]> },
    ) => MaybePromise<HandlerResult<Endpoints[Key]>>,
    ...body: Endpoints[Key] extends { form: true } ? ['form'] : [ReadData?]
  ): void
  /** For paths that are built at runtime, which the contract can't check. */
  <Key extends string>(path: string extends Key ? Key : never, handler: Handler<Request>, body?: ReadData): void
}

interface ResponseFormat {
  successCode: number | string
  /** Tells the app that the user has to log in. */
  loginCode: number | string
  /** 500 by default. */
  refusalCode?: number
  /** The fields that contain the message. */
  messageFields: ('msg' | 'message')[]
}
const businessFormat: ResponseFormat = { successCode: 0, loginCode: 401, messageFields: ['msg'] }
const responseFormats: Record<Area, ResponseFormat> = {
  // Some pages read `msg`, others `message`.
  vj: { successCode: 200, loginCode: 401, messageFields: ['msg', 'message'] },
  vq: { successCode: 0, loginCode: '401', messageFields: ['msg'] },
  frs: businessFormat,
  dvq: businessFormat,
  zvra: businessFormat,
  // Pages take 500 for "nothing exists yet", so refusals have another code.
  kvr: { successCode: 200, loginCode: 401, refusalCode: 400, messageFields: ['msg'] },
  lnq: { successCode: 200, loginCode: 401, messageFields: ['message'] },
  pmz: { successCode: '200', loginCode: '20004', messageFields: ['message'] },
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

/** A route's key is its path and, unless it accepts all methods, its method: "/vaxi-api/vj/logout POST". */
const routes = new Map<string, (context: Context) => Promise<Response>>()
/** Handlers by route key, for a test that calls them. Routes with their own way to read the body are left out. */
export const handlers = new Map<string, Handler<EndpointRequest>>()

/** Adds all routes to the server. Exact paths come before those with parameters, as the first match is used. */
export function serveAreas(app: Hono) {
  const sortKey = (key: string) => key.replace(/:\w+/g, '~')
  for (const key of [...routes.keys()].sort((a, b) => (sortKey(a) < sortKey(b) ? -1 : 1))) {
    const [path, method] = key.split(' ')
    if (method) app.on(method, path, routes.get(key)!)
    else app.all(path, routes.get(key)!)
  }
}

/** Returns the HTTP method of a path: the first one if there are several, POST if the path accepts all. */
export function methodOf(url: string) {
  const path = `/vaxi-api/${url}`
  const matches = (pattern: string) => new RegExp(`^${pattern.replace(/:\w+/g, '[^/]+')}$`).test(path)
  const all = [...routes.keys()].map((key) => key.split(' '))
  const [, method] = all.find(([pattern]) => pattern === path) ?? all.find(([pattern]) => matches(pattern)) ?? []
  return method ?? 'POST'
}

interface RouteOptions {
  isPublic?: boolean
  /** How the body is read: as JSON by default. */
  body?: ReadData | 'form'
  /** Cleans up if the request fails after its data was read. */
  discard?(data: Data): void
}

/** Returns functions that add endpoints to a mini-app's backend. */
export function area<Name extends Area>(name: Name) {
  const { root } = miniApps[name]
  const { successCode, loginCode, refusalCode = 500, messageFields } = responseFormats[name]
  const responseBody = (code: number | string, message: string, data?: unknown, map?: unknown) => {
    return { code, ...Object.fromEntries(messageFields.map((field) => [field, message])), data, map }
  }
  function successBody(result: unknown) {
    if (result instanceof BareResponse) return result.data
    if (result instanceof Reply) return responseBody(result.code ?? successCode, result.text, result.data, result.map)
    return responseBody(successCode, '操作成功', result ?? null)
  }

  /** `path` can begin with the method: "PUT notices". Without one, the route accepts all methods. */
  function addRoute(path: string, handler: Handler<GuestRequest>, { isPublic, body, discard }: RouteOptions) {
    const [url, method = ''] = path.split(' ').reverse()
    const routeKey = `${root}${url} ${method}`.trim()
    if (routes.has(routeKey)) throw new Error(`Two modules serve ${routeKey}`)
    if (typeof body !== 'function') handlers.set(routeKey, handler as Handler<EndpointRequest>)

    function receive(context: Context): Promise<Data> {
      // Refuse a form if the contract expects JSON, and JSON if it expects a form.
      if (method && method !== 'GET' && isForm(context) !== (body === 'form')) refuseUnreadable()
      return typeof body === 'function' ? body(context) : readData(context)
    }

    routes.set(routeKey, async (context) => {
      const token = context.req.header('token') ?? ''
      const key = validKey(context.req.header('idempotency-key'))
      let data: Data = {}
      let content = ''

      /** Runs `work` in a transaction and returns the response body, or the stored one if the request is a retry. */
      const respond = (work: (me?: Person) => unknown) =>
        transaction(() => {
          const me = personByToken(token)
          const request = { key, content, token, me }
          const stored = storedResponse(request)
          if (stored?.body) return stored.body
          if (!me && !isPublic) throw new Refusal('请先登录', loginCode)
          if (stored) throw new Refusal('这次操作已取消')
          const result = work(me)
          if (result instanceof Promise) return result
          const response = successBody(result)
          storeResponse(request, response)
          return response
        })

      try {
        if (isPublic || personByToken(token)) {
          data = await receive(context)
          if (key) content = contentHash(key, [routeKey, data])
        } else await drain(context)
        const client = clientOf(context)
        const callerId = personByToken(token)?.id ?? client.ipAddress
        const response = await withHashes(callerId, () =>
          respond((me) => {
            if (me) setSessionCookie(token, context)
            const result = handler({ ...client, data, me, token, context })
            if (!(result instanceof Promise)) return result
            return result.then((value) => (typeof value === 'function' ? respond(() => value()) : successBody(value)))
          }),
        )
        return context.json(response)
      } catch (error) {
        discard?.(data)
        if (!(error instanceof Refusal)) throw error
        context.status(error.status)
        return context.json(responseBody(error.code ?? refusalCode, error.message, undefined, error.map))
      }
    })
  }

  const publicRoute = (path: string, handler: Handler<GuestRequest>, body?: ReadData | 'form') =>
    addRoute(path, handler, { isPublic: true, body })
  const route = (path: string, handler: Handler<EndpointRequest>, body?: ReadData | 'form') =>
    addRoute(path, handler as Handler<GuestRequest>, { body })
  return {
    name,
    /** Adds an endpoint for users who are logged in. The handler returns the `data` of the response. */
    route: route as AddRoute<Backends[Name], EndpointRequest>,
    /** Adds an endpoint that guests can use, too. For them, `me` is undefined. */
    publicRoute: publicRoute as AddRoute<Backends[Name], GuestRequest>,
    /** Adds an upload of the file in the field "file". `dataFor` converts its URL to the `data` of the response. */
    upload(path: string, dataFor: (url: string) => unknown = (url) => url) {
      const handler: Handler<GuestRequest> = ({ data: { url, isPaper }, me, context }) => {
        if (isPaper) addPaper(url, me!)
        else addOpenFile(url, me!)
        return dataFor(new URL(url, originOf(context)).href)
      }
      addRoute(path, handler, {
        body({ req }) {
          const { id: sender } = personByToken(req.header('token'))!
          return receiveFile(req.raw, () => ({ sender }))
        },
        discard: ({ url }) => void (url && removeFile(url)),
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

/** Maximum length of a list without pages. */
const MAX_ROWS = 1000
/** Returns the ids in a body that is a list. Refuses too many: handling only some of them would look like a success. */
export function idsIn({ list }: Data): string[] {
  if (!Array.isArray(list)) return []
  return list.length > MAX_ROWS ? refuseTooLarge() : list.map(String)
}

/** Names of the parameters for the page number and the page size. They differ between pages. */
const PAGE_FIELDS = ['_p_no', '_P_no', 'p_no', 'pageNo', 'pageNum', 'currentPage', 'page']
const SIZE_FIELDS = ['_p_size', '_p_no_size', 'p_size', 'pageSize', 'limit', 'size']
const MAX_PAGE = 1e9
const MAX_PAGE_SIZE = 100
/** Returns limit and offset of the requested page, or of the whole list if the request has no such parameters. */
export function pagination(data: Data) {
  const numberIn = (fields: string[]) =>
    Math.floor(Number(fields.map((field) => data[field]).find((value) => Number(value) > 0))) || undefined
  const [page, size] = [numberIn(PAGE_FIELDS), numberIn(SIZE_FIELDS)]
  if (!page && !size) return { limit: MAX_ROWS, offset: 0 }
  const limit = Math.min(size ?? 10, MAX_PAGE_SIZE)
  return { limit, offset: (Math.min(page ?? 1, MAX_PAGE) - 1) * limit }
}
/** Returns the requested page of a list in memory. */
export function pageOf<T>(rows: T[], data: Data): T[] {
  const { limit, offset } = pagination(data)
  return rows.slice(offset, offset + limit)
}
