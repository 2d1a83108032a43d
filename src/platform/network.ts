import { sendWithKey } from './idempotency'
import { parseJson } from './json'
import { noteResponse } from './outcome'

/** Error of a request that got no response from the backend. After a timeout, `errMsg` contains "timeout". */
export interface TransportError {
  errMsg: string
  /** Status of the response if a gateway or a public network's login page has answered instead. */
  statusCode?: number
}
interface HttpResponse<T = unknown> {
  statusCode: number
  data: T
}

export interface RequestOptions<T = unknown> {
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  timeout?: number
  /** Whether the request changes data, and so needs an idempotency key. By default, true except for GET. */
  changes?: boolean
  /** Replaces the key that the app would choose. */
  idempotencyKey?: string
  /** Whether the backend has processed the request. If not, a retry uses the same idempotency key. */
  isFinal?: (data: T) => boolean
}

const TIMEOUT_MS = 15_000
/** How long an upload or download may make no progress, in ms. */
const STALL_TIMEOUT_MS = 60_000
const FORM_TYPE = 'application/x-www-form-urlencoded'

/** Encodes an object for a URL or a form. Objects and arrays in it become JSON. */
export function encodeQuery(data: object): string {
  const pairs = Object.entries(data).filter(([, value]) => value !== undefined)
  return new URLSearchParams(
    pairs.map(([key, value]) => [
      key,
      typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? ''),
    ]),
  ).toString()
}

/** Whether the URL belongs to the app's own server. Others may refuse requests with an `Idempotency-Key` header. */
export const isOwnOrigin = (url: string) => new URL(url, location.href).origin === location.origin

/**
 * Sends a request to a backend. Also resolves if the backend refuses the request. Rejects with a `TransportError` if the
 * backend doesn't respond.
 */
export async function request<T = unknown>({
  url,
  method = 'GET',
  data,
  header = {},
  timeout = TIMEOUT_MS,
  changes = method.toUpperCase() !== 'GET',
  idempotencyKey,
  isFinal = () => true,
}: RequestOptions<T>): Promise<HttpResponse<T>> {
  const headers = new Headers(header)
  const isGet = method.toUpperCase() === 'GET'
  if (isGet) url = addQuery(url, data)
  const body = isGet ? undefined : encodeBody(data, headers)
  const send = (key?: string) => {
    if (key && isOwnOrigin(url)) headers.set('Idempotency-Key', key)
    return fetchJson<T>(url, { method: method.toUpperCase(), headers, body, signal: AbortSignal.timeout(timeout) })
  }
  if (!changes) return send()
  const response = await (idempotencyKey
    ? send(idempotencyKey)
    : sendWithKey({
        path: `${method.toUpperCase()} ${url.split('?')[0]}`,
        content: `${url} ${body}`,
        send,
        isFinal: ({ data }) => isFinal(data),
      }))
  // Later connection errors must not look like the result of this change.
  noteResponse()
  return response
}
function addQuery(url: string, data: unknown): string {
  const query = data && typeof data === 'object' ? encodeQuery(data) : ''
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
}
/** Returns text unchanged, and other data as a form or as JSON, depending on the content type. */
function encodeBody(data: unknown, headers: Headers): string {
  if (typeof data === 'string') return data
  if (headers.get('content-type')?.startsWith(FORM_TYPE)) return encodeQuery(data ?? {})
  if (!headers.has('content-type')) headers.set('content-type', 'application/json')
  return JSON.stringify(data ?? {})
}
/** Whether a response is from a gateway or a network's login page, not from the backend. */
const isFromGateway = (status: number, text: string) =>
  /^\s*</.test(text) || [502, 504].includes(status) || (status > 500 && Object(parseJson(text)).code === undefined)
async function fetchJson<T>(url: string, options: RequestInit): Promise<HttpResponse<T>> {
  try {
    const response = await fetch(url, options)
    const text = await response.text()
    if (isFromGateway(response.status, text))
      throw { errMsg: 'request:fail', statusCode: response.status } satisfies TransportError
    return { statusCode: response.status, data: parseJson(text) as T }
  } catch (error) {
    throw toTransportError(error)
  }
}

export interface UploadOptions {
  url: string
  file: Blob
  name?: string
  formData?: Record<string, string>
  header?: Record<string, string>
  onProgress?: (progress: { progress: number; totalBytesSent: number; totalBytesExpectedToSend: number }) => void
}

export function uploadFile({ url, file, name = 'file', formData = {}, header = {}, onProgress }: UploadOptions) {
  return new Promise<HttpResponse<string>>((resolve, reject) => {
    const xhr = new XMLHttpRequest()
    const stallTimer = startStallTimer(() => {
      xhr.abort()
      reject({ errMsg: 'uploadFile:fail timeout' } satisfies TransportError)
    })
    xhr.open('POST', url)
    for (const [key, value] of Object.entries(header)) xhr.setRequestHeader(key, value)
    xhr.upload.onprogress = ({ loaded, total }) => {
      stallTimer.restart()
      const progress = total ? Math.round((loaded / total) * 100) : 0
      onProgress?.({ progress, totalBytesSent: loaded, totalBytesExpectedToSend: total })
    }
    xhr.onload = () => {
      stallTimer.stop()
      const { status: statusCode, responseText: data } = xhr
      if (isFromGateway(statusCode, data)) reject({ errMsg: 'uploadFile:fail', statusCode } satisfies TransportError)
      else resolve({ statusCode, data })
    }
    xhr.onerror = () => {
      stallTimer.stop()
      reject({ errMsg: 'uploadFile:fail' } satisfies TransportError)
    }
    const form = new FormData()
    for (const [key, value] of Object.entries(formData)) form.append(key, value)
    form.append(name, file, file instanceof File ? file.name : 'file')
    xhr.send(form)
  })
}

export const fileExists = (url: string) =>
  fetch(url, { headers: { range: 'bytes=0-0' } }).then(
    ({ ok, headers }) => ok && !headers.get('content-type')?.startsWith('text/html'),
    () => false,
  )

/** Also resolves if a gateway or a login page has responded. */
export async function downloadFile(url: string, onProgress?: (percent: number) => void) {
  const controller = new AbortController()
  const stallTimer = startStallTimer(() => controller.abort(new DOMException('', 'TimeoutError')))
  try {
    const response = await fetch(url, { signal: controller.signal })
    const total = Number(response.headers.get('content-length'))
    const chunks: BlobPart[] = []
    let loaded = 0
    const reader = response.body?.getReader()
    for (let chunk = await reader?.read(); chunk && !chunk.done; chunk = await reader?.read()) {
      stallTimer.restart()
      chunks.push(chunk.value as BlobPart)
      loaded += chunk.value.length
      if (total) onProgress?.(Math.round((loaded / total) * 100))
    }
    return { statusCode: response.status, file: new Blob(chunks, { type: response.headers.get('content-type') ?? '' }) }
  } catch (error) {
    throw toTransportError(error)
  } finally {
    stallTimer.stop()
  }
}

/** Calls `onEnd` if `restart` isn't called in time. */
function startStallTimer(onEnd: () => void) {
  let timer = setTimeout(onEnd, STALL_TIMEOUT_MS)
  return {
    restart() {
      clearTimeout(timer)
      timer = setTimeout(onEnd, STALL_TIMEOUT_MS)
    },
    stop: () => clearTimeout(timer),
  }
}

function toTransportError(error: unknown): TransportError {
  if (error instanceof Object && 'errMsg' in error) return error as TransportError
  return {
    errMsg: error instanceof DOMException && error.name === 'TimeoutError' ? 'request:fail timeout' : 'request:fail',
  }
}
