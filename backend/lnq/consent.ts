import { oneOf, table, type Row } from '../shared/store'

/** Data that two users share once a request is accepted. */
export type Shared = 'phone' | 'wechat' | 'photos'
export const [OPEN, AGREED, REFUSED] = [1, 2, 3] as const

export interface Request extends Row {
  personId: string
  askedId: string
  what: Shared
  status: typeof OPEN | typeof AGREED | typeof REFUSED
}
export const requests = table<Request>('dating_requests', 'personId', 'askedId')

export const newest = (personId: string, askedId: string, what: Shared) =>
  requests.first({ personId, askedId, what }, { newest: true })
/**
 * Whether the owner shares something with the viewer. An accepted request works in both directions. Contact data stays
 * visible, albums until one of them refuses a later request.
 */
export function hasAgreed(viewerId: string, ownerId: string, what: Shared): boolean {
  const pairs = [
    { personId: viewerId, askedId: ownerId, what },
    { personId: ownerId, askedId: viewerId, what },
  ]
  if (what !== 'photos') return pairs.some((pair) => requests.first({ ...pair, status: AGREED }))
  // A new request changes nothing until it is answered.
  const answers = oneOf([AGREED, REFUSED])
  const answered = pairs.flatMap((pair) => requests.first({ ...pair, status: answers }, { newest: true }) ?? [])
  return answered.sort((a, b) => b.createdAt - a.createdAt)[0]?.status === AGREED
}
/** Whether a request between the two users is stored, in either direction. */
export const haveAsked = (one: string, other: string) =>
  Boolean(requests.first({ personId: one, askedId: other }) ?? requests.first({ personId: other, askedId: one }))
/** Returns the number of pending requests for a user. */
export const openRequests = (askedId: string) => requests.count({ askedId, status: OPEN })
