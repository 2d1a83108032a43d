/**
 * A request that changes data. Its idempotency key makes sure that the backend processes it only once, however often it
 * arrives.
 */
export interface KeyedRequest<T> {
  /** Method and URL, without the query. */
  path: string
  /** URL and body, which identify a repeated request. */
  content: string
  send(key: string): Promise<T>
  /** Whether the response is final. That of a busy backend isn't, so a retry uses the same key. */
  isFinal(response: T): boolean
}
type Sender = <T extends { statusCode: number }>(request: KeyedRequest<T>) => Promise<T>

export const newIdempotencyKey = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** Whether a repeated request still counts as a retry of the earlier one. */
export const isRecent = ({ at }: { at: number }) => Date.now() - at < 10 * 60_000

/**
 * HTTP status if the key belongs to another request, or the record has changed since the first attempt. The backend has
 * done nothing.
 */
export const KEY_CONFLICT = 422

const lostRequests = new Map<string, { key: string; at: number }>()
/**
 * If the user repeats a tap after a lost response, the request keeps its key. Otherwise, the second tap on a like
 * button could remove the like.
 */
const defaultSender: Sender = async ({ path, content, send, isFinal }) => {
  const requestId = `${path} ${content}`
  const earlier = lostRequests.get(requestId)
  // Removed while the request runs: an equal request at the same time isn't a retry, so it gets its own key.
  lostRequests.delete(requestId)
  let key = earlier && isRecent(earlier) ? earlier.key : newIdempotencyKey()
  let isDone = false
  try {
    let response = await send(key)
    // The record has changed since the first attempt, so this tap means a new change.
    if (response.statusCode === KEY_CONFLICT && key === earlier?.key) response = await send((key = newIdempotencyKey()))
    isDone = isFinal(response)
    return response
  } finally {
    if (!isDone) lostRequests.set(requestId, { key, at: Date.now() })
  }
}

let currentSender = defaultSender
export const sendWithKey: Sender = (request) => currentSender(request)
/** Runs `work`. The requests that it sends before its first `await` get their keys from `own`. */
export function withSender<T>(newSender: Sender, work: () => T): T {
  const previousSender = currentSender
  currentSender = newSender
  try {
    return work()
  } finally {
    currentSender = previousSender
  }
}
/**
 * For requests of a form that are sent after an `await`: call this before it, and send them in the returned function.
 * They then get their keys in the same way as earlier requests of the form.
 */
export function requestTracker() {
  const newSender = currentSender
  return <T>(work: () => T) => withSender(newSender, work)
}
