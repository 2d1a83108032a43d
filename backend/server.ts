import { createServer, type IncomingMessage } from 'node:http'
import { join, normalize } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { WebSocketServer } from 'ws'
import { createBackend } from './app'
import { queuedPeer } from './queued-peer'
import { deviceFromCookies } from './shared/request/device'
import { fileResponse } from './shared/request/files'
import { tokenFromCookies } from './shared/request/sessions'

interface ServerOptions {
  port: number
  host: string
  /** Folder for the database and uploaded files. */
  data: string
  /** Whether to serve the source files with live reload instead of the built app. */
  live?: boolean
}

const BACKENDS = /^\/((vaxi-api|phone|uploads)\/|im$)/
const APP_FOLDER = 'dist'
const SECURITY_HEADERS = {
  'referrer-policy': 'same-origin',
  'x-frame-options': 'SAMEORIGIN',
}

/**
 * Returns a file of the built app. For paths without a file extension, returns the app's page, which has its own
 * router.
 */
async function appFile(request: Request): Promise<Response> {
  const { pathname, searchParams } = new URL(request.url)
  const path = normalize(decodeURIComponent(pathname))
  const isPage = !/\.\w+$/.test(path)
  const file = isPage ? 'index.html' : path
  // These URLs change with the content of the file.
  const isPermanent = path.startsWith('/assets/') || (searchParams.has('v') && !file.endsWith('.html'))
  const response = await fileResponse(join(APP_FOLDER, file), request, { isPermanent })
  if (file.endsWith('.html'))
    for (const [name, value] of Object.entries(SECURITY_HEADERS)) response.headers.set(name, value)
  return response
}

export async function startServer({ port, host, data, live = false }: ServerOptions) {
  const backend = createBackend(join(data, 'novaru.db'))
  const serveBackend = getRequestListener(backend.fetch)
  const serveApp = getRequestListener((request) => appFile(request).catch(() => new Response(null, { status: 400 })))
  // Some forms of the family roots mini-app send long texts in the URL.
  const server = createServer({ maxHeaderSize: 512 * 1024 })
  const { createServer: createVite } = live ? await import('vite') : { createServer: undefined }
  const vite = await createVite?.({ server: { middlewareMode: true, ws: { server } }, appType: 'spa' })

  server.on('request', (request, response) => {
    if (BACKENDS.test(request.url!)) return void serveBackend(request, response)
    if (vite) return vite.middlewares(request, response)
    void serveApp(request, response)
  })

  const sockets = new WebSocketServer({ noServer: true, maxPayload: 16 * 1024 })
  server.on('upgrade', (request: IncomingMessage, stream, head) => {
    const [path] = request.url!.split('?')
    if (!BACKENDS.test(path)) return vite ? undefined : stream.destroy()
    const { cookie, host, origin, token } = request.headers
    // Pages from another port of this host also send the user's cookie.
    const isSameOrigin = !origin || origin.split('//')[1] === host
    const { peer, open } = queuedPeer()
    // Browsers can't add the token header to a websocket, so use the cookie without it.
    const handlers =
      isSameOrigin &&
      backend.connect(path, token ? String(token) : tokenFromCookies(cookie), deviceFromCookies(cookie), peer)
    // A network error must only close this websocket.
    stream.on('error', () => stream.destroy())
    // Refuse before the websocket opens: if it opened and closed again, the app would reconnect forever.
    if (!handlers) return stream.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    stream.on('close', handlers.closed)
    sockets.handleUpgrade(request, stream, head, (opened) => {
      open(opened)
      opened.on('error', () => opened.terminate())
      opened.on('message', (text) => handlers.message(String(text)))
    })
  })

  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve))
  return {
    port: (server.address() as { port: number }).port,
    async close() {
      await vite?.close()
      for (const peer of sockets.clients) peer.terminate()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
      backend.close()
    },
  }
}
