/*
 * Finds partners for a user in two ways. The precise search turns the submitted form into a
 * validated query, stores it for the next visit and converts it to database conditions. It needs a
 * membership, which also limits the number of results. The quick match needs a verified identity
 * and ranks a random sample by similarity to the user's own profile. Both draw their candidates by
 * lot number from a random starting point.
 */
import type { MatchQuery, QuickMatch } from 'contract/lnq/matching'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { asSideEffect, between, type Match } from '../shared/store'
import { profiles } from '../shared/store/profiles'
import { dayText } from '../shared/time/times'
import { rightsOf } from './membership'
import {
  datingProfiles,
  profileSummary,
  MAX_LOT,
  profileOf,
  publicProfile,
  candidatesFor,
  type DatingProfile,
} from './profiles'
import { codeOf, livesIn } from './regions'

const { route } = area('lnq')

/** Returns up to `limit` profiles, starting at a random one. */
function pickAtRandom(match: Match<DatingProfile>, limit: number): DatingProfile[] {
  // The search wraps around: if 45 of 60 profiles are found from this number upwards, the other 15
  // come from the lowest lots. Both ranges exclude each other, so there are no duplicates.
  const first = Math.floor(Math.random() * MAX_LOT)
  const later = datingProfiles.find({ ...match, lot: between(first, MAX_LOT) }, { by: 'lot', limit })
  const rest = limit - later.length
  const earlier = rest ? datingProfiles.find({ ...match, lot: between(0, first - 1) }, { by: 'lot', limit: rest }) : []
  return [...later, ...earlier]
}

/**
 * Holds the last query of each user, null before the first search.
 */
const queries = profiles('dating_queries', { query: null as MatchQuery | null })
route('GET user/matchUserPageQuery', ({ me }) => queries.of(me.id).query)

/** The highest valid code of each field. */
const maxCodes = { education: 4, income: 5, haveCar: 2, houseInfo: 4 }
const numberFields = ['minAge', 'maxAge', 'minHeight', 'maxHeight'] as const
/**
 * Drops codes and numbers that are out of range instead of refusing them, so an income of 6 means
 * no condition on income. Only an unknown region is refused. City and region are ignored without a
 * province.
 */
function validQuery(data: Data): MatchQuery {
  const query: Record<string, unknown> = {}
  for (const [field, max] of Object.entries(maxCodes)) {
    const code = Number(data[field])
    if (Number.isInteger(code) && code > 0 && code <= max) query[field] = String(code)
  }
  for (const field of numberFields) {
    const number = Number(data[field])
    if (Number.isInteger(number) && number > 0 && number < 300) query[field] = number
  }
  if (data.province) {
    if (!codeOf(data.province, data.city, data.region)) throw new Refusal('请重新选择地区')
    for (const field of ['province', 'city', 'region']) if (data[field]) query[field] = String(data[field])
  }
  return query
}
/**
 * Ages are counted in calendar years. In 2026, ages from 30 to 36 mean birthdays from 1990-01-01
 * to 1996-12-31. With only a minimum of 30, the range starts in 1826.
 */
function conditionOf({ province, city, region, ...query }: MatchQuery): Match<DatingProfile> {
  const { minAge = 0, maxAge = 200, minHeight = 0, maxHeight = 300 } = query
  const year = Number(dayText(Date.now()).slice(0, 4))
  const code = <Field extends keyof typeof maxCodes>(field: Field) =>
    query[field] && (Number(query[field]) as DatingProfile[Field])
  return {
    code: province ? livesIn(codeOf(province, city, region)) : undefined,
    birthday: query.minAge || query.maxAge ? between(`${year - maxAge}-01-01`, `${year - minAge}-12-31`) : undefined,
    height: query.minHeight || query.maxHeight ? between(minHeight, maxHeight) : undefined,
    education: code('education'),
    income: code('income'),
    haveCar: code('haveCar'),
    houseInfo: code('houseInfo'),
  }
}
route('POST user/matchUserPage', ({ me, data }) => {
  const { userNum } = rightsOf(me.id)
  if (!userNum) throw new Refusal('开通会员后可使用精准匹配')
  const query = validQuery(data)
  asSideEffect(() => queries.change(me.id, { query }))
  const match = { ...candidatesFor(me), ...conditionOf(query) }
  // The membership's number applies even if the app asks for a larger page.
  const limit = Math.min(pagination(data).limit, userNum)
  const records = pickAtRandom(match, limit).map(profileSummary)
  return { records, total: records.length }
})

const MAX_RESULTS = 10
const MAX_CANDIDATES = 60
/**
 * Higher is more similar. The same first four digits of the region code (6), two shared interests
 * (6), the same education (2) and four years between the birthdays (-2) add up to 12.
 */
function similarity(a: Omit<DatingProfile, 'id' | 'createdAt'>, b: DatingProfile): number {
  const ageDifference = Math.abs(Number(a.birthday.slice(0, 4)) - Number(b.birthday.slice(0, 4)))
  const interests = new Set((a.interest ?? '').split(/[、，,\s]+/))
  const sharedInterests = (b.interest ?? '').split(/[、，,\s]+/).filter((interest) => interests.has(interest)).length
  const regionScore = a.code.slice(0, 4) === b.code.slice(0, 4) ? 6 : a.code.slice(0, 2) === b.code.slice(0, 2) ? 3 : 0
  return regionScore + 3 * sharedInterests + (a.education === b.education ? 2 : 0) - ageDifference / 2
}
/**
 * The age is the difference between the years, whether or not the birthday has passed. A city
 * named like its province is left empty, so that the name isn't shown twice.
 */
function quickMatch(profile: DatingProfile): QuickMatch {
  const { userId, nickName, headImage, height, education, declaration } = profileSummary(profile)
  const { province, city, district: region } = namesOf(profile.code)
  const age = Number(dayText(Date.now()).slice(0, 4)) - Number(profile.birthday.slice(0, 4))
  return {
    userId,
    nickName,
    headImage,
    height,
    education,
    declaration,
    age,
    province,
    region,
    city: city === province ? '' : city,
  }
}
route('POST user/kstdUserPage', ({ me }) => {
  const profile = profileOf(me.id)
  if (publicProfile(profile).authStatus !== 1) throw new Refusal('请先进行实名认证')
  const records = pickSimilar(me, profile).map(quickMatch)
  return { records, total: records.length }
})
function pickSimilar(me: Person, ownProfile: ReturnType<typeof profileOf>): DatingProfile[] {
  // Ranks only this sample and not all candidates, so results can differ between two calls.
  return pickAtRandom(candidatesFor(me), MAX_CANDIDATES)
    .sort((a, b) => similarity(ownProfile, b) - similarity(ownProfile, a))
    .slice(0, MAX_RESULTS)
}
