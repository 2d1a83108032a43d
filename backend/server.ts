import { existsSync, mkdirSync, readFileSync } from 'node:fs'
import { createServer, type IncomingMessage } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { gzipSync } from 'node:zlib'
import { getRequestListener } from '@hono/node-server'
import { WebSocketServer } from 'ws'
import { createBackend } from './app'

export interface ServerOptions {
  port: number
  host: string
  /** The folder with the database and the uploaded files. */
  data: string
  /** Serves the sources with live reload instead of the built app. */
  live?: boolean
}

const BACKENDS = /^\/(vaxi-api|phone)\//
const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.gif': 'image/gif',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
}
const TEXTS = ['.html', '.js', '.css', '.json', '.svg']

interface Asset {
  body: Buffer
  packed: boolean
  type: string
  kept: boolean
}
const assets = new Map<string, Asset | undefined>()

/** A file of the built app; texts are packed once. */
function assetOf(path: string): Asset | undefined {
  if (!assets.has(path)) {
    const file = join('dist', normalize('/' + path))
    const ending = extname(file)
    const packed = TEXTS.includes(ending)
    const body = ending && existsSync(file) ? readFileSync(file) : undefined
    const type = types[ending] ?? 'application/octet-stream'
    // Built files carry their content's mark in the name, so a phone may keep them for good.
    assets.set(
      path,
      body && { body: packed ? gzipSync(body, { level: 9 }) : body, packed, type, kept: path.startsWith('/assets/') },
    )
  }
  return assets.get(path)
}

/** The app, its backends, their sockets and the files: one process on one port. */
export async function startServer({ port, host, data, live = false }: ServerOptions) {
  mkdirSync(data, { recursive: true })
  const backend = createBackend(join(data, 'novaru.db'))
  const answer = getRequestListener(backend.fetch)
  const server = createServer()
  const { createServer: createVite } = live ? await import('vite') : { createServer: undefined }
  const vite = await createVite?.({ server: { middlewareMode: true, hmr: { server } }, appType: 'spa' })

  server.on('request', (request, response) => {
    const path = decodeURI(new URL(request.url ?? '/', 'http://app').pathname)
    if (BACKENDS.test(path)) return void answer(request, response)
    if (vite) return vite.middlewares(request, response)
    const asset = assetOf(path === '/' ? '/index.html' : path)
    if (!asset) return void response.writeHead(404).end()
    response.writeHead(200, {
      'content-type': asset.type,
      'cache-control': asset.kept ? 'public, max-age=31536000, immutable' : 'no-cache',
      'x-content-type-options': 'nosniff',
      ...(asset.packed && { 'content-encoding': 'gzip' }),
    })
    response.end(asset.body)
  })

  const sockets = new WebSocketServer({ noServer: true, handleProtocols: () => 'novaru', maxPayload: 1024 * 1024 })
  server.on('upgrade', (request: IncomingMessage, stream, head) => {
    const { pathname } = new URL(request.url ?? '/', 'http://app')
    if (!BACKENDS.test(pathname)) return
    const [, token = ''] = (request.headers['sec-websocket-protocol'] ?? '').split(/,\s*/)
    const device = /(?:^|; )device=([\w-]+)/.exec(request.headers.cookie ?? '')?.[1] ?? ''
    sockets.handleUpgrade(request, stream, head, (peer) => {
      const ears = backend.connect(pathname, token, device, {
        send: (text) => peer.send(text),
        close: () => peer.close(),
      })
      if (!ears) return peer.close(1008)
      peer.on('message', (text) => ears.message(String(text)))
      peer.on('close', ears.closed)
    })
  })

  await new Promise<void>((resolve) => server.listen(port, host, resolve))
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
