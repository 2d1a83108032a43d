import { oneOf, table, type Row } from '../shared/store'

/** What two people show each other once the one who was asked has agreed. */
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
/** What is agreed opens for both. Numbers stay known; photos are shown until either side refuses a later question. */
export function hasAgreed(viewerId: string, ownerId: string, what: Shared): boolean {
  const pairs = [
    { personId: viewerId, askedId: ownerId, what },
    { personId: ownerId, askedId: viewerId, what },
  ]
  if (what !== 'photos') return pairs.some((pair) => requests.first({ ...pair, status: AGREED }))
  // Who only asks again opens nothing.
  const answers = oneOf([AGREED, REFUSED])
  const answered = pairs.flatMap((pair) => requests.first({ ...pair, status: answers }, { newest: true }) ?? [])
  return answered.sort((one, other) => other.createdAt - one.createdAt)[0]?.status === AGREED
}
/** Whether one of two has ever asked the other for something. */
export const haveAsked = (one: string, other: string) =>
  Boolean(requests.first({ personId: one, askedId: other }) ?? requests.first({ personId: other, askedId: one }))
/** How many wait for an answer of this person. */
export const openRequests = (askedId: string) => requests.count({ askedId, status: OPEN })
