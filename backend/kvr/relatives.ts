/*
 * Keeps track of who is related to whom, who has found whom by phone number and who doesn't want
 * to be invited. A search by number records the find, which lets the searching user open the
 * profile, and a relationship is added in both directions at once. Other modules use the exported
 * functions for their access checks, so the rows here decide what users can see of each other.
 */
import { letterOf } from 'records/letters'
import { findByPhone } from '../shared/person/phone-numbers'
import { area, Refusal } from '../shared/request/area'
import { authorOf, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { oneOf, table, type Row } from '../shared/store'
import { profiles } from '../shared/store/profiles'
import { musicSettings } from './altar-music'
import { NO_DATA } from './no-data'

const { route } = area('kvr')

/** Two relatives have two rows, one for each direction. */
interface RelativeRow extends Row {
  personId: string
  relativeId: string
}
const relatives = table<RelativeRow>('kin', 'personId', 'relativeId')
/** Users found by phone number. The user who found them can open their profile. */
const foundUsers = table<Row & { personId: string; foundId: string; phone?: string }>('kin_finds', 'personId')
/** `sousuo` is 1 if others can't invite this user to become relatives. */
export const privacy = profiles<{ sousuo: 0 | 1 }>('kin_openness', { sousuo: 0 })

/**
 * One direction is enough to check, as long as both rows are added and removed together.
 */
export const areRelatives = (personId: string, relativeId: string) => Boolean(relatives.first({ personId, relativeId }))
export function makeRelatives(one: string, other: string) {
  // Repeated calls add no duplicate rows, and nobody becomes their own relative.
  if (one === other || areRelatives(one, other)) return
  relatives.add({ personId: one, relativeId: other })
  relatives.add({ personId: other, relativeId: one })
}
export const relativesOf = ({ id: personId }: Person): Person[] =>
  people.find({ id: oneOf(relatives.find({ personId }).map(({ relativeId }) => relativeId)) })
/**
 * Gives the row of the search and not just a yes or no, because it holds the phone number at that
 * time.
 */
export const foundUserOf = ({ id: personId }: Person, foundId: string) => foundUsers.first({ personId, foundId })

export function requireUser(id: unknown): Person {
  const person = findPerson(id)
  if (!person) throw new Refusal('该用户不存在')
  return person
}

/** Initial letters of surnames with a special pronunciation. */
const SURNAME_LETTERS: Record<string, string> = {
  单: 'S',
  解: 'X',
  仇: 'Q',
  查: 'Z',
  区: 'O',
  盖: 'G',
  覃: 'Q',
  尉: 'Y',
}

route('GET user/queryUserById', ({ me, data }) => {
  // An unknown id isn't refused here: the name and picture then come from `authorOf('')`.
  const person = findPerson(data.userId)
  const { nickname: name, header: icon } = person ?? authorOf('')
  return { name, icon, yinyue: person?.id === me.id ? musicSettings.of(me.id).yinyue : undefined }
})
route('GET user/queryUserFamily', ({ me }) =>
  relativesOf(me).map(({ id, nickname: name, header: icon }) => ({
    id: userIdIn('kvr', id),
    name,
    icon,
    sort: SURNAME_LETTERS[name[0]] ?? letterOf(name),
  })),
)

route('GET user/queryUser', ({ me, data }) => {
  const found = findByPhone(data.condition, me)
  if (!found) throw new Refusal('该用户不存在')
  if (found.id === me.id) throw new Refusal('不能添加自己')
  // With the setting on, the search still returns the id, but no find is recorded, so it doesn't
  // open the profile.
  if (!privacy.of(found.id).sousuo) {
    // Removing the earlier find keeps one row for each pair and replaces the stored number with
    // the current one.
    foundUsers.remove({ personId: me.id, foundId: found.id })
    foundUsers.add({ personId: me.id, foundId: found.id, phone: found.phone })
  }
  return { id: userIdIn('kvr', found.id) }
})
route('GET user/queryUserMemberOpen', ({ data }) => {
  const { id } = requireUser(data.userId)
  return { id: userIdIn('kvr', id), ...privacy.of(id) }
})

route('GET invite/searchByUserId1OrUserId2', ({ me, data }) => {
  // The answer is in the code alone: relatives get an empty success, others a refusal with
  // `NO_DATA`.
  if (!areRelatives(me.id, requireUser(data.beUserid).id)) throw new Refusal('你们还不是亲友', NO_DATA)
})
route('GET invite/deleteFriend', ({ me, data }) => {
  // Either of the two can end the relationship, and both rows must go. Otherwise one would still
  // count as a relative of the other.
  const { id } = requireUser(data.userId2)
  relatives.remove({ personId: me.id, relativeId: id })
  relatives.remove({ personId: id, relativeId: me.id })
})
