/**
 * Idempotency keys: a backend processes a request with the same key only once, however often it arrives.
 *
 * - Requests get a new key by default. If the user soon repeats one after a lost response, it keeps its key.
 * - Forms store their keys, so that this also works after a restart (src/utils/send-once.ts).
 * - Payments pass their own keys (src/utils/purchases.ts).
 */

export interface KeyedRequest<T> {
  /** Method and URL, without the query. */
  path: string
  content: string
  send(key: string): Promise<T>
  /** Whether the backend has processed the request. If not, a retry uses the same key. */
  isFinal(response: T): boolean
}
type Sender = <T extends { statusCode: number }>(request: KeyedRequest<T>) => Promise<T>

export const newIdempotencyKey = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

const RETRY_PERIOD_MS = 10 * 60_000
/** Whether an equal request still counts as a retry of the earlier one. */
export const isRecent = ({ at }: { at: number }) => Date.now() - at < RETRY_PERIOD_MS

/**
 * HTTP status if the key was used for other content, or the record has changed since the first attempt. The backend
 * hasn't processed this request.
 */
export const KEY_CONFLICT = 422

const lostRequests = new Map<string, { key: string; at: number }>()
/** Reuses the key of an equal request whose outcome is unknown, so that the backend doesn't process it twice. */
const defaultSender: Sender = async ({ path, content, send, isFinal }) => {
  const requestId = `${path} ${content}`
  const lostRequest = lostRequests.get(requestId)
  // An equal request that is sent while this one runs gets its own key.
  lostRequests.delete(requestId)
  let key = lostRequest && isRecent(lostRequest) ? lostRequest.key : newIdempotencyKey()
  let isDone = false
  try {
    let response = await send(key)
    // The record has changed since the first attempt, so the change is sent again as a new request.
    if (response.statusCode === KEY_CONFLICT && key === lostRequest?.key) {
      key = newIdempotencyKey()
      response = await send(key)
    }
    isDone = isFinal(response)
    return response
  } finally {
    if (!isDone) lostRequests.set(requestId, { key, at: Date.now() })
  }
}

let currentSender = defaultSender
export const sendWithKey: Sender = (request) => currentSender(request)

/** Runs `work`, and uses `sender` for the requests that it sends before its first `await`. */
export function withSender<T>(sender: Sender, work: () => T): T {
  const previousSender = currentSender
  currentSender = sender
  try {
    return work()
  } finally {
    currentSender = previousSender
  }
}
/**
 * For requests that a form sends after an `await`. Call this before the `await`, and send them in the returned
 * function.
 */
export function requestTracker() {
  const sender = currentSender
  return <T>(work: () => T) => withSender(sender, work)
}
