import { createServer, type IncomingMessage } from 'node:http'
import { join, normalize } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { WebSocketServer } from 'ws'
import { createBackend } from './app'
import { farEnd } from './far-end'
import { deviceIn } from './shared/request/device'
import { fileResponse } from './shared/request/files'
import { tokenIn } from './shared/request/sessions'

interface ServerOptions {
  port: number
  host: string
  /** The folder with the database and the uploaded files. */
  data: string
  /** Serves the sources with live reload instead of the built app. */
  live?: boolean
}

const BACKENDS = /^\/((vaxi-api|phone|uploads)\/|im$)/
const APP = 'dist'
const guards = {
  'referrer-policy': 'same-origin',
  'x-frame-options': 'SAMEORIGIN',
}

/** A file of the built app. Addresses without an ending are places in the app, which finds them itself. */
async function appFile(request: Request): Promise<Response> {
  const { pathname, searchParams } = new URL(request.url)
  const path = normalize(decodeURIComponent(pathname))
  const isPlace = !/\.\w+$/.test(path)
  const file = isPlace ? 'index.html' : path
  // Code carries its content's mark in the name, pictures behind it: a phone may keep both for good.
  const forGood = path.startsWith('/assets/') || (searchParams.has('v') && !file.endsWith('.html'))
  const response = await fileResponse(join(APP, file), request, { forGood })
  if (file.endsWith('.html')) for (const [name, value] of Object.entries(guards)) response.headers.set(name, value)
  return response
}

/** The app, its backends, their sockets and the files: one process on one port. */
export async function startServer({ port, host, data, live = false }: ServerOptions) {
  const backend = createBackend(join(data, 'novaru.db'))
  const answerBackend = getRequestListener(backend.fetch)
  const answerApp = getRequestListener((request) => appFile(request).catch(() => new Response(null, { status: 400 })))
  // Some forms of family roots travel in addresses, with whole lives in them.
  const server = createServer({ maxHeaderSize: 512 * 1024 })
  const { createServer: createVite } = live ? await import('vite') : { createServer: undefined }
  const vite = await createVite?.({ server: { middlewareMode: true, ws: { server } }, appType: 'spa' })

  server.on('request', (request, response) => {
    if (BACKENDS.test(request.url!)) return void answerBackend(request, response)
    if (vite) return vite.middlewares(request, response)
    void answerApp(request, response)
  })

  const sockets = new WebSocketServer({ noServer: true, maxPayload: 16 * 1024 })
  server.on('upgrade', (request: IncomingMessage, stream, head) => {
    const [path] = request.url!.split('?')
    if (!BACKENDS.test(path)) return vite ? undefined : stream.destroy()
    const { cookie, host, origin, token } = request.headers
    // Browsers send the cookie along from any site, and name that site.
    const isOwn = !origin || origin.split('//')[1] === host
    const { peer, open } = farEnd()
    // An app that may set headers names its session there, as in every other call.
    const ears = isOwn && backend.connect(path, token ? String(token) : tokenIn(cookie), deviceIn(cookie), peer)
    // A broken line ends its own socket only.
    stream.on('error', () => stream.destroy())
    // Refused before it opens: the app tries one that has opened again for ever.
    if (!ears) return stream.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    stream.on('close', ears.closed)
    sockets.handleUpgrade(request, stream, head, (opened) => {
      open(opened)
      opened.on('error', () => opened.terminate())
      opened.on('message', (text) => ears.message(String(text)))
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
