/*
 * Answers searches for doctors and nurses, shows their profiles and records whom a user follows.
 * The two list routes turn request data into a match for listProviders, which orders by distance
 * if a place is known and by number of patients otherwise; visits near a place go through
 * visitorsNear, which also respects each provider's range. Lists and profiles share cardOf, so a
 * field added there becomes public in both. The detail routes return the user's own record if no
 * `userId` is sent.
 */
import type { DoctorListing, ProviderProfile, ProviderType } from 'contract/zvra/providers'
import { distanceInKm, type Position } from 'records/positions'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { history } from '../shared/store/history'
import { marks } from '../shared/store/marks'
import { findPerson, userIdIn, type Person } from '../shared/request/people'
import { distanceToEdge, nearestDistrict } from '../shared/place/centres'
import { codesOf, inRegion } from '../shared/place/regions'
import { isConnected } from '../shared/request/sockets'
import { between, oneOf, type Match } from '../shared/store'
import { cares } from './care/record'
import { distanceText, placeIn, travelsTo } from './places'
import { departmentWord, providers, withProfile, type Provider } from './providers'

const { publicRoute, route } = area('zvra')

const MAX_CENTS = 1e9
/** How far away to look for providers of home visits, in km. */
const MAX_DISTANCE = 100

/**
 * A missing fee becomes null, but a fee of 0 stays 0, so free and not offered remain distinct.
 * 1500 cents give 15.
 */
const inYuan = (cents?: number) => (cents === undefined ? null : cents / 100)
const isOnline = (personId: string) => isConnected(personId, '/vaxi-api/vj/websocket/:phone', () => true)

function cardOf(provider: Provider) {
  const { id, personId, type, name, position, workAddress, specialty } = provider
  const { header, zvraKeshiDTO } = withProfile(provider)
  return {
    id,
    userId: userIdIn('zvra', personId),
    isFolk: type === FOLK_DOCTOR ? (1 as const) : (0 as const),
    onLine: isOnline(personId) ? (1 as const) : (0 as const),
    header,
    name,
    position,
    zvraKeshiDTO,
    workAddress,
    specialty,
    zixunMoney: inYuan(provider.consultFee),
    upServiceMoney: inYuan(provider.visitFee),
  }
}

export const listingOf = (provider: Provider, place?: Position): DoctorListing => ({
  ...cardOf(provider),
  distance: distanceText(place, provider),
  goodCount: provider.goodCount ?? null,
  receptionCount: provider.receptionCount,
})

/**
 * The range differs per provider, so a page can't be cut by the store. This collects reachable
 * providers until the page is full, then cuts it: offset 20 and limit 10 need 30 of them.
 */
function visitorsNear(place: Position, match: Match<Provider>, { limit, offset }: { limit: number; offset: number }) {
  const reachable: Provider[] = []
  // Some cities are larger than any provider's range. Rough positions may hide that a provider is near.
  const maxDistance = Math.max(MAX_DISTANCE, distanceToEdge(place, nearestDistrict(place)))
  const isReachable = travelsTo(place)
  // Each group of ids is filtered and sorted by itself and then appended, so the whole list is
  // nearest first only as long as the groups come from near to far.
  for (const ids of providers.around(place)) {
    const distanceOf = (provider: Provider) => distanceInKm(place, provider as Position)
    const found = providers.find({ ...match, id: oneOf(ids) }).filter(isReachable)
    reachable.push(...found.sort((a, b) => distanceOf(a) - distanceOf(b)))
    // Without the second condition, a search with few matches would go through every group. The
    // last id of a group stands for its distance, so a group must not be empty.
    if (reachable.length >= offset + limit || distanceOf(providers.get(ids.at(-1)!)!) > maxDistance) break
  }
  return reachable.slice(offset, offset + limit)
}

function listProviders(match: Match<Provider>, data: Data, { visits = false } = {}) {
  const place = placeIn(data)
  // The most precise choice wins: illness, then subdepartment, then department. Empty strings
  // count as not chosen.
  const department = data.jibingId || data.industryId || data.keshiIds
  const filters = providers.about([data.name, data.str].filter(Boolean).join(' '), {
    ...match,
    words: department ? departmentWord(department) : undefined,
  })
  // Without a place, a search for visits falls through to the ordinary list, which can't check
  // ranges.
  if (visits && place)
    return { list: visitorsNear(place, filters, pagination(data)).map((row) => listingOf(row, place)) }
  const order = place ? { near: place } : { by: 'receptionCount' as const, newest: true }
  const rows = providers.find(filters, { ...order, ...pagination(data) })
  return { list: rows.map((row) => listingOf(row, place)) }
}

