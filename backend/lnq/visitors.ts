import type { Visitor } from 'contract/lnq/notices'
import { area, Refusal, Reply } from '../shared/request/area'
import { findPerson, type Person } from '../shared/request/people'
import { timeText } from '../shared/time/times'
import { listed, mayFind, profileOf, seen, somebody } from './profiles'
import { teacherOf } from './teachers'
import { favourites, LIST, readBy, visits } from './visits'

const { route } = area('lnq')

const visitor = ({ by, at }: { by: string; at: number }): Visitor => {
  const { userId, nickName, headImage, gender, isSingle } = seen(profileOf(by))
  return { userId, nickName, headImage, gender, isSingle, date: timeText(at).slice(0, 16) }
}
route('GET visit/visit', ({ me }) => readBy(me.id, 'visit').map(visitor))
route('GET collect/collected', ({ me }) => readBy(me.id, 'collected').map(visitor))

/**
 * Returns the profiles of these users. Leaves out users who are no longer visible, and teachers, who have their own
 * lists.
 */
const members = (ids: string[], me: Person) =>
  ids
    .filter((id) => !teacherOf(id))
    .map(profileOf)
    .filter((profile) => mayFind(profile, me))
    .map(listed)
route('GET visit/myVisit', ({ me }) => members(visits.targetsOf(me.id, LIST), me))
route('GET collect/myCollect', ({ me }) => members(favourites.targetsOf(me.id, LIST), me))

const teachers = (ids: string[]) => ids.flatMap((id) => teacherOf(id) ?? [])
route('GET teacher/visitTeacher', ({ me }) => teachers(visits.targetsOf(me.id, LIST)))
route('GET collect/collectedTeacher', ({ me }) => teachers(favourites.targetsOf(me.id, LIST)))

route('POST collect/addOrDel', ({ me, data }) => {
  const person = findPerson(data.userId)
  if (!person || person.id === me.id) throw new Refusal('用户不存在或已删除')
  const isKept = !favourites.has(me.id, person.id)
  if (isKept && !teacherOf(person.id)) somebody(data.userId, me)
  favourites.set(me.id, person.id, isKept)
  return new Reply(isKept ? '收藏成功' : '已取消收藏', isKept)
})
