import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'

/** Whose profiles people have looked at; each time it moves to the front. */
export const visits = marks('dating visits')
export function countVisit(viewerId: string, ownerId: string) {
  if (viewerId === ownerId) return
  visits.set(viewerId, ownerId, false)
  visits.set(viewerId, ownerId, true)
}
/** Members, and teachers by their accounts. */
export const favourites = marks('dating favourites')

/** As many as a list shows. */
export const LIST = { limit: 100, offset: 0 }
const lists = { visit: visits, collected: favourites }
type List = keyof typeof lists

/** When someone last read who had looked at them, and who keeps them. */
const looked = profiles('dating_looked', { visit: 0, collected: 0 })
export function unseen(personId: string): Record<List, number> {
  const since = looked.of(personId)
  const count = (list: List) =>
    lists[list].by(personId, LIST).filter((by) => lists[list].since(by, personId)! > since[list]).length
  return { visit: count('visit'), collected: count('collected') }
}
/** Whoever is given the list has seen it. */
export function readBy(personId: string, list: List): { by: string; at: number }[] {
  looked.change(personId, { [list]: Date.now() })
  return lists[list].by(personId, LIST).map((by) => ({ by, at: lists[list].since(by, personId)! }))
}
