import { hideToast, toast } from '@/platform/dialogs'
import { isResultShown, noteRefusal } from '@/platform/outcome'
import type { Body } from '@/utils/client'

/** Backends report a success with code 0 or 200, as a number or a string. */
export const succeeded = (response?: Pick<Body, 'code'>): boolean =>
  Boolean(response) && [0, 200].includes(Number(response!.code))

export function dataOf<T>(response: Pick<Body<T>, 'code' | 'data'>): T {
  if (!succeeded(response)) throw response
  return response.data
}

/**
 * Returns a record, `undefined` if there is none, or `null` if a success has no data. Throws if it is unknown whether
 * the record exists, so that users don't create or pay for it again.
 */
export async function dataIfFound<T>(call: Promise<Pick<Body<T>, 'code' | 'data'>>): Promise<T | undefined> {
  const answer = await call.catch((error) => error)
  if (succeeded(answer)) return answer.data ?? null
  if (!isNotFound(answer)) throw answer
}

/** Messages with which some backends report an empty list as an error. */
const EMPTY_LIST_MESSAGE = /^(暂无|没有|无)(更多|相关)?(数据|记录|内容|信息)(了|请|\P{L}|$)/u
type Rows<T> = T[] | null | undefined
type Listed<T> = Rows<T> | { list?: Rows<T>; records?: Rows<T>; total?: number | string | null }
/**
 * Returns the rows of a list in any format that backends use. `total` is the length of the whole list, if it is known.
 */
export function rowsOf<T>(response: Pick<Body<Listed<T>>, 'code' | 'data'>): { rows: T[]; total?: number } {
  if (EMPTY_LIST_MESSAGE.test(errorMessage(response))) return { rows: [] }
  const data = dataOf(response)
  if (!data || Array.isArray(data)) return { rows: data || [] }
  return { rows: data.list ?? data.records ?? [], total: Number(data.total) || undefined }
}

/** Returns the latest version of a row, or `known` if the list no longer has it. */
export const currentOf = <Row extends { id: string }>(known: Row, rows: Row[]): Row =>
  rows.find(({ id }) => id === known.id) ?? known

/**
 * Matches reports of an outage such as "系统繁忙", but not refusals such as "该师傅业务繁忙". Backends may send both with the same
 * code.
 */
const OUTAGE_MESSAGE = new RegExp(
  String.raw`(^|\P{L})(当前|目前)?` +
    '(系统|服务器?|网络|数据库|平台|后台|接口|请求|连接|内部|未知|发生|出现|正在?|暂时?)+' +
    '(繁忙|忙|异常|错误|故障|出错|超时|维护|升级|开小差|不可用)+[中了啦]?' +
    String.raw`($|请|\P{L})|exception|server error`,
  'iu',
)
/** Codes of gateways: too many requests, or the backend can't be reached. */
const GATEWAY_CODES = [429, 502, 503, 504]
/** Whether the backend is down or busy. The request may still have been processed. */
export const isUnavailable = (response: Partial<Body>) =>
  GATEWAY_CODES.includes(Number(response.code)) || OUTAGE_MESSAGE.test(errorMessage(response))

/** Whether the backend has refused the request, and not just failed to process it. */
export function isRefusal(error: unknown): boolean {
  const { statusCode, data, ...body } = Object(error) as Partial<Body> & { statusCode?: number }
  // Some errors are whole HTTP responses.
  const response = statusCode ? (Object(data) as Partial<Body>) : body
  return response.code !== undefined && !isUnavailable(response)
}

/** Matches messages that ask the user to try again, unless they report a missing record. */
const TRY_AGAIN_MESSAGE = /^(?!.*(暂无|没有|不存在|尚未|还未)).*(频繁|稍[后候]再?试)/
/** Whether to treat an error as "no such record": true for refusals, unless they ask the user to try again. */
export const isNotFound = (error: unknown): boolean => isRefusal(error) && !TRY_AGAIN_MESSAGE.test(errorMessage(error))

/** Returns the backend's message, or an empty string if there is none. */
export function errorMessage(error?: unknown): string {
  const response = (error ?? {}) as Body
  const isProgramError = error instanceof TypeError || error instanceof SyntaxError
  // A success without data may be thrown as an error, but its message only says "success".
  return isProgramError || succeeded(response) ? '' : response.msg || response.message || ''
}

const reportedErrors = new WeakSet<object>()
/** Marks an error as already shown to the user. */
export function markReported<T extends object>(failure: T): T {
  reportedErrors.add(failure)
  return failure
}
export const isReported = (error: unknown) => reportedErrors.has(error as object)

/**
 * Returns the message that a page shows instead of its content, or `true` if the error has none. Hides the toast that
 * shows the same message.
 */
export function loadError(error: unknown): string | true {
  const reason = errorMessage(error)
  if (isReported(error)) hideToast(reason)
  return reason || true
}

const hasNoResponse = (error: unknown) => !errorMessage(error) && !isRefusal(error)
function showError(error: unknown): undefined {
  if (isRefusal(error)) noteRefusal()
  if (!isReported(error)) toast(errorMessage(error) || (hasNoResponse(error) ? '网络异常，请重试' : '操作失败，请重试'))
}

/**
 * Shows why a request failed, unless the user already knows. Once the user has seen the result of a change, lost
 * connections aren't reported until the next tap.
 */
export function toastError(error?: unknown): undefined {
  if (!hasNoResponse(error) || !isResultShown()) showError(error)
}

/** Returns the response of a success. Otherwise shows the reason and returns `undefined`. */
export async function withErrorToast<Answer extends Pick<Body, 'code'>>(
  call: Promise<Answer>,
): Promise<Answer | undefined> {
  try {
    const answer = await call
    if (succeeded(answer)) return answer
    throw answer
  } catch (error) {
    // `toastError` could hide this error after an earlier message.
    return showError(error)
  }
}
