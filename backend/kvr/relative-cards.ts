/*
 * Builds the profile page that a user sees of another user or of themselves. The route first works
 * out how the two are connected, then fills in the profile accordingly, with the hall lists coming
 * from two helpers that map halls to one row format each.
 */
import type { RelativeAncestralHall, RelativeMemorialHall, RelativeProfile } from 'contract/kvr/relatives'
import { addressOf } from '../shared/place/regions'
import { area, Refusal } from '../shared/request/area'
import { dayText } from '../shared/time/times'
import { ancestralHallsOf, creatorName, hallPicture } from './ancestral'
import { memorialRows } from './halls'
import { titleOf } from './merits'
import { areRelatives, foundUserOf, requireUser } from './relatives'

const { route } = area('kvr')

/**
 * Lists the halls that the user created before the others. `join` is 9 for created halls and 1 for
 * the rest, the same values as for memorial halls.
 */
const ancestralRows = (personId: string): RelativeAncestralHall[] =>
  [true, false].flatMap((createdByUser) =>
    ancestralHallsOf(personId, createdByUser).map((hall) => ({
      ciTangId: hall.id,
      icon: hallPicture(hall),
      name: hall.name,
      createTimeDate: dayText(hall.createdAt),
      userName: creatorName(hall.id),
      join: createdByUser ? 9 : 1,
    })),
  )

const memorialHalls = (personId: string): RelativeMemorialHall[] =>
  memorialRows(personId).map((hall) => ({
    type: 1,
    ji_si_tang_id: hall.ji_si_tang_id,
    icon: hall.architecturalDisplay?.building ?? '',
    name: hall.name,
    createTimeDate: hall.date,
    relation: hall.relation,
    userName: hall.founder ?? '',
    join: hall.state ? 9 : 1,
  }))

route('GET user/queryFamilyDetails', ({ me, data }): RelativeProfile => {
  const person = requireUser(data.userId)
  const { id, nickname: name, header: icon, phone, regionCode, sex } = person
  // There are two levels of access. The user and relatives get the current phone number and the
  // halls. Someone who merely found the user by phone number gets empty hall lists and the number
  // stored at that search, so a later change of number isn't revealed.
  const isSelfOrRelative = id === me.id || areRelatives(me.id, id)
  const foundUser = foundUserOf(me, id)
  if (!isSelfOrRelative && !foundUser) throw new Refusal('只能查看亲友的资料')
  return {
    name,
    icon,
    account: isSelfOrRelative ? phone : (foundUser?.phone ?? ''),
    addr: regionCode && addressOf(regionCode).formatted_address,
    sex: sex ? (sex === '男' ? 1 : 2) : 0,
    nameRole: titleOf(id),
    ct: isSelfOrRelative ? ancestralRows(id) : [],
    jst: isSelfOrRelative ? memorialHalls(id) : [],
  }
})
