import type { Context, Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import type { Person } from './people'
import { personOf } from './sessions'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- what a caller sends is checked by each handler
export type Data = Record<string, any>
export interface Call {
  /** Query and body together; a bare text body stands under `text`. */
  data: Data
  me: Person
  token: string
  /** The phone that calls, as its network knows it. */
  device: string
  context: Context
}
type Handler<C> = (call: C) => unknown
type GuestCall = Omit<Call, 'me'> & { me?: Person }

/** The codes by which each backend's callers tell a success and a guest. */
const dialects = {
  vj: { success: 200, guest: 401 },
  vq: { success: 0, guest: '401' },
  frs: { success: 0, guest: 401 },
  kvr: { success: 200, guest: 401 },
  lnq: { success: 200, guest: 401 },
  pmz: { success: '200', guest: '20004' },
}

/** Thrown by a handler: the caller reads why. */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly code: number | string = 500,
  ) {
    super(text)
  }
}

/** An answer with a text of its own, or with a `map` beside the data. */
export class Reply {
  constructor(
    readonly text: string,
    readonly data?: unknown,
    readonly map?: object,
    readonly code?: number,
  ) {}
}

/** The paths of one backend: what a handler returns is the `data` of a success. */
export function area(app: Hono, name: keyof typeof dialects, root: string) {
  const { success, guest } = dialects[name]
  const send = (context: Context, code: number | string, text: string, data?: unknown, map?: object) =>
    context.json({ code, msg: text, message: text, data, map })

  function open(path: string, handler: Handler<GuestCall>) {
    app.all(root + path, bodyLimit({ maxSize: 1024 * 1024 }), async (context) => {
      const token = context.req.header('token') ?? ''
      try {
        const call = { data: await read(context), me: personOf(token), token, device: deviceOf(context), context }
        const result = await handler(call)
        if (result instanceof Response) return result
        if (result instanceof Reply) return send(context, result.code ?? success, result.text, result.data, result.map)
        return send(context, success, '操作成功', result ?? null)
      } catch (error) {
        if (error instanceof Refusal) return send(context, error.code, error.message)
        throw error
      }
    })
  }
  return {
    /** Answers guests too. */
    open,
    on(path: string, handler: Handler<Call>) {
      open(path, (call) => {
        if (!call.me) throw new Refusal('请先登录', guest)
        return handler(call as Call)
      })
    },
  }
}

const deviceOf = (context: Context) => /(?:^|; )device=([\w-]+)/.exec(context.req.header('cookie') ?? '')?.[1] ?? ''

async function read(context: Context): Promise<Data> {
  const query = context.req.query()
  if (context.req.method === 'GET') return query
  const text = await context.req.text()
  if (context.req.header('content-type')?.startsWith('application/x-www-form-urlencoded')) {
    return { ...query, ...Object.fromEntries(new URLSearchParams(text)) }
  }
  try {
    const body: unknown = JSON.parse(text)
    return body && typeof body === 'object' && !Array.isArray(body)
      ? { ...query, ...body }
      : { ...query, text: String(body), list: body }
  } catch {
    return { ...query, text }
  }
}
