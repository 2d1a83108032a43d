/*
 * Answers public requests for lists of open positions and for the details of a single one. A list
 * request becomes a match of search words, filters, city and recruiters to leave out. The match
 * goes to `openPositions` directly or, for the recommended order, through `topFirst`, which puts
 * pinned positions in front. Without words or a city, the companies are also mixed. The details
 * depend on who asks: the recruiter gets their own view of the status and the fee that is due, and
 * a closed position is refused to strangers.
 */
import type { CompanyPositionRow, PositionDetail } from 'contract/vq/positions'
import { area, pagination, Refusal, Reply } from '../shared/request/area'
import { people, userIdIn, type Person } from '../shared/request/people'
import { namesOf, inRegion } from '../shared/place/regions'
import { anyOf, not, oneOf, type Match } from '../shared/store'
import { dayText } from '../shared/time/times'
import { topFirst } from '../shared/time/paid-periods'
import { servicesTalk, UNSUITABLE } from './chat'
import { companies, type Company } from './companies'
import { filtersOf } from './filters'
import { PERSONAL } from './operation-info'
import { topOf, topPositions } from './placement'
import { feeDueFor } from './releasing'
import { blockedRecruiters, colleaguesOf, hasApplied } from './resume-privacy'
import {
  NATIONWIDE,
  NO_END,
  openPositions,
  positionsAbout,
  ownStatusOf,
  positionRow,
  positions,
  RECRUITING,
  statusOf,
  type OpenPosition,
  type Position,
} from './positions'

const { publicRoute } = area('vq')

/**
 * `isOwn` chooses the view of the status. Before the first day of a paid position, its recruiter
 * gets 1, while everyone else gets 2.
 */
function positionDetail(position: Position, company: Company, isOwn: boolean): PositionDetail {
  const { companyId, descr, personId, postId, skill, settlementType, shownIn, startsAt, endsAt } = position
  const { address: companyAddress, addressName: companyAddressName, latitude, longitude, staffSize: guimo } = company
  return {
    ...positionRow({ position, company }),
    ...topOf(position),
    postId,
    skill,
    descr,
    status: isOwn ? ownStatusOf(position) : statusOf(position),
    companyId,
    guimo,
    companyAddress,
    companyAddressName,
    latitude,
    longitude,
    jieshaoId: userIdIn('vq', personId),
    xingbie: people.get(personId)?.sex || null,
    settlementType,
    address: shownIn && namesOf(shownIn).city,
    addressName: shownIn,
    startDate: settlementType === NATIONWIDE ? dayText(startsAt || position.createdAt) : '',
    endDate: endsAt === NO_END ? '' : dayText(endsAt),
  }
}

const NEAREST = 2
const NEWEST = 3
/**
 * `mixedPositions` reorders rows only within blocks of this size, which start at multiples of it.
 * Different pages therefore cut from the same blocks, and no row is repeated or lost between them
 * as long as the positions don't change. Two blocks are read at most, so a page mustn't be longer
 * than this.
 */
const MIXED_AT_ONCE = 100
const MAX_PER_COMPANY = 200

/** Recruiters of the companies that a job seeker has marked as unsuitable or blocked. */
export function recruitersRejectedBy({ id }: { id: string }): string[] {
  // The mark is a message in the chat: whoever was sent UNSUITABLE is left out, and `colleaguesOf`
  // extends this to others in the same company.
  const unsuitable = servicesTalk.peersWrittenTo(id, PERSONAL, UNSUITABLE)
  return [...unsuitable, ...colleaguesOf(unsuitable), ...blockedRecruiters(id)]
}
/**
 * Guests have rejected nobody, so their empty list excludes no one.
 */
export const suitableFor = (me?: Person) => not(oneOf(me ? recruitersRejectedBy(me) : []))

