/*
 * Manages how a user appears in the business mini-app: the chosen role, the introduction and the
 * balance of coins. The profile only stores which role was chosen. Whether somebody has a role
 * follows from the rows in `companies` and `publications`, so both reading and switching the level
 * check it with `hasRole`.
 */
import type { BusinessUser } from 'contract/frs/user'
import { area, Refusal } from '../shared/request/area'
import { userIdIn, type Person } from '../shared/request/people'
import { profiles } from '../shared/store/profiles'
import { companies, publications } from './partners'
import { coins } from './checkout'

const { route } = area('frs')

/** Roles in the business mini-app. */
export const ENTREPRENEUR = 1
const BOSS = 2
type Level = typeof ENTREPRENEUR | typeof BOSS
/**
 * One company makes a boss, and one publication an entrepreneur, whether its term is paid or not.
 */
const hasRole = (personId: string, level: Level) =>
  Boolean((level === BOSS ? companies : publications).first({ personId }))

export const businessPeople = profiles('business_people', { level: ENTREPRENEUR as Level, introduction: '' })

export const introductionOf = (personId: string) => businessPeople.of(personId).introduction
/**
 * Any value other than 女, also a missing one, gives 1.
 */
export const sexOf = ({ sex }: Person) => (sex === '女' ? 2 : 1)

/** Returns the user's chosen role, or another one that the user has. 0 without any. */
export function levelOf({ id }: Person): BusinessUser['identityLevel'] {
  const { level } = businessPeople.of(id)
  // The chosen role is tried first. Somebody who chose 2 but has no company, only a publication,
  // gets 1.
  return [level, ENTREPRENEUR as Level, BOSS as Level].find((level) => hasRole(id, level)) ?? 0
}

export const businessUser = (person: Pick<Person, 'id' | 'phone' | 'nickname' | 'header'>) => ({
  id: userIdIn('frs', person.id),
  username: person.nickname,
  header: person.header,
  mobile: person.phone,
})

// The purse counts hundredths of a coin: a balance of 1250 is shown as 12.5.
route('POST api/vaxi/user/getInfo', ({ me }): BusinessUser => ({
  ...businessUser(me),
  identityLevel: levelOf(me),
  status: 1,
  goldCoin: coins.balance(me.id) / 100,
}))

route('PUT api/user/context/identity/level', ({ me, data }) => {
  // Compares numbers, so "2" is accepted as well. Any other value gives undefined and the same
  // refusal as a role that the user lacks.
  const level = [ENTREPRENEUR, BOSS].find((level) => level === Number(data.identityLevel)) as Level | undefined
  if (!level || !hasRole(me.id, level)) throw new Refusal('您还没有入驻该身份')
  businessPeople.change(me.id, { level })
})
