import { oneOf, table, type Row } from '../shared/store'

export type SharedData = 'phone' | 'wechat' | 'photos'
export const [PENDING, ACCEPTED, REFUSED] = [1, 2, 3] as const

export interface SharingRequest extends Row {
  personId: string
  askedId: string
  what: SharedData
  status: typeof PENDING | typeof ACCEPTED | typeof REFUSED
  /** Ids of those users who have changed their phone number or WeChat id since then. */
  changedBy?: string[]
}
export const requests = table<SharingRequest>('dating_requests', 'personId', 'askedId')

export const latestRequest = (personId: string, askedId: string, what: SharedData) =>
  requests.first({ personId, askedId, what }, { newest: true })
/**
 * Returns whether one user may see another's data. A later refusal hides photos again, but not contact data. That is
 * hidden once its owner has changed it, perhaps to get away from the viewer.
 */
export function isShared(viewerId: string, ownerId: string, what: SharedData): boolean {
  const pairs = [
    { personId: viewerId, askedId: ownerId, what },
    { personId: ownerId, askedId: viewerId, what },
  ]
  if (what !== 'photos')
    return pairs
      .flatMap((pair) => requests.find({ ...pair, status: ACCEPTED }))
      .some(({ changedBy }) => !changedBy?.includes(ownerId))
  // Ignore pending requests: the last answer stays valid.
  const answeredStates = oneOf([ACCEPTED, REFUSED])
  const answered = pairs.flatMap((pair) => requests.first({ ...pair, status: answeredStates }, { newest: true }) ?? [])
  return answered.sort((a, b) => b.createdAt - a.createdAt)[0]?.status === ACCEPTED
}
/** Hides a user's new phone number or WeChat id from those who have got the previous one. */
export function hideChanged(ownerId: string, what: 'phone' | 'wechat') {
  for (const side of [{ personId: ownerId }, { askedId: ownerId }])
    for (const { id, changedBy = [] } of requests.find({ ...side, what, status: ACCEPTED }))
      requests.change(id, { changedBy: [...new Set([...changedBy, ownerId])] })
}
export const hasRequest = (a: string, b: string) =>
  Boolean(requests.first({ personId: a, askedId: b }) ?? requests.first({ personId: b, askedId: a }))
export const countPending = (askedId: string) => requests.count({ askedId, status: PENDING })
