/*
 * Stores hospitals and the doctors who belong to them, and serves public routes to search
 * hospitals, show one and list its doctors. Departments are kept twice: each member has their own,
 * and `addMember` merges them into those of the hospital, which the search uses by name. Responses
 * leave out internal fields through `recordOf`. The list of doctors starts from `members` and then
 * looks up each provider.
 */
import type { HospitalLevel, HospitalListing, HospitalType } from 'contract/zvra/hospitals'
import type { Position } from 'records/positions'
import { area, pagination, Refusal } from '../shared/request/area'
import { findPerson, type Person } from '../shared/request/people'
import { inRegion } from '../shared/place/regions'
import { containing, table, type Row } from '../shared/store'
import { namesIn, treeOf } from './departments'
import { listingOf, addToHistory } from './finding'
import { distanceText, placeIn } from './places'
import { providers, type Provider } from './providers'

const { publicRoute } = area('zvra')

/** A hospital or clinic. */
export interface Hospital extends Row {
  creatorId: string
  name: string
  header: string
  level: HospitalLevel
  hospitalType: HospitalType
  introduction: string
  address: string
  /** Six-digit code of the district. */
  areaId: string
  /**
   * Without a position, `distanceText` returns `null` for the hospital.
   */
  latitude?: number
  longitude?: number
  /** Ids of its departments and of the illnesses that it treats. */
  departments: string[]
  /** Comma-separated URLs of pictures of its licences. */
  zizhiImage: string
}
export const hospitals = table<Hospital>('hospitals', 'creatorId', 'areaId')
hospitals.onMap()
// Department ids are turned into names, as people search for words and not for ids.
hospitals.searchBy(({ name, address, introduction, departments }) => ({
  texts: [introduction, ...namesIn(treeOf(departments))],
  names: [name, address],
}))

/**
 * `personId` repeats the provider's, so `ownDepartments` can find a user's membership without
 * looking up the provider.
 */
interface Member extends Row {
  hospitalId: string
  providerId: string
  personId: string
  /** Ids of the hospital's departments in which the doctor works. */
  departments: string[]
}
export const members = table<Member>('hospital_members', 'hospitalId', 'personId')

/**
 * `hospitalId` has to be that of a stored hospital, as it is read below without a check.
 */
export function addMember(hospitalId: string, { id: providerId, personId }: Provider, departments: string[]) {
  members.add({ hospitalId, providerId, personId, departments })
  const current = hospitals.get(hospitalId)!.departments
  // The field is replaced as a whole, so the current ids must be included. The set drops
  // duplicates: 12 and 1203 joined with 1203 and 1305 give three ids.
  hospitals.change(hospitalId, { departments: [...new Set([...current, ...departments])] })
}

/**
 * Takes out the licence pictures, the creator and the department ids, so they don't reach the
 * public routes. A new field of `Hospital` is sent to everyone unless it is taken out here, too.
 */
export const recordOf = (
  { zizhiImage: _, creatorId: __, departments: ___, ...hospital }: Hospital,
  place?: Position,
): HospitalListing => ({
  ...hospital,
  distance: distanceText(place, hospital),
})

publicRoute('GET hospital/page', ({ me, data }) => {
  addToHistory(me, data)
  const place = placeIn(data)
  // The city wins if both are sent, as it is the narrower region.
  const region = data.cityId || data.provinceId
  const match = hospitals.about(data.name, {
    areaId: region ? inRegion(String(region)) : undefined,
    creatorId: data.createUserId ? (findPerson(data.createUserId)?.id ?? '') : undefined,
  })
  // `place` is undefined if a coordinate is missing, zero or not a number. The same `match` is
  // counted below, so the total covers all pages.
  const rows = hospitals.find(match, { near: place ?? {}, ...pagination(data) })
  return { list: rows.map((row) => recordOf(row, place)), total: hospitals.count(match) }
})
publicRoute('GET hospital/:id', ({ context }) => {
  const hospital = hospitals.get(context.req.param('id')!)
  if (!hospital) throw new Refusal('没有找到这家医院')
  // No position is passed, so `distance` is `null` here.
  return recordOf(hospital)
})

/** Value of `tuanduiOrKeshi` in requests for doctors in the user's own department. */
const OWN_DEPARTMENT = 2
/**
 * The route is public, so `me` can be undefined. Visitors and users who aren't members get an
 * empty list.
 */
function ownDepartments(hospitalId: string, me?: Person) {
  const membership = me && members.first({ hospitalId, personId: me.id })
  // Ids with four digits are subdepartments.
  return membership?.departments.filter((id) => id.length === 4) ?? []
}
publicRoute('GET hospital/getMyTeam/person', ({ me, data }) => {
  const hospitalId = String(data.hospitalId)
  // `undefined` means no filter by department, while an empty list is truthy and still leads to
  // one below. Someone without a department is therefore not treated like someone who didn't ask
  // for their own.
  const ownDepartmentIds = Number(data.tuanduiOrKeshi) === OWN_DEPARTMENT ? ownDepartments(hospitalId, me) : undefined
  // A department chosen in the request takes precedence over the user's own.
  const departments = data.keshiIds ? [String(data.keshiIds)] : ownDepartmentIds
  const match = { hospitalId, departments: departments && containing(departments) }
  // `flatMap` with an empty array skips members whose provider isn't found, where `map` would
  // leave gaps that `listingOf` can't use.
  const rows = members.find(match, pagination(data)).flatMap(({ providerId }) => providers.get(providerId) ?? [])
  return { list: rows.map((row) => listingOf(row)), total: members.count(match) }
})
