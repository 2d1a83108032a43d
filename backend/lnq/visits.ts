import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'

export const visits = marks('dating visits')
export function countVisit(viewerId: string, ownerId: string) {
  if (viewerId === ownerId) return
  visits.set(viewerId, ownerId, false)
  visits.set(viewerId, ownerId, true)
}
/** Favourite users and teachers. Both are stored by user id. */
export const favourites = marks('dating favourites')

export const FULL_LIST = { limit: 100, offset: 0 }
const lists = { visit: visits, collected: favourites }
type List = keyof typeof lists

const lastOpened = profiles('dating_looked', { visit: 0, collected: 0 })
export function countNew(personId: string): Record<List, number> {
  const openedAt = lastOpened.of(personId)
  const count = (list: List) => loadList(personId, list).filter(({ at }) => at > openedAt[list]).length
  return { visit: count('visit'), collected: count('collected') }
}
/** Lists the users who have viewed or favourited a user's profile, and marks the list as read. */
export function openList(personId: string, list: List) {
  lastOpened.change(personId, { [list]: Date.now() })
  return loadList(personId, list)
}
function loadList(personId: string, list: List): { by: string; at: number }[] {
  const users = lists[list].usersOf(personId, FULL_LIST)
  return users.map((by) => ({ by, at: lists[list].markedAt(by, personId)! }))
}
