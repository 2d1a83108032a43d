import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { vi } from 'vitest'
import { createBackend, type Backend } from '../backend/app'
import { tokenFromCookies } from '../backend/shared/request/sessions'
import { follow } from './running'

let offline = false
let refusing = false
let losing = false
let rewriting = false
let late = 0
const sockets = new Set<WebSocket>()

/** Simulates a phone without a network while `work` runs. */
export async function withoutNetwork(work: () => Promise<void>) {
  offline = true
  sockets.forEach((socket) => socket.close())
  await work().finally(() => (offline = false))
}

/** All requests fail with an error message from the backend while `work` runs. */
export async function withServerErrors(work: () => Promise<void>) {
  refusing = true
  await work().finally(() => (refusing = false))
}
const BROKEN = { code: 500, msg: '系统异常，请稍后重试', message: '系统异常，请稍后重试' }

/** Requests are processed, but their responses are lost while `work` runs. */
export async function withLostResponses(work: () => Promise<void>) {
  losing = true
  await work().finally(() => (losing = false))
}

/**
 * Changes the format of responses while `work` runs: ids are numbers, other numbers strings, missing names and places
 * "null", and other empty fields are left out.
 */
export async function withOtherFormats(work: () => Promise<void>) {
  rewriting = true
  await work().finally(() => (rewriting = false))
}
const otherForm = (text: string) =>
  text
    .replace(/"(?!code")(\w+)":(-?\d+(?:\.\d+)?)(?=[,}])/g, '"$1":"$2"')
    .replace(/"(\w*id)":"([1-9]\d*)"/gi, '"$1":$2')
    .replace(/"(\w*(?:name|city|province|area|address))":(null|"")/gi, '"$1":"null"')
    .replace(/"(?!code")\w+":(null|\[\]|""),/g, '')
    .replace(/,?"\w+":(null|\[\]|"")(?=\})/g, '')

/** Delays websocket frames by `ms` while `work` runs. */
export async function withLateFrames(ms: number, work: () => Promise<void>) {
  late = ms
  await work().finally(() => (late = 0))
}

/** A backend, as the app can reach it. */
export type FarEnd = Pick<Backend, 'fetch' | 'connect'>
const localBackend = () => createBackend(join(mkdtempSync(join(tmpdir(), 'data-')), 'novaru.db'))

/** Runs the backends in the test process and connects them to `fetch`, `WebSocket` and `XMLHttpRequest`. */
export function connectBackend(backend: FarEnd = localBackend()): FarEnd {
  /** Session cookie, which scripts can't read. */
  let session = ''
  const cookies = () => `${document.cookie}; ${session}`

  vi.stubGlobal('fetch', async (input: RequestInfo | URL, init?: RequestInit) => {
    if (init?.signal?.aborted) throw init.signal.reason
    if (offline) throw new TypeError('offline')
    const request = new Request(new URL(String(input), location.href), { ...init, signal: undefined })
    request.headers.set('cookie', cookies())
    const { pathname } = new URL(request.url)
    // Tests need no pictures and recordings, so don't load them.
    if (!/^\/(vaxi-api\/|phone\/|uploads\/films)/.test(pathname)) return new Response(null, { status: 404 })
    if (refusing) return Response.json(BROKEN)
    const response = await follow(Promise.resolve(backend.fetch(request)))
    session = response.headers.get('set-cookie') ?? session
    if (losing) throw new TypeError('lost')
    return rewriting ? new Response(otherForm(await response.text()), response) : response
  })

  class NearSocket extends EventTarget {
    static OPEN = 1
    readyState = 0
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: () => void
    private ears?: ReturnType<FarEnd['connect']>

    constructor(url: string) {
      super()
      const device = /device=([\w-]+)/.exec(document.cookie)?.[1] ?? ''
      queueMicrotask(() => {
        if (offline) return this.close()
        sockets.add(this as never)
        const travel = (arrive: () => void) => {
          if (late) setTimeout(arrive, late)
          else queueMicrotask(arrive)
        }
        this.readyState = 1
        this.ears = backend.connect(new URL(url).pathname, tokenFromCookies(cookies()), device, {
          send: (text) => travel(() => this.onmessage?.({ data: rewriting ? otherForm(text) : text })),
          ping: (arrived) => travel(() => this.readyState === 1 && arrived()),
          close: () => this.close(),
        })
        if (!this.ears) return this.close()
        this.onopen?.()
      })
    }
    send(text: string) {
      this.ears?.message(text)
    }
    close() {
      if (this.readyState === 3) return
      this.readyState = 3
      sockets.delete(this as never)
      this.ears?.closed()
      this.onclose?.()
    }
  }
  vi.stubGlobal('WebSocket', NearSocket)

  /** Uploads use XMLHttpRequest because it reports progress. */
  class NearUpload {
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
  vi.stubGlobal('XMLHttpRequest', NearUpload)
  return backend
}
