import type { BusinessUser } from 'records/frs/user'
import { area, Refusal } from '../shared/area'
import { idOn, people, type Person } from '../shared/people'
import { roles } from '../shared/roles'

const { on } = area('frs')

/** Identities in business, by their level. */
const levels = { 1: 'entrepreneur', 2: 'boss' } as const
const levelOf = ({ id, frsIdentityLevel }: Person) => {
  const level = frsIdentityLevel as keyof typeof levels
  return levels[level] && roles.has(id, levels[level]) ? level : 0
}

/** What business, medicine and education tell alike of a person. */
export const businessUser = (person: Person) => ({
  id: idOn('frs', person.id),
  username: person.nickname,
  header: person.header,
  mobile: person.phone,
})

on('api/vaxi/user/getInfo', ({ me }): BusinessUser => {
  return { ...businessUser(me), identityLevel: levelOf(me), status: 1, goldCoin: 0 }
})
on('vaxiads/getInfo', ({ me }) =>
  roles.has(me.id, 'businessAdvertiser') ? { ...businessUser(me), userId: idOn('frs', me.id) } : null,
)

on('api/user/context/identity/level', ({ me, data }) => {
  const level = Number(data.identityLevel) as keyof typeof levels
  if (!levels[level] || !roles.has(me.id, levels[level])) throw new Refusal('您还没有入驻该身份')
  people.change(me.id, { frsIdentityLevel: level })
})
