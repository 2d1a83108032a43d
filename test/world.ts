import { copyFileSync, existsSync, mkdtempSync, renameSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { vi } from 'vitest'
import { createBackend, type Backend } from '../backend/app'
import { tokenFromCookies } from '../backend/shared/request/sessions'
import { trackWork } from './running'

let isOffline = false
let isFailing = false
let isLosingResponses = false
/** If set, all tests use another backend's format. Empty fields are "missing" or "null". */
const { OTHER_FORMATS } = process.env
let usesOtherFormats = Boolean(OTHER_FORMATS)
let frameDelay = 0
const sockets = new Set<WebSocket>()

export async function withoutNetwork(work: () => Promise<void>) {
  isOffline = true
  sockets.forEach((socket) => socket.close())
  await work().finally(() => (isOffline = false))
}

/** All requests fail with an error message from the backend while `work` runs. */
export async function withServerErrors(work: () => Promise<void>) {
  isFailing = true
  await work().finally(() => (isFailing = false))
}
const SERVER_ERROR = { code: 500, msg: '系统异常，请稍后重试', message: '系统异常，请稍后重试' }

/** Requests are processed, but their responses are lost while `work` runs. */
export async function withLostResponses(work: () => Promise<void>) {
  isLosingResponses = true
  await work().finally(() => (isLosingResponses = false))
}

/** Changes the format of responses while `work` runs, for example ids to numbers. */
export async function withOtherFormats(work: () => Promise<void>) {
  usesOtherFormats = true
  await work().finally(() => (usesOtherFormats = Boolean(OTHER_FORMATS)))
}
function toOtherFormat(text: string) {
  const changed = text
    .replace(/"(?!code")(\w+)":(-?\d+(?:\.\d+)?)(?=[,}])/g, '"$1":"$2"')
    .replace(/"(\w*id)":"([1-9]\d*)"/gi, '"$1":$2')
    .replace(/"(\w*(?:name|city|province|area|address))":(null|"")/gi, '"$1":"null"')
  if (OTHER_FORMATS === 'null') return changed.replace(/"(?!code")(\w+)":(\[\]|"")(?=[,}])/g, '"$1":null')
  return changed.replace(/"(?!code")\w+":(null|\[\]|""),/g, '').replace(/,?"\w+":(null|\[\]|"")(?=\})/g, '')
}

export async function withLateFrames(ms: number, work: () => Promise<void>) {
  frameDelay = ms
  await work().finally(() => (frameDelay = 0))
}

export type BackendConnection = Pick<Backend, 'fetch' | 'connect'>
/** Creates the backends with a copy of the initial data. Only the first test file of a run fills the database. */
function localBackend() {
  const newFile = () => join(mkdtempSync(join(tmpdir(), 'data-')), 'novaru.db')
  const filled = join(tmpdir(), 'filled.db')
  if (!existsSync(filled)) {
    const file = newFile()
    const now = Date.now()
    // New ids must be larger than those of the initial data. They contain the time.
    vi.setSystemTime(now - 10_000)
    createBackend(file).close()
    vi.setSystemTime(now)
    // Renaming is atomic, so other workers never copy an incomplete file.
    renameSync(file, filled)
  }
  const file = newFile()
  copyFileSync(filled, file)
  return createBackend(file)
}

/** Runs the backends in the test process and connects them to `fetch`, `WebSocket` and `XMLHttpRequest`. */
export function connectBackend(backend: BackendConnection = localBackend()): BackendConnection {
  let session = ''
  const cookies = () => `${document.cookie}; ${session}`

  vi.stubGlobal('fetch', async (input: RequestInfo | URL, init?: RequestInit) => {
    if (init?.signal?.aborted) throw init.signal.reason
    if (isOffline) throw new TypeError('offline')
    const request = new Request(new URL(String(input), location.href), { ...init, signal: undefined })
    request.headers.set('cookie', cookies())
    const { pathname } = new URL(request.url)
    // Tests need no pictures and recordings, so don't load them.
    if (!/^\/(vaxi-api\/|phone\/|uploads\/films)/.test(pathname)) return new Response(null, { status: 404 })
    if (isFailing) return Response.json(SERVER_ERROR)
    const response = await trackWork(Promise.resolve(backend.fetch(request)))
    session = response.headers.get('set-cookie') ?? session
    if (isLosingResponses) throw new TypeError('lost')
    const isConverted = usesOtherFormats && pathname.startsWith('/vaxi-api/')
    return isConverted ? new Response(toOtherFormat(await response.text()), response) : response
  })

  class TestSocket extends EventTarget {
    static OPEN = 1
    readyState = 0
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: () => void
    private handlers?: ReturnType<BackendConnection['connect']>

    constructor(url: string) {
      super()
      const device = /device=([\w-]+)/.exec(document.cookie)?.[1] ?? ''
      queueMicrotask(() => {
        if (isOffline) return this.close()
        sockets.add(this as never)
        const deliverLater = (arrive: () => void) => {
          if (frameDelay) setTimeout(arrive, frameDelay)
          else queueMicrotask(arrive)
        }
        this.readyState = 1
        this.handlers = backend.connect(new URL(url).pathname, tokenFromCookies(cookies()), device, {
          send: (text) => deliverLater(() => this.onmessage?.({ data: usesOtherFormats ? toOtherFormat(text) : text })),
          ping: (arrived) => deliverLater(() => this.readyState === 1 && arrived()),
          close: () => this.close(),
        })
        if (!this.handlers) return this.close()
        this.onopen?.()
      })
    }
    send(text: string) {
      this.handlers?.message(text)
    }
    close() {
      if (this.readyState === 3) return
      this.readyState = 3
      sockets.delete(this as never)
      this.handlers?.closed()
      this.onclose?.()
    }
  }
  vi.stubGlobal('WebSocket', TestSocket)

  class TestUpload {
    upload: { onprogress?: (event: object) => void } = {}
    status = 0
    responseText = ''
    onload?: () => void
    onerror?: () => void
    private url = ''
    private headers: Record<string, string> = {}
    open(_method: string, url: string) {
      this.url = url
    }
    setRequestHeader(name: string, value: string) {
      this.headers[name] = value
    }
    abort() {}
    send(body: FormData) {
      fetch(this.url, { method: 'POST', headers: this.headers, body }).then(async (response) => {
        this.status = response.status
        this.responseText = await response.text()
        this.onload?.()
      }, this.onerror)
    }
  }
  vi.stubGlobal('XMLHttpRequest', TestUpload)
  return backend
}
