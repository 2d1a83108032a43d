import { sendWithKey } from './idempotency'
import { noteSuccess } from './outcome'

/** The rejection of a request without a response. After a timeout, `errMsg` contains "timeout". */
export interface TransportError {
  errMsg: string
  /** The status of a response that isn't from the backend, but from a gateway or a public network's login page. */
  statusCode?: number
}
/**
 * Whether a response comes from a gateway or a network's login page: it is HTML, or has a status above 500 and no
 * `code`. 502 and 504 always come from gateways, even with a `code`.
 */
const isNotFromBackend = (status: number, text: string) =>
  /^\s*</.test(text) || [502, 504].includes(status) || (status > 500 && Object(parse(text)).code === undefined)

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
  /** Whether the request changes data. Some backends also do that by GET. */
  changes?: boolean
  /** The idempotency key, for callers that store it. Other requests that change data get one automatically. */
  idempotencyKey?: string
  /** Whether the response is final. If the backend was busy, for example, a retry uses the same idempotency key. */
  isFinal?: (data: T) => boolean
}

const TIMEOUT_MS = 15_000
/** Limit for the time since the last progress, as uploads and downloads may take long. */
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

/** Whether the URL belongs to the server of the app. Other servers may refuse requests with an idempotency key. */
export const isOwnOrigin = (url: string) => new URL(url, location.href).origin === location.origin

/** Resolves with any response of a backend, whatever its status. Rejects with `{ errMsg }` if there is none. */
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
  const httpMethod = method.toUpperCase()
  const headers = new Headers(header)
  const endpoint = `${httpMethod} ${url.split('?')[0]}`
  let body: string | undefined
  if (httpMethod === 'GET') {
    const query = data && typeof data === 'object' ? encodeQuery(data) : ''
    if (query) url += (url.includes('?') ? '&' : '?') + query
  } else if (typeof data === 'string') {
    body = data
  } else if (headers.get('content-type')?.startsWith(FORM_TYPE)) {
    body = encodeQuery(data ?? {})
  } else {
    body = JSON.stringify(data ?? {})
    if (!headers.has('content-type')) headers.set('content-type', 'application/json')
  }
  async function send(key?: string): Promise<HttpResponse<T>> {
    if (key && isOwnOrigin(url)) headers.set('Idempotency-Key', key)
    try {
      const response = await fetch(url, { method: httpMethod, headers, body, signal: AbortSignal.timeout(timeout) })
      const text = await response.text()
      if (isNotFromBackend(response.status, text))
        throw { errMsg: 'request:fail', statusCode: response.status } satisfies TransportError
      return { statusCode: response.status, data: parse(text) as T }
    } catch (error) {
      throw toTransportError(error)
    }
  }
  if (!changes) return send()
  const response = await (idempotencyKey
    ? send(idempotencyKey)
    : sendWithKey({ path: endpoint, content: `${url} ${body}`, send, isFinal: ({ data }) => isFinal(data) }))
  noteSuccess()
  return response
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
      if (isNotFromBackend(statusCode, data)) reject({ errMsg: 'uploadFile:fail', statusCode } satisfies TransportError)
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

/** Only loads the first byte. */
export const fileExists = (url: string) =>
  fetch(url, { headers: { range: 'bytes=0-0' } }).then(
    ({ ok, headers }) => ok && !headers.get('content-type')?.startsWith('text/html'),
    () => false,
  )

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

const NUMBER_FIELD = /"(\w+)"\s*:\s*(\d+|\[[\d\s,]+\])(?=\s*[,}])/g
const ID_NAME = /(id|ids|idlist|\wcode)$/i
const NOT_ID_NAME = /(pa|val)id$/i
/** Numbers with 16 or more digits, which JavaScript can't store exactly. */
const LONG_NUMBER = /\d{16}/
const COUNT_FIELD = /"(\w*(?:Num|Count|Level)|num|count|total)"\s*:\s*"(0|[1-9]\d{0,8})"/g
const NULL_FIELD = /"(\w*(?:name|province|city|area|address))"\s*:\s*"null"/gi

/**
 * Parses a response. Text that isn't JSON is returned unchanged. Backends send ids and region codes as numbers or
 * strings; here they are always strings, so that they can be compared. An id 0 means "none" and stays a number. Counts
 * become numbers, and a name or place "null" becomes null.
 */
export function parse(text: string): unknown {
  const normalized = text
    .replace(NUMBER_FIELD, (pair, name: string, value: string) => {
      const isId = (ID_NAME.test(name) && !NOT_ID_NAME.test(name)) || LONG_NUMBER.test(value)
      return isId ? `"${name}":${value.replace(/[1-9]\d*/g, '"$&"')}` : pair
    })
    .replace(COUNT_FIELD, '"$1":$2')
    .replace(NULL_FIELD, '"$1":null')
  try {
    return JSON.parse(normalized)
  } catch {
    return text
  }
}

function toTransportError(error: unknown): TransportError {
  if (error instanceof Object && 'errMsg' in error) return error as TransportError
  return {
    errMsg: error instanceof DOMException && error.name === 'TimeoutError' ? 'request:fail timeout' : 'request:fail',
  }
}
