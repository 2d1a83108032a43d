import type { Account, Client } from 'contract'
import type { ClosedRequest } from 'contract/vj/requests'
import { errorMessage, isUnavailable } from '@/common/responses'
import { showExpired, thisSession } from '@/common/session'
import { hideLoading } from '@/platform/dialogs'
import {
  encodeQuery,
  request,
  isOwnOrigin,
  uploadFile,
  type RequestOptions,
  type TransportError,
  type UploadOptions,
} from '@/platform/network'
import { newIdempotencyKey, requestTracker } from '@/platform/idempotency'
import { parseJson } from '@/platform/json'
import { storage } from '@/platform/storage'
import { BASE_URL } from './base-url'
import { renewToken } from './tokens'

type ExtraData = Record<string, unknown> | null | undefined
/**
 * The body of a backend's response, with its message in `msg` or `message`. Which code means success depends on the
 * backend.
 */
export interface Body<T = unknown, More extends ExtraData = ExtraData> {
  code: number | string
  msg: string
  message: string
  data: T
  map: More
}

export const IMAGE_TIMEOUT_MS = 60_000

/** Paths whose requests change data, even if they use GET. */
const CHANGING_PATHS =
  /\/((add|confirm|create|delete|del|end|exchange|save|update)[A-Z]\w*|ball\/(get|send)|smsSend|toHello|waiterjiedan)$/
const changesData = (url: string) => CHANGING_PATHS.test(url.split('?')[0]) || undefined

export type RequestKeys = Pick<RequestOptions, 'idempotencyKey'>
export interface Call extends Pick<RequestOptions, 'url' | 'method' | 'data' | 'timeout'>, RequestKeys {
  /** For requests that have a query and a body. */
  query?: object
}
type Headers = (token: string) => Record<string, string>

/**
 * Sends a request to any backend. Also resolves if the backend refuses the request. If the session has expired and can
 * be renewed, the request is sent again.
 */
export async function sendRequest<T = unknown>({ query, ...call }: Call, headers: Headers) {
  const isCurrent = thisSession()
  const track = requestTracker()
  const url = call.url + (query ? `?${encodeQuery(query)}` : '')
  const send = async (token: string) => {
    const isFinal = (body: Body<T>) => !isUnavailable(Object(body))
    const sentRequest = request<Body<T>>({ ...call, url, header: headers(token), changes: changesData(url), isFinal })
    const { statusCode, data: body } = await sentRequest.catch((error: TransportError) => {
      if (error.statusCode !== 401) throw error
      // Some servers return an HTML page with status 401 when the session has expired.
      return { statusCode: 401, data: { code: 401 } as Body<T> }
    })
    return { statusCode, body, isExpired: statusCode === 401 || Number(body?.code) === 401 }
  }
  const token = storage.get('access_token')
  const response = await send(token)
  const newToken = token && response.isExpired && isCurrent() && (await renewToken(token))
  return newToken && isCurrent() ? track(() => send(newToken)) : response
}

interface Rules {
  root: string
  /** If set, unsuccessful responses reject. Otherwise, callers check the code. */
  isSuccess?: (body: Body) => boolean
}
export function client<Paths>({ root, isSuccess }: Rules) {
  const sendToBackend = async ({ url, method = 'POST', data = {}, form, ...more }: Call & { form?: true }) => {
    const isCurrent = thisSession()
    const type = form ? 'application/x-www-form-urlencoded' : 'application/json'
    const call = { ...more, url: root + url.replace(/^\//, ''), method, data }
    const headers = (token: string) => ({ 'content-type': type, token })
    const { body, isExpired } = await sendRequest(call, headers).finally(hideLoading)
    // All backends share the session, so it has expired for the whole app.
    if (isExpired && storage.get('access_token') && isCurrent()) void showExpired()
    if (isSuccess && !isSuccess(body)) throw body
    return body
  }
  return sendToBackend as unknown as Client<Paths>
}

const requestAccount = client<Account>({ root: BASE_URL.vj })
/**
 * Cancels the request with this key, unless it was already processed. Returns whether it was, and its response, or
 * `undefined` if the backend can't tell.
 */
export async function closeRequest(key: string): Promise<ClosedRequest | undefined> {
  if (!isOwnOrigin(BASE_URL.vj)) return undefined
  // `sendOnce` ignores requests that have a key of their own.
  const response = requestAccount({ url: 'requests/close', data: { key }, idempotencyKey: newIdempotencyKey() })
  const body = await response.catch((error: TransportError) => {
    // Statuses below 500 only mean that the server doesn't have this path.
    if (!error.statusCode || error.statusCode >= 500) throw error
  })
  if (Number(body?.code) === 401 || isUnavailable(Object(body))) throw { errMsg: 'request:fail', ...body }
  return typeof body?.data?.isDone === 'boolean' ? body.data : undefined
}

const TOO_LARGE = /Maximum upload size exceeded|上传大小|文件大小/
/** Resolves with the response, which is only a URL on some file servers. */
export async function sendFile(upload: UploadOptions): Promise<unknown> {
  const header = { token: storage.get('access_token'), ...upload.header }
  const { statusCode, data } = await uploadFile({ ...upload, header })
  const body = parseJson(data) as Partial<Body> | string | undefined
  const { code } = Object(body) as Partial<Body>
  const message = errorMessage(body)
  const isTooLarge = Number(code) === 5000 || TOO_LARGE.test(message)
  if (isTooLarge) throw { statusCode, code, message: '上传图片大小超出限制' }
  if (statusCode !== 200) throw { statusCode, code, message }
  return body
}
