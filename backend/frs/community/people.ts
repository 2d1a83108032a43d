/*
 * Serves the public profile of a user: name and picture, region, and the numbers of follows,
 * likes, posts and comment threads. The counts are computed from their tables on each request.
 */
import type { CommunityPerson } from 'contract/frs/community'
import { area, Refusal } from '../../shared/request/area'
import { people, personIdOf } from '../../shared/request/people'
import { namesOf } from '../../shared/place/regions'
import { businessTalk } from '../chat'
import { countFollowers, countFollowed } from './follows'
import { countsOf, writerOf } from './posts'

area('frs').publicRoute('GET api/vaxi/user/getInfoById/:id', ({ me, context }): CommunityPerson => {
  const id = personIdOf(context.req.param('id'))
  // For a caller who isn't logged in, `me` is missing, so a deleted user is refused.
  const person = people.get(id)
  // The page of a deleted user can still be opened from earlier conversations.
  if (!person && !(me && businessTalk.findParticipant(me.id, id))) throw new Refusal('该用户不存在')
  // Where city and province have the same name, as in a municipality, `areaName` shows the
  // district instead of repeating it.
  const { province, city, district } = namesOf(person?.regionCode ?? '')
  return {
    ...writerOf(id),
    priovinceName: province,
    areaName: city === province ? district : city,
    attentionCount: countFollowed(id),
    countFans: countFollowers(id),
    ...countsOf(id),
  }
})
