import { markReported } from '@/common/answers'
import { formatDate } from '@/common/formats'
import { drafts } from '@/common/user-storage'
import { isRecent, newIdempotencyKey, KEY_CONFLICT, withSender } from '@/platform/idempotency'
import { confirm } from '@/platform/dialogs'
import type { TransportError } from '@/platform/network'
import { translate } from '@/platform/translate'
import { closeRequest } from './client'

/** A request without a response. */
interface PendingRequest {
  path: string
  key: string
  at: number
}
/** How long backends remember an idempotency key, in ms. */
const DAY = 24 * 3600_000

const confirmAnother = ({ at }: PendingRequest, hasChanged: boolean) =>
  confirm({
    title: '上次的内容已提交成功',
    text: hasChanged
      ? '之后的修改还没有提交。要把现在的内容再提交一份吗？'
      : `${formatDate(at)} ${translate('已提交过同样的内容。要再提交一份吗？')}`,
    confirmText: '再提交一份',
    cancelText: '不用了',
  })
const confirmRisk = (text: string) =>
  confirm({ title: '上次的结果不明', text, confirmText: '继续提交', cancelText: '暂不提交' })
/** The rejection if the user continues editing, which needs no message. */
const silentError = () => markReported({ errMsg: 'request:fail' } satisfies TransportError)

/**
 * Sends content that a user has written, so that it exists only once. If an earlier request of this `name` got no
 * response, even before a restart, the backend returns its status:
 *
 * - It wasn't processed: it never will be, and the new content is sent.
 * - It was processed in the last minutes, with the same content: `send` gets the stored response.
 * - Otherwise the user decides whether to add the content again. If not, and the content has changed since, `sendOnce`
 *   rejects without a message, so that the user can continue editing.
 *
 * For requests that cost money, the user is asked `question` if the backend can't tell.
 *
 * Only applies to requests that `send` sends before its first `await`, and to later ones in a `requestTracker`.
 */
export async function sendOnce<T>(name: string, send: () => T, riskQuestion?: string): Promise<Awaited<T>> {
  const storageKey = `unanswered ${name}`
  const storedRequests = () => drafts.get<PendingRequest[]>(storageKey) || []
  const earlierRequests = storedRequests()
  function forget({ key }: PendingRequest) {
    const others = storedRequests().filter((pendingRequest) => pendingRequest.key !== key)
    if (others.length) drafts.set(storageKey, others)
    else drafts.remove(storageKey)
  }
  /** Returns the response to the earlier request, or `undefined` if the new one has to be sent. */
  async function responseOfEarlier<R extends { statusCode: number }>(
    pendingRequest: PendingRequest,
    repeat: () => Promise<R>,
  ) {
    const closed = Date.now() - pendingRequest.at < DAY ? await closeRequest(pendingRequest.key) : undefined
    if (!closed && riskQuestion && !(await confirmRisk(riskQuestion))) throw silentError()
    // A change to an existing record is sent again without a question, unless it costs money.
    if (!closed?.isDone || !(closed.isNew || riskQuestion)) return
    const response = await repeat()
    const hasChanged = response.statusCode === KEY_CONFLICT
    if (!hasChanged && isRecent(pendingRequest)) return response
    const isWanted = await confirmAnother(pendingRequest, hasChanged)
    if (isWanted) return
    // If the user goes back instead of answering, the question appears again next time.
    if (isWanted === undefined) throw silentError()
    if (!hasChanged) return response
    forget(pendingRequest)
    throw silentError()
  }

  const requestsWithoutResponse: PendingRequest[] = []
  const result = await withSender<T>(async ({ path, send, isFinal }) => {
    const earlierRequest = earlierRequests.find((pendingRequest) => pendingRequest.path === path)
    const earlierResponse = earlierRequest && (await responseOfEarlier(earlierRequest, () => send(earlierRequest.key)))
    if (earlierRequest) forget(earlierRequest)
    if (earlierResponse) return earlierResponse
    const pendingRequest = { path, key: newIdempotencyKey(), at: Date.now() }
    drafts.set(storageKey, [...storedRequests(), pendingRequest])
    const response = await send(pendingRequest.key).catch((error) => {
      requestsWithoutResponse.push(pendingRequest)
      throw error
    })
    if (isFinal(response)) forget(pendingRequest)
    return response
  }, send)
  // `send` has succeeded anyway, so the lost responses don't matter.
  requestsWithoutResponse.forEach(forget)
  return result
}
