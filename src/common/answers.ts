import { toast, unsay } from '@/platform/dialogs'
import { isDoneAndTold } from '@/platform/outcome'
import type { Body } from '@/utils/client'

/** Every backend says 0 or 200 for a success, as a number or a text; no answer is none. */
export const succeeded = (answer?: Pick<Body, 'code'>): boolean =>
  Boolean(answer) && [0, 200].includes(Number(answer!.code))

/** What was asked for. A refusal is thrown, so that a page meets it as it meets a lost line. */
export function dataOf<T>(answer: Pick<Body<T>, 'code' | 'data'>): T {
  if (!succeeded(answer)) throw answer
  return answer.data
}

const broken = new WeakSet<object>()
/** For a client that sees by the status of an answer that the backend broke down. */
export const markBroken = (answer: object) => broken.add(answer)

/**
 * A record that may not exist yet: undefined then, which each backend says with another code. An accepted answer without
 * data is null. Rejects when nobody could tell: who has a record would be asked to fill it in, or to pay, once more.
 */
export async function recordOf<T>(call: Promise<Pick<Body<T>, 'code' | 'data'>>): Promise<T | undefined> {
  const answer = await call.catch((failure) => failure)
  if (succeeded(answer)) return answer.data ?? null
  if (!saysNone(answer)) throw answer
}
/** So a backend refuses who asks too often: nothing was done, and nothing is said of what was asked. */
const TOO_OFTEN = /频繁|请稍[后候]再?试/
/** Whether a backend knows that there is nothing, or nothing for the user. A payment that it refuses is `isRefusal`. */
export const saysNone = (failure: unknown): boolean =>
  isRefusal(failure) &&
  !TOO_OFTEN.test(reasonOf(failure)) &&
  !((failure as { statusCode?: number }).statusCode! >= 500) &&
  !broken.has(failure as object)

type Rows<T> = T[] | null | undefined
type Listed<T> = Rows<T> | { list?: Rows<T>; records?: Rows<T>; total?: number | string | null }
/**
 * The rows of a list, and how many there are in all when that is told. They stand bare, as `list` or as `records`, and
 * are left out when there are none.
 */
export function rowsOf<T>(answer: Pick<Body<Listed<T>>, 'code' | 'data'>): { rows: T[]; total?: number } {
  const data = dataOf(answer)
  if (!data || Array.isArray(data)) return { rows: data || [] }
  return { rows: data.list ?? data.records ?? [], total: Number(data.total) || undefined }
}

/** One of them that was handed over before, as the backend has it by now. One that is gone stays as it was. */
export const currentOf = <Row extends { id: string }>(known: Row, rows: Row[]): Row =>
  rows.find(({ id }) => id === known.id) ?? known

/** What has come of several things that don't need each other; what failed is undefined. Rejects when all of them did. */
export async function partly<Calls extends Promise<unknown>[]>(...calls: Calls) {
  const answers = await Promise.allSettled(calls)
  const [first] = answers
  if (first.status === 'rejected' && answers.every(({ status }) => status === 'rejected')) throw first.reason
  return answers.map((answer) => (answer.status === 'fulfilled' ? answer.value : undefined)) as {
    [place in keyof Calls]: Awaited<Calls[place]> | undefined
  }
}

/**
 * Why something was refused, in the backend's words; empty without an answer. What was accepted and lacks its data has only
 * the words of a success.
 */
export function reasonOf(failure?: unknown): string {
  const answer = (failure ?? {}) as Body
  const isOurs = failure instanceof TypeError || failure instanceof SyntaxError
  return isOurs || succeeded(answer) ? '' : answer.msg || answer.message || ''
}

/** Too many ask, or it isn't there: codes that backends have from their gateways. */
const BUSY = [429, 502, 503, 504]
/** The words of one that is busy or has broken down. Most have the code of an ordinary refusal. */
const BROKEN =
  /繁忙|开小差|(系统|服务器?|内部|未知|网络|数据库)(内部|发生|出现)?(异常|错误|故障|出错|忙|维护)|请求超时|exception|server error/i
/** Whether an answer tells nothing of what was asked, nor whether it was done. */
export const isBroken = (answer: Partial<Body>) => BUSY.includes(Number(answer.code)) || BROKEN.test(reasonOf(answer))
/**
 * Whether a backend has said no. A lost line, a gateway that can't reach it and a backend that is busy or has broken down
 * tell nothing of what was asked.
 */
export function isRefusal(failure: unknown): boolean {
  type Failure = Partial<Body> & { statusCode?: number }
  const { statusCode, data, ...bare } = (failure ?? {}) as Failure
  const answer = statusCode ? ((data ?? {}) as Partial<Body>) : bare
  return answer.code !== undefined && !isBroken(answer)
}

const told = new WeakSet<object>()
/** For a client that has told the user itself why something failed. */
export function markTold<T extends object>(failure: T): T {
  told.add(failure)
  return failure
}
export const isTold = (failure: unknown) => told.has(failure as object)

/** Why something could not be loaded, for a `load-state` in its place: what the client has just said over it goes. */
export function failureOf(failure: unknown): string | true {
  const reason = reasonOf(failure)
  if (isTold(failure)) unsay(reason)
  return reason || true
}

/**
 * Why something was not done; without an answer the network is to blame, and a refusal may have no words of its own. What
 * the user knows already isn't said again.
 */
export function tellFailure(failure?: unknown): undefined {
  if (!isLost(failure) || !isDoneAndTold()) tell(failure)
}
const isLost = (failure: unknown) => !reasonOf(failure) && !isRefusal(failure)
function tell(failure: unknown): undefined {
  if (!isTold(failure)) toast(reasonOf(failure) || (isLost(failure) ? '网络异常，请重试' : '操作失败，请重试'))
}

/** What a backend says once it has done something. When it hasn't, the user is told why, and nothing comes. */
export async function done<Answer extends Pick<Body, 'code'>>(call: Promise<Answer>): Promise<Answer | undefined> {
  try {
    const answer = await call
    if (succeeded(answer)) return answer
    throw answer
  } catch (failure) {
    // Also when something else was done before it: nobody would do this one again.
    return tell(failure)
  }
}
