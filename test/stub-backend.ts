import type { BackendConnection } from './world'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the data differs for each path
type RequestValues = Record<string, any>
interface StubOptions {
  /**
   * Responses by method and path below "/vaxi-api/". Return the `data` of a successful response, or a whole `Response`.
   */
  paths: Record<string, (values: RequestValues) => unknown>
  /**
   * Websockets by path, with "*" for variable parts. The function is called when the websocket opens, and returns a
   * handler for the app's frames.
   */
  sockets?: Record<string, (send: (frame: unknown) => void) => (frame: RequestValues) => void>
}

const ids = { vqappUserId: 11, frsUserId: 12, lnqUserId: 13, pmzUserId: 14, xwUserId: 15 }
const account = { id: 10, username: '13800000001', nickname: '林晓', frsIdentityLevel: 2 }
const defaultPaths: StubOptions['paths'] = {
  'POST vj/login': () =>
    Response.json({ code: '200', data: 'token', map: { ...ids, user: { ...account, phone: account.username } } }),
  'GET vj/userInfo': () => account,
}

async function valuesOf(request: Request): Promise<RequestValues> {
  const query = Object.fromEntries(new URL(request.url).searchParams)
  if (request.method === 'GET') return query
  const type = request.headers.get('content-type') ?? ''
  if (/form/.test(type)) return { ...query, ...Object.fromEntries(await request.formData()) }
  const body = await request.json()
  if (typeof body !== 'object') return { ...query, text: String(body) }
  return Array.isArray(body) ? body : { ...query, ...body }
}

/**
 * Simulates another backend, to check that pages don't rely on details of the local ones. Use numbers as ids, leave out
 * optional fields, and don't return what the app itself has sent.
 */
export function stubBackend({ paths, sockets = {} }: StubOptions): BackendConnection {
  const allPaths = { ...defaultPaths, ...paths }
  return {
    async fetch(request) {
      const path = new URL(request.url).pathname.replace('/vaxi-api/', '')
      const handler = allPaths[`${request.method} ${path}`]
      if (!handler) return Response.json({ code: 500, msg: '暂无数据' })
      const data = await handler(await valuesOf(request))
      if (data instanceof Response) return data
      const code = /^(vj|qpapi|lnqapi|pmz)\//.test(path) ? 200 : 0
      // Some backends call this field `msg`, others `message`.
      return Response.json({ code, msg: 'success', message: 'success', data })
    },
    connect(path, _token, _device, peer) {
      const matches = (pattern: string) => new RegExp(`^/(vaxi-api/)?${pattern.replaceAll('*', '[^/]+')}$`).test(path)
      const open = sockets[Object.keys(sockets).find(matches) ?? '']
      if (!open) return
      const onFrame = open((frame) => peer.send(typeof frame === 'string' ? frame : JSON.stringify(frame)))
      return { message: (text) => onFrame(JSON.parse(text)), closed() {} }
    },
  }
}
