import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'

/** Profiles that users have viewed, latest first. */
export const visits = marks('dating visits')
export function countVisit(viewerId: string, ownerId: string) {
  if (viewerId === ownerId) return
  visits.set(viewerId, ownerId, false)
  visits.set(viewerId, ownerId, true)
}
/** Favourite members and teachers, by user id. */
export const favourites = marks('dating favourites')

/** Maximum length of a list. */
export const LIST = { limit: 100, offset: 0 }
const lists = { visit: visits, collected: favourites }
type List = keyof typeof lists

/** When a user last opened the lists of visitors and of users who have favourited them. */
const looked = profiles('dating_looked', { visit: 0, collected: 0 })
export function unseen(personId: string): Record<List, number> {
  const since = looked.of(personId)
  const count = (list: List) =>
    lists[list].usersOf(personId, LIST).filter((by) => lists[list].markedAt(by, personId)! > since[list]).length
  return { visit: count('visit'), collected: count('collected') }
}
/** Returns a list and marks it as read. */
export function readBy(personId: string, list: List): { by: string; at: number }[] {
  looked.change(personId, { [list]: Date.now() })
  return lists[list].usersOf(personId, LIST).map((by) => ({ by, at: lists[list].markedAt(by, personId)! }))
}
