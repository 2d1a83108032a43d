import type { Answer, Ask, At, Dating, MayBeSilent, Method, UrlOf } from 'contract'
import { markTold } from '@/common/answers'
import { own } from '@/common/own'
import { onSessionEnd, showExpired, showKickedOut, thisSession } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { encodeQuery, request, uploadFile, type TransportFailure, type UploadOptions } from '@/platform/network'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { BASE_URL } from './base-url'
import { changes } from './deeds'

interface Envelope<Data = unknown> {
  code: number
  data: Data
  message: string
}
export type OnProgress = UploadOptions['onProgress']

/** Whether the backend itself has said no. A lost line, or a gateway that can't reach it, tells nothing of what was asked. */
export const isRefusal = (failure: unknown) => failure instanceof Object && 'data' in failure

interface Options {
  header?: Record<string, string>
  showSuccessTip?: boolean
  hideErrorTip?: boolean
  number?: string
}
interface Call extends Options {
  url: string
  method?: string
  data?: unknown
  query?: object
}
interface Tokens {
  accessToken?: string
  refreshToken?: string
  /** In seconds. */
  accessTokenExpiresIn?: number
}

const TIMEOUT = 15000
const JSON_TYPE = { 'Content-Type': 'application/json;charset=UTF-8' }
const ELSEWHERE = '当前用户已在其它设备登录'
const STATUS_TEXTS: Record<number, string> = {
  400: '请求参数错误',
  403: '拒绝访问',
  404: '请求地址不存在',
  500: '服务器内部错误',
  502: '网关错误',
  503: '服务暂不可用',
}
/** What the client says itself; the words of all other refusals are the backend's. */
const OWN_TEXTS: Record<number, string> = { 403: '暂无权限操作', 404: '请求资源不存在' }
const SESSION_OVER = markTold({ code: 401, message: '登录状态失效' })

let refreshing: Promise<string> | undefined
let refreshTimer: ReturnType<typeof setTimeout> | undefined
onSessionEnd(() => {
  clearTimeout(refreshTimer)
  refreshing = undefined
})

/** Path, data and answer fit together; `query` is what a path with a body wants in its address. */
type Verb<M extends Method> = <const Url extends UrlOf<Dating, M>>(
  url: Url,
  ...given: Given<At<Dating, M, Url>>
) => Promise<Envelope<Answer<At<Dating, M, Url>>>>
type Given<Path> = Path extends { query: infer Query }
  ? [data: Ask<Path>, options: Options & { query: Query }]
  : MayBeSilent<Path> extends true
    ? [data?: Ask<Path>, options?: Options]
    : [data: Ask<Path>, options?: Options]
const verb = <M extends Method>(method: M) =>
  ((url: string, data: unknown = {}, options: Options & { query?: object } = {}) =>
    lnqRequest({ url, method, data, ...options })) as Verb<M>
export const get = verb('GET')
export const post = verb('POST')
export const put = verb('PUT')
export const del = verb('DELETE')

/** The one road to the dating backend: success gives the envelope, everything else rejects. */
export function lnqRequest(call: Call): Promise<Envelope> {
  return send(call, storage.get<string>('access_token'), true)
}

async function send(call: Call, token: string, mayRefresh: boolean): Promise<Envelope> {
  const { url, method = 'GET', data = {}, query, header, number, showSuccessTip, hideErrorTip } = call
  const isCurrent = thisSession()
  const answer = await request({
    url: BASE_URL.lnq + url + (query ? `?${encodeQuery(query)}` : ''),
    method,
    data: method.toUpperCase() === 'GET' ? filled(data) : data,
    header: { ...JSON_TYPE, ...header, ...(token && { token }) },
    number,
    changes: changes(url),
    timeout: TIMEOUT,
  }).catch((failure: TransportFailure) => {
    if (hideErrorTip) throw failure
    void toast(failure.errMsg.includes('timeout') ? '请求超时，请稍后重试' : '网络异常，请检查网络连接')
    throw markTold(failure)
  })
  const renewAndRepeat = async () => {
    if (!isCurrent()) throw SESSION_OVER
    // A repeated call that meets 401 again would refresh without end.
    if (!mayRefresh) {
      void showExpired()
      throw SESSION_OVER
    }
    const newer = storage.get<string>('access_token')
    return send(call, newer && newer !== token ? newer : await renew(), false)
  }

  const { statusCode } = answer
  if (statusCode === 401) return renewAndRepeat()
  const body = answer.data as Partial<Envelope> & { msg?: string }
  if (statusCode !== 200) {
    throw { code: statusCode, message: STATUS_TEXTS[statusCode] ?? `请求失败(${statusCode})`, msg: body?.msg }
  }
  if (!body || typeof body !== 'object') return { code: 200, data: body, message: '操作成功' }

  const { code = 200, message = '操作成功' } = body
  if (code === 200) {
    const status = (body.data as { status?: unknown } | undefined)?.status
    if (url.includes('/user/getMyInfo') && status !== undefined && status !== null) own.set('accountStatus', status)
    if (showSuccessTip) void toast(message)
    return { code, data: body.data, message }
  }
  if (code === 401) return renewAndRepeat()
  // Without a word of the backend it is no success either.
  const failure = { code, message: body.message || body.msg || '', data: body.data }
  if (code === 1007 || message === ELSEWHERE) {
    if (isCurrent()) void showKickedOut(failure.message || ELSEWHERE)
    throw markTold(failure)
  }
  const text = hideErrorTip ? undefined : OWN_TEXTS[code]
  if (!text) throw failure
  void toast(text)
  throw markTold(failure)
}