const searches = history('doctors')
export function addToHistory(me: Person | undefined, { name, pageNum }: Data) {
  // Only the first page is recorded, so scrolling through results doesn't add the same search
  // again.
  if (me && name && Number(pageNum) === 1) searches.add(me.id, String(name))
}

/**
 * Lists doctors for home visits (`isUpPatient` 1) or consultations. `isFolk` 1: folk doctors, `doctorType` 2: famous
 * ones.
 */
publicRoute('GET doctor/detail/list', ({ me, data }) => {
  addToHistory(me, data)
  // A city is more precise than its province, so it wins when both are sent.
  const region = data.cityId || data.provinceId
  const visits = Number(data.isUpPatient) === 1
  // `|| undefined` turns false into no filter; false would ask for doctors who aren't famous.
  const isFamous = Number(data.doctorType) === 2 || undefined
  // Folk doctors are listed if asked for. Otherwise visits and famous doctors mean type DOCTOR
  // alone, and a plain search covers both types. The fee that must be present depends on the kind
  // of service.
  const match: Match<Provider> = {
    type: Number(data.isFolk) === 1 ? FOLK_DOCTOR : visits || isFamous ? DOCTOR : oneOf([DOCTOR, FOLK_DOCTOR]),
    isFamous,
    areaId: region ? inRegion(String(region)) : undefined,
    [visits ? 'visitFee' : 'consultFee']: between(0, MAX_CENTS),
  }
  return listProviders(match, data, { visits })
})
publicRoute('GET nurse/detail/list', ({ data }) => {
  const serviceType = data.serviceType ? String(data.serviceType) : undefined
  return listProviders({ type: NURSE, serviceType, visitFee: between(0, MAX_CENTS) }, data, { visits: true })
})

const follows = marks('doctor')

function profileOf(userId: unknown, type: ProviderType, me?: Person): ProviderProfile {
  const person = findPerson(userId)
  // The type is part of the search because a person is looked up separately as doctor, folk doctor
  // or nurse.
  const provider = person && providers.first({ personId: person.id, type })
  if (!provider) throw new Refusal('没有找到这位医护人员')
  const { personalInfo, personalImage } = provider
  const isFollow = me && follows.has(me.id, provider.id) ? 2 : 0
  return { ...cardOf(provider), personalInfo, personalImage, isFollow }
}
/** Whether a provider offers home visits, or still has to complete some. */
const hasVisits = ({ personId: providerId, type, visitFee }: Provider) =>
  Boolean(
    visitFee || cares.first({ providerId, type, isVisit: true, state: oneOf(['waiting', 'accepted', 'serving']) }),
  )
/**
 * For the owner, so it spreads the whole record, unlike profileOf. null tells the app that the
 * user has no record of this type, while a missing login is an error. cardOf is spread second and
 * its values, such as fees in yuan, win.
 */
function ownRecord(me: Person | undefined, type: ProviderType) {
  if (!me) throw new Refusal('请先登录', 401)
  const provider = providers.first({ personId: me.id, type })
  if (!provider) return null
  const [provinceId, cityId] = codesOf(provider.areaId)
  return {
    ...provider,
    ...cardOf(provider),
    provinceId,
    cityId,
    sex: provider.sex || null,
    fuwuAddress: provider.serviceArea,
    isUpPatient: hasVisits(provider) ? (1 as const) : (0 as const),
  }
}
publicRoute('GET doctor/detail', ({ me, data }) => {
  const type = Number(data.isFolk) === 1 ? FOLK_DOCTOR : DOCTOR
  return data.userId ? profileOf(data.userId, type, me) : ownRecord(me, type)
})
publicRoute('GET nurse/detail', ({ me, data }) =>
  data.userId ? profileOf(data.userId, NURSE, me) : ownRecord(me, NURSE),
)

/** `type` is the role of the followed user: 1 doctor, 3 folk doctor. */
const follow = (isFollowed: boolean) => {
  return ({ me, data }: { me: Person; data: Data }) => {
    // profileOf is used for its check as well: following someone who isn't a provider of that type
    // is refused. The mark is kept under the provider's id, not the user's.
    const { id } = profileOf(data.followUserId, Number(data.type) === FOLK_DOCTOR ? FOLK_DOCTOR : DOCTOR)
    follows.set(me.id, id, isFollowed)
  }
}
route('POST follow/follow', follow(true))
route('POST follow/unfollow', follow(false))
route('GET follow/followList', ({ me, data }) => {
  // Providers that no longer exist become an empty array and vanish in flatMap, so `total` counts
  // only those that can be shown.
  const followed = follows.targetsOf(me.id).flatMap((id) => providers.get(id) ?? [])
  const { limit, offset } = pagination(data)
  return { records: followed.slice(offset, offset + limit).map((row) => listingOf(row)), total: followed.length }
})
