import type { CommunityFollow } from 'contract/frs/community'
import { area, idsIn, pagination, Refusal } from '../../shared/request/area'
import { authorOf, findPerson, people, userIdIn, type Person } from '../../shared/request/people'
import { oneOf, table, type Row } from '../../shared/store'

const { route } = area('frs')

interface Follow extends Row {
  personId: string
  followedId: string
}
const follows = table<Follow>('community_follows', 'personId', 'followedId')

export const followOf = (personId: string, followedId: string) => follows.first({ personId, followedId })
export const followedBy = (personId: string) => follows.count({ personId })
export const fansOf = (followedId: string) => follows.count({ followedId })

export function follow(personId: string, followedId: string): Follow {
  if (personId === followedId) throw new Refusal('不能关注自己')
  return followOf(personId, followedId) ?? follows.add({ personId, followedId })
}

const FANS = 1
function rowOf(me: Person, other: string): CommunityFollow {
  const { nickname, header } = authorOf(other)
  const [mine, theirs] = [followOf(me.id, other), followOf(other, me.id)]
  return {
    id: userIdIn('frs', other),
    username: nickname,
    header,
    isMutualFollow: mine ? (theirs ? 1 : 2) : theirs ? 4 : 3,
    attentionId: mine?.id ?? '',
  }
}

/** Users whom the caller follows, or the caller's followers. */
route('GET vaxiattention/page', ({ me, data }) => {
  const isFans = Number(data.type) === FANS
  const named = data.username ? people.matching({ words: data.username }) : undefined
  const match = isFans ? { followedId: me.id, personId: named } : { personId: me.id, followedId: named }
  const list = follows
    .find(match, { newest: true, ...pagination(data) })
    .map(({ personId, followedId }) => rowOf(me, isFans ? personId : followedId))
  return { list, total: follows.count(match) }
})
route('POST vaxiattention', ({ me, data }) => {
  const person = findPerson(data.userId)
  if (!person) throw new Refusal('该用户不存在')
  return { id: follow(me.id, person.id).id }
})
// Also succeeds if the follow was already deleted.
route('DELETE vaxiattention', ({ me, data }) => {
  follows.remove({ id: oneOf(idsIn(data)), personId: me.id })
})
