/*
 * Tells clients who the current user is. `known` supplies the fields that the responses share, and
 * each handler adds the roles or money that its mini-app needs. Roles are looked up at each
 * request, while the chosen business level is stored with the person and changed by the last
 * handler.
 */
import { Refusal, type Paths } from '../shared/area'
import { idOn, people, type Person } from '../shared/people'
import { purse, yuan } from '../shared/purse'
import { roles } from '../shared/roles'

/** Identities in business, by their level. */
const levels = { 1: 'entrepreneur', 2: 'boss' } as const
/**
 * The stored level counts only while its role is still held: level 2 without the role `boss` gives
 * 0, and so does a missing level.
 */
const levelOf = ({ id, frsIdentityLevel }: Person) => {
  const level = frsIdentityLevel as keyof typeof levels
  return levels[level] && roles.has(id, levels[level]) ? level : 0
}
const teachersMoney = purse('dvq')
const asFlag = (held: boolean) => (held ? 1 : 0)

/** Who someone is in business, medicine and education. */
export function businessRoles({ on }: Paths) {
  const known = (person: Person) => ({
    id: idOn('frs', person.id),
    username: person.nickname,
    header: person.header,
    mobile: person.phone,
  })
  on('api/vaxi/user/getInfo', ({ me }) => ({ ...known(me), identityLevel: levelOf(me), status: 1, goldCoin: 0 }))
  on('zvra/user/getInfo', ({ me }) => ({
    ...known(me),
    isDoctor: asFlag(roles.has(me.id, 'doctor')),
    isNurse: asFlag(roles.has(me.id, 'nurse')),
  }))
  on('dvq/user/getInfo', ({ me }) => ({
    ...known(me),
    money: yuan(teachersMoney.balance(me.id)),
    isTeacher: asFlag(roles.has(me.id, 'teacher')),
  }))
  // Others than advertisers get null here, not a refusal.
  on('vaxiads/getInfo', ({ me }) =>
    roles.has(me.id, 'businessAdvertiser') ? { ...known(me), userId: idOn('frs', me.id) } : null,
  )

  on('api/user/context/identity/level', ({ me, data }) => {
    const level = Number(data.identityLevel) as keyof typeof levels
    // Text that isn't a number becomes NaN, which is no key of `levels`, so it is refused before
    // any role is looked up.
    if (!levels[level] || !roles.has(me.id, levels[level])) throw new Refusal('您还没有入驻该身份')
    people.change(me.id, { frsIdentityLevel: level })
  })
}