publicRoute('POST CompanyPosition/selectsuoyouzhiwei', ({ me, data }) => {
  const words = String(data.sousuo ?? '').trim()
  // `pcity` can be one value or an array, of which only the first counts. If it's missing, `city`
  // is undefined and the region isn't filtered.
  const [city] = [data.pcity ?? []].flat()
  // Rejected recruiters are only left out when there are no search words. Someone who searches by
  // words can still find them.
  const match = positionsAbout(words, {
    ...filtersOf(data.expRequire),
    ...(!words && { personId: suitableFor(me) }),
    // Nationwide positions are shown in every city.
    ...(city && { shownIn: anyOf(inRegion(String(city)), oneOf([''])) }),
  })
  const page = pagination(data)
  const order = Number(data.fangshi)
  const topIds = topPositions.running()
  // Comes before the orders, so `isTop` wins over `fangshi`. If nothing is pinned at the moment,
  // no id can match and the list is empty.
  if (Number(data.isTop) === 1) return openPositions({ ...match, id: oneOf(topIds) }, page).map(positionRow)
  if (order === NEAREST) return openPositions(match, { near: data, ...page }).map(positionRow)
  if (order === NEWEST) return openPositions(match, page).map(positionRow)
  const find = words || city ? openPositions : mixedPositions
  // Inside the callback, `id` and `page` come from `topFirst` and not from the request. `find` has
  // to apply both, or pinned positions would appear again among the others.
  return topFirst(topIds, (id, page) => find({ ...match, id }, page), page).map(positionRow)
})

publicRoute('POST CompanyPosition/zhiweixaingqing', ({ me, data }) => {
  const position = positions.get(String(data.zhiweiId))
  const company = position && companies.get(position.companyId)
  // `company` is also undefined if the position doesn't exist, so one check covers both.
  if (!company) throw new Refusal('该职位不存在或已删除')
  // For guests, `me?.id` is undefined and can't equal a `personId`.
  const isOwn = position.personId === me?.id
  // Applicants may still need the address for an interview.
  const isReadable = isOwn || (me && hasApplied(me.id, position.personId, position.id))
  if (statusOf(position) !== RECRUITING && !isReadable) throw new Refusal('该职位已停止招聘')
  const fee = isOwn ? { orderMoney: feeDueFor(position) } : null
  return new Reply('操作成功', positionDetail(position, company, isOwn), fee)
})

publicRoute('POST CompanyPosition/searchByCompanyIdAll', ({ data }) => {
  return openPositions({ companyId: String(data.companyId) }, { limit: MAX_PER_COMPANY }).map(
    (open): CompanyPositionRow => {
      // Renames two fields for this list and drops `gongsiName`.
      const { jieshaoHeader: header, jieshaoName: name, gongsiName: _company, ...row } = positionRow(open)
      return { ...row, header, name }
    },
  )
})

/** Mixes the companies, so that one with many positions doesn't fill the page. */
function mixedPositions(match: Match<Position>, { limit, offset = 0 }: { limit: number; offset?: number }) {
  // With offset 90 and limit 20, `start` is 0 and the blocks at 0 and 100 are read. The slice from
  // 90 to 110 then takes the end of the first and the beginning of the second. With offset 20 and
  // limit 10, the second block isn't needed, as 100 isn't below 30.
  const start = offset - (offset % MIXED_AT_ONCE)
  const mixed = [start, start + MIXED_AT_ONCE]
    .filter((first) => first < offset + limit)
    .flatMap((first) => interleaveCompanies(openPositions(match, { limit: MIXED_AT_ONCE, offset: first })))
  return mixed.slice(offset - start, offset - start + limit)
}
function interleaveCompanies(rows: OpenPosition[]) {
  const counts = new Map<string, number>()
  // Numbers the positions of each company in their given order. Rows of the companies A, A, B, A,
  // B get the turns 0, 1, 0, 2, 1 and end up as A, B, A, B, A.
  const turns = new Map(
    rows.map(({ position: { id, companyId } }) => {
      const turn = counts.get(companyId) ?? 0
      counts.set(companyId, turn + 1)
      return [id, turn]
    }),
  )
  // `toSorted` is stable, so rows with the same turn keep the order they came in.
  return rows.toSorted((a, b) => turns.get(a.position.id)! - turns.get(b.position.id)!)
}
