/*
 * Keeps a row of popularity points per person and serves the ranking and a single person's place
 * in it. Points arrive through `addPopularity`, which creates the row when it is first needed. The
 * place is computed by counting, not by reading the list, so `placeOf` must agree with the order
 * in `best`. People without points have no place.
 */
import type { PopularityRank, RankedUser } from 'contract/pmz/users'
import { area, pagination } from '../shared/request/area'
import { authorOf, findPerson, userIdIn } from '../shared/request/people'
import { between, table, type Row } from '../shared/store'

const { publicRoute } = area('pmz')

/** Popularity points for a new follower and for a like. */
export const [FOLLOWER, LIKE] = [10, 1]

interface Popularity extends Row {
  personId: string
  points: number
}
const popularity = table<Popularity>('children_popularity', 'personId', 'points')

export function addPopularity(personId: string, points: number) {
  const known = popularity.first({ personId }) ?? popularity.add({ personId, points: 0 })
  // Negative `points` lower the total, but not below 0: 3 points and a change of -10 leave 0.
  popularity.change(known.id, { points: Math.max(0, known.points + points) })
}

const best = { by: 'points', newest: true } as const
const [MOST, LAST_ID] = [1e15, '9']
/** Returns a user's place in the popularity ranking. */
function placeOf({ id, points }: Pick<Popularity, 'id' | 'points'>) {
  const above = popularity.count({ points: between(points + 1, MOST) })
  // Among equals the newer row ranks higher, which relies on later rows having larger ids that
  // sort below `LAST_ID`. The row counts itself: with two people above and one newer equal, the
  // place is 2 + 2 = 4.
  return above + popularity.count({ points, id: between(id, LAST_ID) })
}

publicRoute('POST pmzUserExtend/selectPageByRanking', ({ data }) =>
  popularity
    .find({ points: between(1, MOST) }, { ...best, ...pagination(data) })
    .map(({ personId, points }): RankedUser => {
      const { nickname: userName, header: userImg } = authorOf(personId)
      return { userId: userIdIn('pmz', personId), userName, userImg, renqizhi: points }
    }),
)
publicRoute('POST pmzUserExtend/selectByMyRank', ({ me, data }): PopularityRank => {
  const person = data.userId ? findPerson(data.userId) : me
  const own = person && popularity.first({ personId: person.id })
  if (!person || !own?.points) {
    // Without `newest`, the lowest score in the ranking comes first. It is the gap for someone who
    // has no points.
    const [last] = popularity.find({ points: between(1, MOST) }, { by: 'points', limit: 1 })
    return { ranking: null, userImg: person?.header, renqizhi: 0, gapRenqizhi: last?.points ?? 0 }
  }
  const ranking = placeOf(own)
  // Offsets start at 0, so place 4 reads offset 2, the third person. The gap is 0 for equals and
  // for the first place.
  const [above] = ranking > 1 ? popularity.find({}, { ...best, limit: 1, offset: ranking - 2 }) : []
  return { ranking, userImg: person.header, renqizhi: own.points, gapRenqizhi: above ? above.points - own.points : 0 }
})
