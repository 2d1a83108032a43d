import type { CommunityPerson } from 'contract/frs/community'
import { area, Refusal } from '../../shared/request/area'
import { personBy } from '../../shared/request/people'
import { namesOf } from '../../shared/place/regions'
import { fansOf, followedBy } from './follows'
import { countsOf, writer } from './posts'

/** Someone as everyone may see them. */
area('frs').open('GET api/vaxi/user/getInfoById/:id', ({ context }): CommunityPerson => {
  const person = personBy(context.req.param('id'))
  if (!person) throw new Refusal('该用户不存在')
  const { province, city, district } = namesOf(person.regionCode)
  return {
    ...writer(person.id),
    priovinceName: province,
    areaName: city === province ? district : city,
    attentionCount: followedBy(person.id),
    countFans: fansOf(person.id),
    ...countsOf(person.id),
  }
})
