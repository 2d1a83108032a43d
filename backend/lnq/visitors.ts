/*
 * Shows who has visited or favourited the user, and whom the user has visited or favourited.
 * Members and teachers share the same marks, so the user's own lists are split by whether
 * `teacherOf` finds a teacher. Adding and removing a favourite is one route that toggles the mark.
 */
import type { Visitor } from 'contract/lnq/notices'
import { area, Refusal, Reply } from '../shared/request/area'
import { findPerson, type Person } from '../shared/request/people'
import { timeText } from '../shared/time/times'
import { profileSummary, canSee, profileOf, publicProfile, findProfile } from './profiles'
import { teacherOf } from './teachers'
import { favourites, FULL_LIST, openList, visits } from './visits'

const { route } = area('lnq')

const visitorOf = ({ by, at }: { by: string; at: number }): Visitor => {
  const { userId, nickName, headImage, gender, isSingle } = publicProfile(profileOf(by))
  return { userId, nickName, headImage, gender, isSingle, date: timeText(at).slice(0, 16) }
}
// `openList` also stores the current time as last opened, so these visits no longer count as new.
route('GET visit/visit', ({ me }) => openList(me.id, 'visit').map(visitorOf))
route('GET collect/collected', ({ me }) => openList(me.id, 'collected').map(visitorOf))

/** Returns the profiles that the user may see, without teachers. */
const visibleMembers = (ids: string[], me: Person) =>
  ids
    .filter((id) => !teacherOf(id))
    .map(profileOf)
    .filter((profile) => canSee(profile, me))
    .map(profileSummary)
// The limit of 100 applies before teachers and hidden profiles are filtered out, so the list can
// be shorter.
route('GET visit/myVisit', ({ me }) => visibleMembers(visits.targetsOf(me.id, FULL_LIST), me))
route('GET collect/myCollect', ({ me }) => visibleMembers(favourites.targetsOf(me.id, FULL_LIST), me))

/**
 * An id without a teacher becomes an empty array, which `flatMap` drops.
 */
const teachersIn = (ids: string[]) => ids.flatMap((id) => teacherOf(id) ?? [])
route('GET teacher/visitTeacher', ({ me }) => teachersIn(visits.targetsOf(me.id, FULL_LIST)))
route('GET collect/collectedTeacher', ({ me }) => teachersIn(favourites.targetsOf(me.id, FULL_LIST)))

route('POST collect/addOrDel', ({ me, data }) => {
  const person = findPerson(data.userId)
  if (!person || person.id === me.id) throw new Refusal('用户不存在或已删除')
  const isFavourite = !favourites.has(me.id, person.id)
  // The result isn't used, so the call matters only when it throws. It is skipped for teachers and
  // for removals, so a favourite can still be removed after its profile was hidden.
  if (isFavourite && !teacherOf(person.id)) findProfile(data.userId, me)
  favourites.set(me.id, person.id, isFavourite)
  return new Reply(isFavourite ? '收藏成功' : '已取消收藏', isFavourite)
})
