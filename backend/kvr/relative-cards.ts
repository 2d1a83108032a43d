import type { RelativeAncestralHall, RelativeMemorialHall, RelativeProfile } from 'contract/kvr/relatives'
import { addressOf } from '../shared/place/regions'
import { area, Refusal } from '../shared/request/area'
import { dayText } from '../shared/time/times'
import { clanHallsOf, createdBy, hallPicture } from './ancestral'
import { memorialRows } from './halls'
import { titleOf } from './merits'
import { areRelatives, findOf, someone } from './relatives'

const { route } = area('kvr')

const ancestralRows = (personId: string): RelativeAncestralHall[] =>
  [true, false].flatMap((own) =>
    clanHallsOf(personId, own).map((hall) => ({
      ciTangId: hall.id,
      icon: hallPicture(hall),
      name: hall.name,
      createTimeDate: dayText(hall.createdAt),
      userName: createdBy(hall.id),
      join: own ? 9 : 1,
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

/** Relatives see each other's halls and phone number. Others see the number only if they searched for it. */
route('GET user/queryFamilyDetails', ({ me, data }): RelativeProfile => {
  const person = someone(data.userId)
  const { id, nickname: name, header: icon, phone, regionCode, sex } = person
  const isFamily = id === me.id || areRelatives(me.id, id)
  const find = findOf(me, id)
  if (!isFamily && !find) throw new Refusal('只能查看亲友的资料')
  return {
    name,
    icon,
    account: isFamily ? phone : (find?.phone ?? ''),
    addr: regionCode && addressOf(regionCode).formatted_address,
    sex: sex ? (sex === '男' ? 1 : 2) : 0,
    nameRole: titleOf(id),
    ct: isFamily ? ancestralRows(id) : [],
    jst: isFamily ? memorialHalls(id) : [],
  }
})
