import type { Dating, StoredFields } from 'contract'
import type { PartnerCriteria } from 'contract/lnq/profiles'
import { area, Refusal, type Data } from '../shared/request/area'
import { findPerson } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { mayFind, profileOf } from './profiles'
import { codeOf, placeIn, placeName } from './regions'
import { countVisit } from './visits'

const { route } = area('lnq')

interface Wishes extends Omit<PartnerCriteria, 'province' | 'city' | 'region' | 'regName'>, Row {
  personId: string
  /** Six-digit code of the preferred region. */
  code: string
}
const all = table<Wishes>('dating_wishes', 'personId')

/** Highest code of each field. */
const choices = { education: 4, income: 5, haveCar: 2, needHouse: 2, hasSiblings: 3 }
const bounds = { minYear: 120, maxYear: 120, minHeight: 250, maxHeight: 250 }
const fields = { ...choices, ...bounds } satisfies StoredFields<
  Dating['POST /user/addOrUpdateRequire'],
  'province city region otherInfo'
>

/** Saves a user's partner criteria. */
export function setWishes(personId: string, data: Data) {
  const wishes: Data = {
    personId,
    code: codeOf(data.province, data.city, data.region),
    otherInfo: validText(data.otherInfo, 100),
  }
  for (const [field, most] of Object.entries(fields)) {
    const value = Number(data[field])
    const isOne = Number.isInteger(value) && value > 0 && value <= most
    wishes[field] = isOne ? (field in choices ? String(value) : value) : null
  }
  const { minYear, maxYear, minHeight, maxHeight } = wishes
  if ((maxYear && minYear > maxYear) || (maxHeight && minHeight > maxHeight))
    throw new Refusal('最高要求不能小于最低要求')
  const known = all.first({ personId })
  if (known) all.change(known.id, wishes)
  else all.add(wishes as Wishes)
}
route('POST user/addOrUpdateRequire', ({ me, data }) => setWishes(me.id, data))

route('GET user/getRequireById/:id', ({ me, context }) => {
  const ownerId = findPerson(context.req.param('id'))?.id ?? ''
  const profile = profileOf(ownerId)
  if (ownerId !== me.id && (profile.isSingle === 2 || !mayFind(profile, me))) return null
  // Only profile pages load the criteria, so this request counts as a visit. Opening a chat doesn't.
  countVisit(me.id, ownerId)
  const wishes = all.first({ personId: ownerId })
  if (!wishes) return null
  const { id: _, createdAt: __, personId: ___, code, ...others } = wishes
  return { ...others, ...placeIn(code), regName: placeName(code) }
})
