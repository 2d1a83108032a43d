/*
 * Stores what users expect of a partner and returns it to those who may see the profile. Saving
 * checks each number against a maximum and keeps one row for each person. The place is stored as a
 * single code and expanded into its parts and name when read. Reading also counts as a visit to
 * the profile.
 */
import type { Dating, StoredFields } from 'contract'
import type { PartnerCriteria } from 'contract/lnq/profiles'
import { area, Refusal, type Data } from '../shared/request/area'
import { findPerson } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { canSee, profileOf } from './profiles'
import { codeOf, placeOf, placeName } from './regions'
import { countVisit } from './visits'

const { route } = area('lnq')

interface Wishes extends Omit<PartnerCriteria, 'province' | 'city' | 'region' | 'regName'>, Row {
  personId: string
  /** Six-digit code of the region where the partner should live. */
  code: string
}
const wishTable = table<Wishes>('dating_wishes', 'personId')

/** The highest valid code or number of each field. */
const maxCodes = { education: 4, income: 5, haveCar: 2, needHouse: 2, hasSiblings: 3 }
const maxNumbers = { minYear: 120, maxYear: 120, minHeight: 250, maxHeight: 250 }
const maxValues = { ...maxCodes, ...maxNumbers } satisfies StoredFields<
  Dating['POST /user/addOrUpdateRequire'],
  'province city region otherInfo'
>

/** Saves partner criteria. Values out of range become `null`. */
export function saveWishes(personId: string, data: Data) {
  const wishes: Data = {
    personId,
    code: codeOf(data.province, data.city, data.region),
    otherInfo: validText(data.otherInfo, 100),
  }
  for (const [field, max] of Object.entries(maxValues)) {
    // A field that wasn't sent becomes `NaN` and so `null`. Education '5' is above its maximum of
    // 4 and becomes `null` too, while '3' stays the string '3' and a height of '170' becomes the
    // number 170.
    const value = Number(data[field])
    const isValid = Number.isInteger(value) && value > 0 && value <= max
    wishes[field] = isValid ? (field in maxCodes ? String(value) : value) : null
  }
  const { minYear, maxYear, minHeight, maxHeight } = wishes
  // An unset maximum skips the comparison. An unset minimum is `null`, which compares as 0 and so
  // passes.
  if ((maxYear && minYear > maxYear) || (maxHeight && minHeight > maxHeight))
    throw new Refusal('最高要求不能小于最低要求')
  // `wishes` has a value for each criterion, so saving again also clears those that were left out.
  const existing = wishTable.first({ personId })
  if (existing) wishTable.change(existing.id, wishes)
  else wishTable.add(wishes as Wishes)
}
route('POST user/addOrUpdateRequire', ({ me, data }) => saveWishes(me.id, data))

route('GET user/getRequireById/:id', ({ me, context }) => {
  const ownerId = findPerson(context.req.param('id'))?.id ?? ''
  const profile = profileOf(ownerId)
  // Owners can read their own criteria in any case. For others, this returns before the visit is
  // counted.
  if (ownerId !== me.id && (profile.isSingle === 2 || !canSee(profile, me))) return null
  // The app sends this request whenever it opens a profile, so count it as a visit.
  countVisit(me.id, ownerId)
  // The visit is already counted here, even if the owner has no criteria.
  const wishes = wishTable.first({ personId: ownerId })
  if (!wishes) return null
  const { id: _, createdAt: __, personId: ___, code, ...others } = wishes
  return { ...others, ...placeOf(code), regName: placeName(code) }
})