function filled(data: unknown) {
  if (!data || typeof data !== 'object') return {}
  return Object.fromEntries(
    Object.entries(data).filter(([, value]) => value !== undefined && value !== null && value !== ''),
  )
}

/** However many calls find the session expired, one refresh serves them all. */
async function renew(): Promise<string> {
  if (!storage.get('refreshToken')) {
    void showExpired()
    throw SESSION_OVER
  }
  const isCurrent = thisSession()
  refreshing ??= doRefreshToken().finally(() => isCurrent() && (refreshing = undefined))
  return refreshing.catch(() => {
    if (isCurrent()) void showExpired()
    throw SESSION_OVER
  })
}

export async function doRefreshToken(): Promise<string> {
  const refreshToken = storage.get<string>('refreshToken')
  if (!refreshToken) throw new Error('无refreshToken')
  const isCurrent = thisSession()
  const answer = await request<{ code: number; data?: Tokens; message?: string }>({
    url: BASE_URL.lnq + '/sys/refreshToken',
    method: 'POST',
    header: { ...JSON_TYPE, refreshToken },
    timeout: TIMEOUT,
  })
  // These tokens belong to someone who has left.
  if (!isCurrent()) throw SESSION_OVER
  if (answer.statusCode !== 200) throw new Error(`刷新token失败(HTTP ${answer.statusCode})`)
  if (typeof answer.data !== 'object') throw new Error('刷新token响应解析失败')
  const { code, data, message } = answer.data
  if (code !== 200 || !data) throw new Error(message || '刷新token失败')
  if (!data.accessToken) throw new Error('刷新token返回数据异常：缺少accessToken')
  saveTokenAndSetupTimer(data)
  return data.accessToken
}

export function saveTokenAndSetupTimer({ accessToken, refreshToken, accessTokenExpiresIn }: Tokens) {
  if (accessToken) useUserStore().setToken(accessToken)
  if (refreshToken) own.set('refreshToken', refreshToken)
  if (!accessTokenExpiresIn) return
  own.set('tokenExpireTime', Date.now() + 1000 * accessTokenExpiresIn)
  refreshIn(accessTokenExpiresIn)
}

function refreshIn(seconds: number) {
  clearTimeout(refreshTimer)
  if (seconds > 0)
    refreshTimer = setTimeout(() => void doRefreshToken().catch(() => undefined), Math.max(1000 * (seconds - 10), 5000))
}

/** Called after a switch of accounts, which restores the tokens of the other one. */
export function initTokenRefreshTimer() {
  if (!storage.get('access_token') || !storage.get('refreshToken')) return
  const expiry = storage.get<number>('tokenExpireTime')
  const left = expiry ? Math.floor((expiry - Date.now()) / 1000) : 60
  if (left > 10) refreshIn(left)
  else void doRefreshToken().catch(() => undefined)
}

/** Ids of seventeen digits and more would lose their last ones as numbers. */
const quoteLongIntegers = (text: string) => text.replace(/:\s*(\d{15,})\s*([,}\]])/g, ':"$1"$2')

export async function upload(
  path: string,
  file: Blob,
  formData: Record<string, string> = {},
  {
    header,
    fileName = 'file',
    hideErrorTip,
    onProgress,
  }: Options & { fileName?: string; onProgress?: OnProgress } = {},
): Promise<Envelope> {
  const say = (text: string) => void (hideErrorTip || toast(text))
  const answer = await uploadFile({
    url: BASE_URL.frs + path,
    file,
    name: fileName,
    formData,
    header: { token: storage.get<string>('access_token'), ...header },
    onProgress,
  }).catch((failure) => {
    say('上传失败，请检查网络')
    throw failure
  })
  if (answer.statusCode !== 200) {
    say(`上传失败(${answer.statusCode})`)
    throw new Error(`上传失败: ${answer.statusCode}`)
  }
  let body: Envelope
  try {
    body = JSON.parse(quoteLongIntegers(answer.data))
  } catch {
    // Some stores answer with the bare address; any other text is no upload.
    if (/^https?:\/\/\S+$/.test(answer.data)) return { code: 200, data: answer.data, message: '' }
    say('上传失败')
    throw new Error('上传失败')
  }
  if (body.code === 200) return body
  const tooLarge = body.code === 5000 || /Maximum upload size exceeded|上传大小|文件大小/.test(body.message)
  say(tooLarge ? '上传图片大小超出限制' : body.message || '上传失败')
  throw body
}

/** Images go the same way. */
export const uploadfrs = upload
