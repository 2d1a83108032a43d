/*
 * Answers requests for files on disk. `fileResponse` first checks that the file exists and whether
 * the browser's copy is still current. Texts are then sent whole and compressed, from a cache that
 * all requests share. Everything else goes through `streamPart`, which reads just the requested
 * range, so that players can seek.
 */
import { createReadStream } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import { extname } from 'node:path'
import { Readable } from 'node:stream'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'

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
  '.avif': 'image/avif',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.m4a': 'audio/mp4',
  '.wav': 'audio/wav',
  '.ogg': 'audio/ogg',
  '.mp4': 'video/mp4',
  '.webm': 'video/webm',
  '.pdf': 'application/pdf',
  '.wasm': 'application/wasm',
}
const TEXTS = ['.html', '.js', '.css', '.json', '.svg']

const compressors = {
  // Quality 5 instead of the default 11, which is far slower, as the first request has to wait for
  // the compression.
  br: (text: Buffer) => promisify(brotliCompress)(text, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: promisify(gzip),
}
/** Compressed files. The key consists of encoding, time of change and path. */
const compressedFiles = new Map<string, Promise<Buffer>>()

/** Returns a part of a file as a stream. The file is only opened when the stream is read. */
export function streamPart(file: string, part: { start: number; end: number }): ReadableStream {
  let reader: ReadableStreamDefaultReader | undefined
  return new ReadableStream(
    {
      // With a `highWaterMark` of 0, this runs only when the receiver wants data. Each call passes
      // on one chunk, so a slow receiver doesn't make the file pile up in memory.
      async pull(controller) {
        reader ??= Readable.toWeb(createReadStream(file, part)).getReader()
        const { done, value } = await reader.read()
        if (done) controller.close()
        else controller.enqueue(value)
      },
      // Closes the file if the receiver leaves early. Before the first `pull`, none is open.
      cancel: (reason) => reader?.cancel(reason),
    },
    { highWaterMark: 0 },
  )
}

/** Returns the response for a file. `isPermanent` lets browsers cache the file permanently. */
export async function fileResponse(file: string, request: Request, { isPermanent = false } = {}): Promise<Response> {
  const found = await stat(file).catch(() => undefined)
  if (!found?.isFile()) return new Response(null, { status: 404 })
  const extension = extname(file)
  const headers: Record<string, string> = {
    'content-type': types[extension] ?? 'application/octet-stream',
    'cache-control': isPermanent ? 'public, max-age=31536000, immutable' : 'no-cache',
    'last-modified': found.mtime.toUTCString(),
    'x-content-type-options': 'nosniff',
  }
  if (!isPermanent && request.headers.get('if-modified-since') === headers['last-modified']) {
    return new Response(null, { status: 304, headers })
  }

  if (TEXTS.includes(extension)) {
    const accepted = request.headers.get('accept-encoding') ?? ''
    const encoding = (['br', 'gzip'] as const).find((encoding) => accepted.includes(encoding))
    if (!encoding) return new Response(new Uint8Array(await readFile(file)), { headers })
    const key = `${encoding} ${found.mtimeMs} ${file}`
    // Stores the promise, not its result, so that simultaneous requests share one compression.
    if (!compressedFiles.has(key)) compressedFiles.set(key, readFile(file).then(compressors[encoding]))
    return new Response(new Uint8Array(await compressedFiles.get(key)!), {
      headers: { ...headers, 'content-encoding': encoding, vary: 'accept-encoding' },
    })
  }

  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('range') ?? '') ?? []
  // Both ends are inclusive. With 1000 bytes, `bytes=200-299` gives 200 to 299, `bytes=-100` the
  // last hundred, 900 to 999, and `bytes=900-5000` is cut to 900 to 999. Several ranges at once
  // don't match the pattern, so the whole file is sent.
  const start = from ? Number(from) : to ? Math.max(0, found.size - Number(to)) : 0
  const end = from && to ? Math.min(Number(to), found.size - 1) : found.size - 1
  // With 1000 bytes, `bytes=1000-` gives 1000 to 999 and is refused. An empty file gives 0 to -1,
  // but has to pass: its length below becomes 0.
  if (start > end && found.size) {
    return new Response(null, { status: 416, headers: { 'content-range': `bytes */${found.size}` } })
  }
  // These are still texts, so the "0" of `bytes=0-` counts as a part.
  const part = from || to
  const body = found.size ? streamPart(file, { start, end }) : null
  return new Response(body, {
    status: part ? 206 : 200,
    headers: {
      ...headers,
      'accept-ranges': 'bytes',
      'content-length': String(end - start + 1),
      ...(part && { 'content-range': `bytes ${start}-${end}/${found.size}` }),
    },
  })
}
