/*
 * Stores who follows whom as one row per pair and serves the lists of followed users and
 * followers. Following again returns the existing row, so its id stays valid for unfollowing. The
 * lists look up both directions of a pair to tell the caller how the two users are related.
 */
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
export const countFollowed = (personId: string) => follows.count({ personId })
export const countFollowers = (followedId: string) => follows.count({ followedId })

export function follow(personId: string, followedId: string): Follow {
  if (personId === followedId) throw new Refusal('不能关注自己')
  return followOf(personId, followedId) ?? follows.add({ personId, followedId })
}

const FOLLOWERS = 1
/**
 * The relation is seen from `me`: 1 if both follow each other, 2 if only `me` follows, 4 if only
 * the other user does, and 3 if neither does. `attentionId` is the id of the caller's own follow,
 * needed to remove it, and stays empty for a follower who isn't followed back.
 */
function rowOf(me: Person, otherId: string): CommunityFollow {
  const { nickname, header } = authorOf(otherId)
  const [ownFollow, followBack] = [followOf(me.id, otherId), followOf(otherId, me.id)]
  return {
    id: userIdIn('frs', otherId),
    username: nickname,
    header,
    isMutualFollow: ownFollow ? (followBack ? 1 : 2) : followBack ? 4 : 3,
    attentionId: ownFollow?.id ?? '',
  }
}

/** Users whom the caller follows, or the caller's followers if `type` is 1. */
route('GET vaxiattention/page', ({ me, data }) => {
  const isFollowers = Number(data.type) === FOLLOWERS
  // Without a name this stays undefined and the list isn't narrowed.
  const matchingUsers = data.username ? people.matching({ words: data.username }) : undefined
  const match = isFollowers
    ? { followedId: me.id, personId: matchingUsers }
    : { personId: me.id, followedId: matchingUsers }
  const list = follows
    .find(match, { newest: true, ...pagination(data) })
    .map(({ personId, followedId }) => rowOf(me, isFollowers ? personId : followedId))
  // The total uses the same filter without pagination, so it counts the rows of all pages.
  return { list, total: follows.count(match) }
})
route('POST vaxiattention', ({ me, data }) => {
  const person = findPerson(data.userId)
  if (!person) throw new Refusal('该用户不存在')
  return { id: follow(me.id, person.id).id }
})
route('DELETE vaxiattention', ({ me, data }) => {
  // The condition on `personId` keeps callers from removing the follows of others. Such ids are
  // ignored without an error.
  follows.remove({ id: oneOf(idsIn(data)), personId: me.id })
})
