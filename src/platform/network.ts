import { sendKeyed } from './idempotency'
import { noteSuccess } from './outcome'

/** The rejection of a request without a response. After a timeout, `errMsg` contains "timeout". */
export interface TransportFailure {
  errMsg: string
  /** The status of a response that isn't from the backend, but from a gateway or a public network's login page. */
  statusCode?: number
}
/**
 * Whether a response comes from a gateway or a network's login page. Some gateways return a `code` like backends do,
 * but 502 and 504 always come from gateways.
 */
const isForeign = (status: number, text: string) =>
  /^\s*</.test(text) || [502, 504].includes(status) || (status > 500 && Object(parse(text)).code === undefined)

interface Answer<T = unknown> {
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

/** Timeout of a request, in ms. */
const PATIENCE = 15_000
/** Timeout of an upload or download since its last progress, in ms. */
const STANDSTILL = 60_000
const FORM = 'application/x-www-form-urlencoded'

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
  timeout = PATIENCE,
  changes = method.toUpperCase() !== 'GET',
  idempotencyKey,
  isFinal = () => true,
}: RequestOptions<T>): Promise<Answer<T>> {
  const verb = method.toUpperCase()
  const headers = new Headers(header)
  const path = `${verb} ${url.split('?')[0]}`
  let body: string | undefined
  if (verb === 'GET') {
    const query = data && typeof data === 'object' ? encodeQuery(data) : ''
    if (query) url += (url.includes('?') ? '&' : '?') + query
  } else if (typeof data === 'string') {
    body = data
  } else if (headers.get('content-type')?.startsWith(FORM)) {
    body = encodeQuery(data ?? {})
  } else {
    body = JSON.stringify(data ?? {})
    if (!headers.has('content-type')) headers.set('content-type', 'application/json')
  }
  async function send(key?: string): Promise<Answer<T>> {
    if (key && isOwnOrigin(url)) headers.set('Idempotency-Key', key)
    try {
      const response = await fetch(url, { method: verb, headers, body, signal: AbortSignal.timeout(timeout) })
      const text = await response.text()
      if (isForeign(response.status, text))
        throw { errMsg: 'request:fail', statusCode: response.status } satisfies TransportFailure
      return { statusCode: response.status, data: parse(text) as T }
    } catch (error) {
      throw failure(error)
    }
  }
  if (!changes) return send()
  const answer = await (idempotencyKey
    ? send(idempotencyKey)
    : sendKeyed({ path, content: `${url} ${body}`, send, isFinal: ({ data }) => isFinal(data) }))
  noteSuccess()
  return answer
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
  return new Promise<Answer<string>>((resolve, reject) => {
    const call = new XMLHttpRequest()
    const patience = stopwatch(() => {
      call.abort()
      reject({ errMsg: 'uploadFile:fail timeout' } satisfies TransportFailure)
    })
    call.open('POST', url)
    for (const [key, value] of Object.entries(header)) call.setRequestHeader(key, value)
    call.upload.onprogress = ({ loaded, total }) => {
      patience.restart()
      const progress = total ? Math.round((loaded / total) * 100) : 0
      onProgress?.({ progress, totalBytesSent: loaded, totalBytesExpectedToSend: total })
    }
    call.onload = () => {
      patience.stop()
      const { status: statusCode, responseText: data } = call
      if (isForeign(statusCode, data)) reject({ errMsg: 'uploadFile:fail', statusCode } satisfies TransportFailure)
      else resolve({ statusCode, data })
    }
    call.onerror = () => {
      patience.stop()
      reject({ errMsg: 'uploadFile:fail' } satisfies TransportFailure)
    }
    const form = new FormData()
    for (const [key, value] of Object.entries(formData)) form.append(key, value)
    form.append(name, file, file instanceof File ? file.name : 'file')
    call.send(form)
  })
}

/** Whether a file exists. Only loads its first byte. */
export const isThere = (url: string) =>
  fetch(url, { headers: { range: 'bytes=0-0' } }).then(
    ({ ok, headers }) => ok && !headers.get('content-type')?.startsWith('text/html'),
    () => false,
  )

export async function downloadFile(url: string, onProgress?: (percent: number) => void) {
  const stop = new AbortController()
  const patience = stopwatch(() => stop.abort(new DOMException('', 'TimeoutError')))
  try {
    const response = await fetch(url, { signal: stop.signal })
    const total = Number(response.headers.get('content-length'))
    const parts: BlobPart[] = []
    let loaded = 0
    const reader = response.body?.getReader()
    for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
      patience.restart()
      parts.push(part.value as BlobPart)
      loaded += part.value.length
      if (total) onProgress?.(Math.round((loaded / total) * 100))
    }
    return { statusCode: response.status, file: new Blob(parts, { type: response.headers.get('content-type') ?? '' }) }
  } catch (error) {
    throw failure(error)
  } finally {
    patience.stop()
  }
}

function stopwatch(onEnd: () => void) {
  let timer = setTimeout(onEnd, STANDSTILL)
  return {
    restart() {
      clearTimeout(timer)
      timer = setTimeout(onEnd, STANDSTILL)
    },
    stop: () => clearTimeout(timer),
  }
}

const NUMBERS = /"(\w+)"\s*:\s*(\d+|\[[\d\s,]+\])(?=\s*[,}])/g
const ID = /(id|ids|idlist|\wcode)$/i
const NO_ID = /(pa|val)id$/i
/** Numbers with 16 or more digits, which JavaScript can't store exactly. */
const LONG = /\d{16}/
const COUNTS = /"(\w*(?:Num|Count|Level)|num|count|total)"\s*:\s*"(0|[1-9]\d{0,8})"/g
const MISSING = /"(\w*(?:name|province|city|area|address))"\s*:\s*"null"/gi

/**
 * Parses a response. Text that isn't JSON is returned unchanged. Backends send ids and region codes as numbers or
 * strings; here they are always strings, so that they can be compared. An id 0 means "none" and stays a number. Counts
 * become numbers, and a name or place "null" becomes null.
 */
export function parse(text: string): unknown {
  const quoted = text
    .replace(NUMBERS, (pair, name: string, value: string) => {
      const isId = (ID.test(name) && !NO_ID.test(name)) || LONG.test(value)
      return isId ? `"${name}":${value.replace(/[1-9]\d*/g, '"$&"')}` : pair
    })
    .replace(COUNTS, '"$1":$2')
    .replace(MISSING, '"$1":null')
  try {
    return JSON.parse(quoted)
  } catch {
    return text
  }
}

function failure(error: unknown): TransportFailure {
  if (error instanceof Object && 'errMsg' in error) return error as TransportFailure
  return {
    errMsg: error instanceof DOMException && error.name === 'TimeoutError' ? 'request:fail timeout' : 'request:fail',
  }
}
