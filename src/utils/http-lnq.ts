/*
 * Sends the dating mini-app's requests and uploads and turns each outcome into an envelope or a
 * thrown failure. The typed shortcuts pass through `lnqRequest`, which adds the base URL and
 * headers, then checks in turn for transport errors, an expired session, the HTTP status and the
 * code in the body. Failures that the user has been told about are marked as reported, so that
 * callers can avoid a second message. `upload` goes to another server and has its own error texts.
 */
import type { ResponseData, RequestData, EndpointOf, Dating, HasOptionalData, Method, UrlOf } from 'contract'
import type { OwnProfile } from 'contract/lnq/profiles'
import { errorMessage, isReported, markReported } from '@/common/responses'
import { userStorage } from '@/common/user-storage'
import { showExpired, showKickedOut, thisSession } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { isResultShown } from '@/platform/outcome'
import type { TransportError, UploadOptions } from '@/platform/network'
import { BASE_URL } from './base-url'
import { sendRequest, sendFile, type Call, type RequestKeys } from './client'

export { doRefreshToken, initTokenRefreshTimer, saveTokenAndSetupTimer } from './tokens'

interface Envelope<Data = unknown> {
  code: number
  data: Data
  message: string
}

interface Options extends RequestKeys {
  header?: Record<string, string>
  showSuccessTip?: boolean
  hideErrorTip?: boolean
  timeout?: number
}

const OTHER_DEVICE_MESSAGE = '当前用户已在其它设备登录'
const STATUS_MESSAGES: Record<number, string> = {
  400: '请求参数错误',
  403: '拒绝访问',
  404: '请求地址不存在',
  500: '服务器内部错误',
  502: '网关错误',
  503: '服务暂不可用',
}
/** Messages that replace the backend's message, by code. */
const CLIENT_MESSAGES: Record<number, string> = { 403: '暂无权限操作', 404: '请求资源不存在' }
/**
 * Expired requests share this object. It is marked in advance because `showExpired` informs the
 * user.
 */
const SESSION_EXPIRED = markReported({ code: 401, message: '登录状态失效' })

/**
 * A request function that derives the types of the data and the response from the path. GET requests send `data` as URL
 * parameters, others use `query` for them.
 */
type RequestFunction<M extends Method> = <const Url extends UrlOf<Dating, M>>(
  url: Url,
  ...options: Arguments<EndpointOf<Dating, M, Url>>
) => Promise<Envelope<ResponseData<EndpointOf<Dating, M, Url>>>>
/**
 * An endpoint with a `query` type makes `options` mandatory, as the query travels there. Otherwise
 * only `data` can be mandatory.
 */
type Arguments<Path> = Path extends { query: infer Query }
  ? [data: RequestData<Path>, options: Options & { query: Query }]
  : HasOptionalData<Path> extends true
    ? [data?: RequestData<Path>, options?: Options]
    : [data: RequestData<Path>, options?: Options]
/**
 * The cast is needed because the implementation takes any path and data. Only `RequestFunction`
 * ties them to the contract.
 */
const requestWith = <M extends Method>(method: M) =>
  ((url: string, data: unknown = {}, options: Options & { query?: object } = {}) =>
    lnqRequest({ url, method, data, ...options })) as RequestFunction<M>
export const get = requestWith('GET')
export const post = requestWith('POST')
export const put = requestWith('PUT')
export const del = requestWith('DELETE')

