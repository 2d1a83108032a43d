import { oneOf, table, type Row } from '../shared/store'

export type SharedData = 'phone' | 'wechat' | 'photos'
export const [PENDING, ACCEPTED, REFUSED] = [1, 2, 3] as const

export interface SharingRequest extends Row {
  personId: string
  askedId: string
  what: SharedData
  status: typeof PENDING | typeof ACCEPTED | typeof REFUSED
}
export const requests = table<SharingRequest>('dating_requests', 'personId', 'askedId')

export const latestRequest = (personId: string, askedId: string, what: SharedData) =>
  requests.first({ personId, askedId, what }, { newest: true })
/** Returns whether one user may see another's data. A later refusal hides photos again, but not contact data. */
export function isShared(viewerId: string, ownerId: string, what: SharedData): boolean {
  const pairs = [
    { personId: viewerId, askedId: ownerId, what },
    { personId: ownerId, askedId: viewerId, what },
  ]
  if (what !== 'photos') return pairs.some((pair) => requests.first({ ...pair, status: ACCEPTED }))
  // Ignore pending requests: the last answer stays valid.
  const answeredStates = oneOf([ACCEPTED, REFUSED])
  const answered = pairs.flatMap((pair) => requests.first({ ...pair, status: answeredStates }, { newest: true }) ?? [])
  return answered.sort((a, b) => b.createdAt - a.createdAt)[0]?.status === ACCEPTED
}
export const hasRequest = (a: string, b: string) =>
  Boolean(requests.first({ personId: a, askedId: b }) ?? requests.first({ personId: b, askedId: a }))
export const countPending = (askedId: string) => requests.count({ askedId, status: PENDING })
