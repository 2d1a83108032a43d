/** A request that changes data, sent with an idempotency key: however often it arrives, the backend does it once. */
export interface KeyedRequest<T> {
  /** Method and URL, without the query. */
  path: string
  /** All that is sent. */
  content: string
  send(key: string): Promise<T>
  /** Whether the response says what became of the request. A busy backend's doesn't. */
  settles(response: T): boolean
}
type Sender = <T extends { statusCode: number }>(request: KeyedRequest<T>) => Promise<T>

export const newIdempotencyKey = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** Whether a repeated request still means the same one. */
export const isRecent = ({ at }: { at: number }) => Date.now() - at < 10 * 60_000

/** Status if a key was used for something else, or before another change of the same record. Nothing is done then. */
export const OTHER = 422

const unanswered = new Map<string, { key: string; at: number }>()
/** A tap that is repeated after a lost response keeps its key, so a like stays a like. */
const sendTap: Sender = async ({ path, content, send, settles }) => {
  const call = `${path} ${content}`
  const earlier = unanswered.get(call)
  // Two equal requests at the same time are two.
  unanswered.delete(call)
  let key = earlier && isRecent(earlier) ? earlier.key : newIdempotencyKey()
  let isSettled = false
  try {
    let response = await send(key)
    // The user has changed the same thing in between: now they mean a new change.
    if (response.statusCode === OTHER && key === earlier?.key) response = await send((key = newIdempotencyKey()))
    isSettled = settles(response)
    return response
  } finally {
    if (!isSettled) unanswered.set(call, { key, at: Date.now() })
  }
}

let sender = sendTap
export const sendKeyed: Sender = (request) => sender(request)
/** Sends the requests that `work` makes with keys of its own. */
export async function sendingBy<T>(own: Sender, work: () => T): Promise<Awaited<T>> {
  sender = own
  try {
    return await work()
  } finally {
    if (sender === own) sender = sendTap
  }
}