export async function lnqRequest(options: Call & Options): Promise<Envelope> {
  const { method = 'GET', data = {}, header, showSuccessTip, hideErrorTip, ...call } = options
  // Must run before the request is sent, so that a late response can be told from one that belongs
  // to the present login.
  const isCurrent = thisSession()
  // `url` has to follow the spread, which contains the path without the base URL. `call.url` stays
  // the bare path for the check below.
  const sent = { ...call, url: BASE_URL.lnq + call.url, method }
  const { statusCode, body, isExpired } = await sendRequest(
    { ...sent, data: method.toUpperCase() === 'GET' ? withoutEmptyValues(data) : data },
    (token) => ({ 'content-type': 'application/json;charset=UTF-8', ...header, ...(token && { token }) }),
  ).catch((error: TransportError) => {
    // The response isn't from the backend, but for example from a gateway that can't reach it.
    if (error.statusCode && error.statusCode !== 200) throw errorOfStatus(error.statusCode)
    // With `hideErrorTip` the error stays unmarked, so the caller can still show it.
    if (hideErrorTip || isReported(error)) throw error
    if (isResultShown()) throw markReported(error)
    throw showAndMark(error.errMsg.includes('timeout') ? '请求超时，请稍后重试' : '网络异常，请检查网络连接', error)
  })
  if (isExpired) {
    // After another login in the meantime, the old request still fails, but shows no dialog.
    if (isCurrent()) void showExpired()
    throw SESSION_EXPIRED
  }
  // `message` comes from the status table and `msg` from the body. A 502 thus has the message
  // “网关错误”, whatever the gateway wrote.
  if (statusCode !== 200) throw { ...errorOfStatus(statusCode), msg: errorMessage(body), data: body }
  // An empty or plain text body with status 200 counts as a success.
  if (!body || typeof body !== 'object') return { code: 200, data: body, message: '操作成功' }

  const { code = 200, message = '操作成功' } = body as Partial<typeof body>
  if (code === 200) {
    // `refreshBlockedStatus` ignores the response and relies on this write. A response without a
    // status keeps the stored one.
    const status = (body.data as Partial<OwnProfile> | undefined)?.status
    if (call.url.includes('/user/getMyInfo') && status !== undefined && status !== null)
      userStorage.set('accountStatus', status)
    if (showSuccessTip) toast(message)
    return { code, data: body.data, message }
  }
  // The local `message` can't be used, as its default text reports a success.
  const failure = { code, message: body.message || body.msg || '', data: body.data, map: body.map }
  if (code === 1007 || message === OTHER_DEVICE_MESSAGE) {
    if (isCurrent()) void showKickedOut(failure.message || OTHER_DEVICE_MESSAGE)
    throw markReported(failure)
  }
  // Only the codes 403 and 404 are shown here. Other failures are thrown unmarked, and the caller
  // has to show them.
  const text = hideErrorTip ? undefined : CLIENT_MESSAGES[Number(code)]
  throw text ? showAndMark(text, failure) : failure
}
function showAndMark<T extends object>(text: string, failure: T): T {
  toast(text)
  return markReported(failure)
}
const errorOfStatus = (statusCode: number) => ({
  statusCode,
  code: statusCode,
  message: STATUS_MESSAGES[statusCode] ?? `请求失败(${statusCode})`,
})

/**
 * Keeps 0 and false: `{ page: 0, name: '' }` becomes `{ page: 0 }`.
 */
function withoutEmptyValues(data: unknown) {
  if (!data || typeof data !== 'object') return {}
  return Object.fromEntries(
    Object.entries(data).filter(([, value]) => value !== undefined && value !== null && value !== ''),
  )
}

/**
 * Uploads a file of the dating mini-app. Shows a toast if that fails, unless `hideErrorTip` is set. Other mini-apps use
 * `@/common/upload`.
 */
export async function upload(
  path: string,
  file: Blob,
  formData: Record<string, string> = {},
  {
    header,
    fileName = 'file',
    hideErrorTip,
    onProgress,
  }: Pick<Options, 'header' | 'hideErrorTip'> & { fileName?: string; onProgress?: UploadOptions['onProgress'] } = {},
): Promise<Envelope> {
  try {
    const body = await sendFile({ url: BASE_URL.frs + path, file, name: fileName, formData, header, onProgress })
    // Some file servers return only the URL.
    if (typeof body === 'string') return { code: 200, data: body, message: '' }
    // Lands in the `catch` below, so refusals and connection errors share one path.
    if ((body as Envelope)?.code !== 200) throw body
    return body as Envelope
  } catch (error) {
    // Without a text in the error, status 502 gives “上传失败(502)”, a mere code “上传失败”, and neither
    // of them the hint about the network.
    const { code, statusCode = 200 } = error as { code?: number; statusCode?: number }
    const defaultText = statusCode !== 200 ? `上传失败(${statusCode})` : code ? '上传失败' : '上传失败，请检查网络'
    const text = errorMessage(error) || defaultText
    if (!hideErrorTip) toast(text)
    // Marked even if the toast was hidden, unlike in `lnqRequest`.
    throw markReported(error as object)
  }
}

export const uploadfrs = upload
