import type { BusinessUser } from 'records/frs/user'
import { area, Refusal } from '../shared/area'
import { idOn, type Person } from '../shared/people'
import { profiles } from '../shared/profiles'
import { roles } from '../shared/roles'

const { on } = area('frs')

/** Identities in business, by their level. */
const levels = { 1: 'entrepreneur', 2: 'boss' } as const
type Level = keyof typeof levels
export const businessPeople = profiles<{ level: Level }>('business_people', { level: 1 })
const levelOf = ({ id }: Person) => {
  const { level } = businessPeople.of(id)
  return roles.has(id, levels[level]) ? level : 0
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
  const level = Number(data.identityLevel) as Level
  if (!levels[level] || !roles.has(me.id, levels[level])) throw new Refusal('您还没有入驻该身份')
  businessPeople.change(me.id, { level })
})
