import type { MatchQuery, QuickMatch } from 'contract/lnq/matching'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { asSideEffect, between, type Match } from '../shared/store'
import { profiles } from '../shared/store/profiles'
import { dayText } from '../shared/time/times'
import { rightsOf } from './membership'
import { datingProfiles, listed, LOTS, profileOf, seen, toMeet, type DatingProfile } from './profiles'
import { codeOf, livingIn } from './regions'

const { route } = area('lnq')

/** Last search of each user. */
const queries = profiles('dating_queries', { query: null as MatchQuery | null })
route('GET user/matchUserPageQuery', ({ me }) => queries.of(me.id).query)

/** Highest code of each field. */
const choices = { education: 4, income: 5, haveCar: 2, houseInfo: 4 }
const measures = ['minAge', 'maxAge', 'minHeight', 'maxHeight'] as const
/** Returns a search query without invalid values. */
function queryIn(data: Data): MatchQuery {
  const query: Record<string, unknown> = {}
  for (const [field, most] of Object.entries(choices)) {
    const code = Number(data[field])
    if (Number.isInteger(code) && code > 0 && code <= most) query[field] = String(code)
  }
  for (const field of measures) {
    const number = Number(data[field])
    if (Number.isInteger(number) && number > 0 && number < 300) query[field] = number
  }
  if (data.province) {
    if (!codeOf(data.province, data.city, data.region)) throw new Refusal('请重新选择地区')
    for (const field of ['province', 'city', 'region']) if (data[field]) query[field] = String(data[field])
  }
  return query
}
function matchOf({ province, city, region, ...query }: MatchQuery): Match<DatingProfile> {
  const { minAge = 0, maxAge = 200, minHeight = 0, maxHeight = 300 } = query
  const year = Number(dayText(Date.now()).slice(0, 4))
  const code = <Field extends keyof typeof choices>(field: Field) =>
    query[field] && (Number(query[field]) as DatingProfile[Field])
  return {
    code: province ? livingIn(codeOf(province, city, region)) : undefined,
    birthday: query.minAge || query.maxAge ? between(`${year - maxAge}-01-01`, `${year - minAge}-12-31`) : undefined,
    height: query.minHeight || query.maxHeight ? between(minHeight, maxHeight) : undefined,
    education: code('education'),
    income: code('income'),
    haveCar: code('haveCar'),
    houseInfo: code('houseInfo'),
  }
}
/** The number of results depends on the membership. */
route('POST user/matchUserPage', ({ me, data }) => {
  const { userNum } = rightsOf(me.id)
  if (!userNum) throw new Refusal('开通会员后可使用精准匹配')
  const query = queryIn(data)
  asSideEffect(() => queries.change(me.id, { query }))
  const match = { ...toMeet(me), ...matchOf(query) }
  const limit = Math.min(pagination(data).limit, userNum)
  const records = datingProfiles.find(match, { by: 'lot', limit }).map(listed)
  return { records, total: records.length }
})

const PICKED = 10
/** Number of random candidates to compare. */
const SEEN = 60
/** Returns a score for what two users have in common. */
function closeness(one: Omit<DatingProfile, 'id' | 'createdAt'>, other: DatingProfile): number {
  const years = Math.abs(Number(one.birthday.slice(0, 4)) - Number(other.birthday.slice(0, 4)))
  const interests = new Set((one.interest ?? '').split(/[、，,\s]+/))
  const shared = (other.interest ?? '').split(/[、，,\s]+/).filter((interest) => interests.has(interest)).length
  const near =
    one.code.slice(0, 4) === other.code.slice(0, 4) ? 6 : one.code.slice(0, 2) === other.code.slice(0, 2) ? 3 : 0
  return near + 3 * shared + (one.education === other.education ? 2 : 0) - years / 2
}
function quickMatch(profile: DatingProfile): QuickMatch {
  const { userId, nickName, headImage, height, education, declaration } = listed(profile)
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
  const mine = profileOf(me.id)
  if (seen(mine).authStatus !== 1) throw new Refusal('请先进行实名认证')
  const records = pick(me, mine).map(quickMatch)
  return { records, total: records.length }
})
function pick(me: Person, mine: ReturnType<typeof profileOf>): DatingProfile[] {
  const first = Math.floor(Math.random() * LOTS)
  const find = (from: number, to: number, limit: number) =>
    limit ? datingProfiles.find({ ...toMeet(me), lot: between(from, to) }, { by: 'lot', limit }) : []
  const later = find(first, LOTS, SEEN)
  const some = [...later, ...find(0, first - 1, SEEN - later.length)]
  return some.sort((a, b) => closeness(mine, b) - closeness(mine, a)).slice(0, PICKED)
}
