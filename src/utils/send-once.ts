import { markReported } from '@/common/responses'
import { formatDate } from '@/common/formats'
import { isGuest } from '@/common/session'
import { drafts } from '@/common/user-storage'
import { isRecent, newIdempotencyKey, KEY_CONFLICT, withSender } from '@/platform/idempotency'
import { confirm } from '@/platform/dialogs'
import type { TransportError } from '@/platform/network'
import { translate } from '@/platform/translate'
import { closeRequest } from './client'

/** A request whose response is missing. It is stored in case the app is restarted. */
interface PendingRequest {
  path: string
  key: string
  at: number
  /** Describes the content in questions. */
  label?: string
  /** Whether the user has left the form, and its content was discarded. Other content is a new record then. */
  isLeft?: boolean
}
/** How long backends remember an idempotency key. */
const KEY_LIFETIME_MS = 24 * 3600_000

const describe = ({ at, label = '' }: PendingRequest, text: string) =>
  `${`${formatDate(at)} ${label}`.trim()}\n${translate(text)}`
const confirmAnother = (earlier: PendingRequest, isOther: boolean) =>
  confirm({
    title: '上次的内容已提交成功',
    text: describe(
      earlier,
      isOther ? '之后的修改还没有提交。要把现在的内容再提交一份吗？' : '已提交过同样的内容。要再提交一份吗？',
    ),
    confirmText: '再提交一份',
    cancelText: '不用了',
  })
const confirmRisk = (earlier: PendingRequest, question: string) =>
  confirm({
    title: '上次的结果不明',
    text: describe(earlier, question),
    confirmText: '继续提交',
    cancelText: '暂不提交',
  })
/** An error that shows no message. */
const silentError = () => markReported({ errMsg: 'request:fail' } satisfies TransportError)

const storageKeyOf = (formKey: string) => `unanswered ${formKey}`
/**
 * Call this when the user has left a form and its content was discarded. Then `sendOnce` only treats equal content as a
 * retry, and sends other content without a question.
 */
export function markFormLeft(formKey: string) {
  const pending = drafts.get<PendingRequest[]>(storageKeyOf(formKey)) || []
  const left = pending.map((request) => ({ ...request, isLeft: true }))
  if (left.length) drafts.set(storageKeyOf(formKey), left)
}

/**
 * Sends content that a user has written, so that it is saved only once. If an earlier request to add a record got no
 * response, first asks the backend for its status:
 *
 * - Not processed: the earlier request is cancelled, and the new content is sent.
 * - Processed a few minutes ago, with the same content, and its records are unchanged: `send` gets the stored response.
 * - Otherwise: the user decides whether to add the content again. If not, and the content has changed since,
 *   `sendOnce` rejects without a message, so that the user can continue editing.
 *
 * Changes to an existing record also get the stored response if nothing has changed, and are sent again otherwise.
 *
 * This only covers requests that `send` sends before its first `await`. For later ones, use a `requestTracker`.
 *
 * `riskQuestion` is for requests that cost money: the user has to confirm it if the backend doesn't know the status.
 * Questions show the earlier request's `label`.
 */
export async function sendOnce<T>(
  formKey: string,
  send: () => T,
  riskQuestion?: string,
  label?: string,
): Promise<Awaited<T>> {
  // Backends don't tell guests the status of a request.
  if (isGuest()) return await send()
  const storageKey = storageKeyOf(formKey)
  const loadPending = () => drafts.get<PendingRequest[]>(storageKey) || []
  function forget({ key }: PendingRequest) {
    const others = loadPending().filter((request) => request.key !== key)
    if (others.length) drafts.set(storageKey, others)
    else drafts.remove(storageKey)
  }

  /** Returns the response to the earlier request, or `undefined` if the new one has to be sent. */
  async function responseToEarlier<R extends { statusCode: number }>(
    earlier: PendingRequest,
    sendAgain: () => Promise<R>,
  ): Promise<R | undefined> {
    const closed = Date.now() - earlier.at < KEY_LIFETIME_MS ? await closeRequest(earlier.key) : undefined
    if (!closed && riskQuestion && !(await confirmRisk(earlier, riskQuestion))) throw silentError()
    if (!closed?.isDone) return
    const isChange = !closed.isNew && !riskQuestion
    if (isChange && closed.hasChanged) return
    const response = await sendAgain()
    const isOther = response.statusCode === KEY_CONFLICT
    if (isOther && (isChange || earlier.isLeft)) return
    if (!isOther && (isChange || (!closed.hasChanged && isRecent(earlier)))) return response
    const isWanted = await confirmAnother(earlier, isOther)
    if (isWanted) return
    // The user can continue editing. The question appears again next time, also if the user has gone back.
    if (isWanted === undefined || isOther) throw silentError()
    return response
  }

  const earlierRequests = loadPending()
  const lostRequests: PendingRequest[] = []
  const result = await withSender<T>(async ({ path, send, isFinal }) => {
    const earlier = earlierRequests.find((request) => request.path === path)
    if (earlier) {
      const response = await responseToEarlier(earlier, () => send(earlier.key))
      forget(earlier)
      if (response) return response
    }
    const request = { path, key: newIdempotencyKey(), at: Date.now(), label }
    drafts.set(storageKey, [...loadPending(), request])
    try {
      const response = await send(request.key)
      if (isFinal(response)) forget(request)
      return response
    } catch (error) {
      lostRequests.push(request)
      throw error
    }
  }, send)
  // The form has its result, so the user needn't be asked about these requests any more.
  ;[...earlierRequests, ...lostRequests].forEach(forget)
  return result
}
