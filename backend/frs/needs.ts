/*
 * Lets people with a company describe the partners they want, and lets others browse these needs.
 * A need starts as an unpaid draft; the order registered through `sellPublishing` moves
 * `paidUntil` forward, and the public searches return a need only while that time lies ahead.
 * Owners get their needs with the paid term through `ownNeed`, others get them with the boss's
 * public data through `needForOthers`.
 */
import type { Business, StoredFields } from 'contract'
import type { OwnNeed, PartnerNeed } from 'contract/frs/needs'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { people, userIdIn, type Person } from '../shared/request/people'
import { namesOf, inRegion } from '../shared/place/regions'
import { anyOf, containing, oneOf, type Match } from '../shared/store'
import { validTexts } from '../shared/request/validation'
import { companyCard } from './companies'
import { selectedSubIndustries, industriesWhere, groupByIndustry, subIndustriesOf } from './industries'
import {
  selectedContributions,
  regionOfNeed,
  companies,
  contributionsOf,
  needs,
  projects,
  refusePendingTransfer,
  unexpired,
  sellPublishing,
  termOf,
  type Need,
} from './partners'
import { projectCard, regionText } from './projects'
import { introductionOf, sexOf } from './user'

const { route, publicRoute } = area('frs')

const experience = dictionary('2031615795934568450', ['经验不限', '1年以内', '1-3年', '3-5年', '5-10年', '10年以上'])

/**
 * The price is in cents: 330 a day makes 9900, or 99 yuan, for 30 days.
 */
const PUBLISHING = { type: '2', param: 'companyId', subject: '合伙需求发布', dailyPrice: 330 }
/**
 * Gives undefined both for a need without a project and for one whose project no longer exists.
 */
const projectOf = ({ projectId }: Need) => (projectId ? projects.get(projectId) : undefined)
const needFields = (need: Need) => ({
  ...contributionsOf(need),
  id: need.id,
  experience: need.experience,
  needIntro: need.needIntro,
  vaxiIndustryEntityVoList: groupByIndustry(need.industries),
})

/**
 * The status is 1 while paid days remain and 3 otherwise. A draft and an expired need thus share
 * status 3; the draft can be told apart by its empty `endTime`.
 */
function ownNeed(need: Need): OwnNeed {
  const project = projectOf(need)
  const term = termOf(need, PUBLISHING)
  return {
    ...needFields(need),
    ...term,
    projectId: project?.id ?? '',
    projectName: project?.projectName ?? '',
    status: term.remainingDays ? 1 : 3,
    vaxiProjectInfoEntity: project ? { region: regionText(project.areaId) } : null,
  }
}

/** Returns a boss's search for partners as other users see it, without private data. */
function needForOthers(need: Need): PartnerNeed {
  // A need relies on its person being in `people`; the next lines read the boss's fields without a
  // check.
  const boss = people.get(need.personId)!
  const project = projectOf(need)
  const userId = userIdIn('frs', boss.id)
  return {
    ...needFields(need),
    userId,
    experienceText: need.experience,
    industryLevelTextList: groupByIndustry(need.industries).flatMap(({ name, selectedErji }) =>
      selectedErji.map((part) => `${name}·${part.name}`),
    ),
    vaxiCompanyDTO: companyCard(boss.id),
    vaxiProjectInfoDTO: project ? projectCard(project) : null,
    userEntity: {
      id: userId,
      username: boss.nickname,
      header: boss.header,
      vaxiUserContextEntity: { sex: sexOf(boss), introduction: introductionOf(boss.id) },
    },
  }
}

/**
 * `paidUntil` is set after the spread, so no filter from a caller can bring unpaid or expired
 * needs into the list. Filters that are undefined don't restrict it.
 */
const pageOfNeeds = (match: Match<Need>, data: Data) => ({
  list: needs
    .find(needs.about(data.search, { ...match, paidUntil: unexpired() }), { newest: true, ...pagination(data) })
    .map(needForOthers),
})

/**
 * A code ending in 0000 must name a province, another one ending in 00 must name a city. So 440300
 * is looked up as a city and 110000 as a province, while 440305 fails without a lookup.
 */
const isCity = (code: string) =>
  code.endsWith('00') && Boolean(namesOf(code)[code.endsWith('0000') ? 'province' : 'city'])
export function inCities({ addressQueryList }: Data) {
  const sentCities: Data[] = Array.isArray(addressQueryList) ? addressQueryList : []
  // The set drops duplicates, and unknown codes go before the query is built, which keeps the
  // number of conditions small even for a very long list.
  const cities = new Set(sentCities.map((city) => String(city?.cityId)).filter(isCity))
  if (cities.size) return anyOf(...[...cities].map(inRegion))
  // If codes were sent but none is usable, nothing may match. Returning undefined here would drop
  // the filter and show needs from everywhere.
  return sentCities.length ? oneOf([]) : undefined
}
/**
 * "601,1102" becomes a filter for these two sub-industry ids.
 */
export const inSubIndustries = (ids: unknown) => (ids ? containing(String(ids).split(',')) : undefined)

publicRoute('GET vaxicompanyneed/industry/one', () =>
  industriesWhere((parts) =>
    Boolean(needs.first({ industries: containing(parts), paidUntil: unexpired() }, { newest: true })),
  ),
)
// The page sends one industry, while needs store sub-industries: 500 is expanded to 501 to 505. An
// unknown industry gives an empty list of ids.
publicRoute('GET vaxicompanyneed/page/companyneed', ({ data }) =>
  pageOfNeeds({ industries: data.industry ? containing(subIndustriesOf(data.industry)) : undefined }, data),
)
publicRoute('POST vaxicompanyneed/page/companyneedTwo', ({ data }) =>
  pageOfNeeds(
    {
      industries: inSubIndustries(data.industryId),
      experience: data.experience ? oneOf(experience.labels(data.experience)) : undefined,
      code: inCities(data),
    },
    data,
  ),
)

/**
 * Used for both adding and changing, so a change must send the complete form. The result has no
 * `paidUntil`, so editing a published need keeps its paid period. A deleted project is replaced
 * with an empty id, but an existing project of somebody else is refused.
 */
function validNeed(data: Data, me: Person) {
  const texts = validTexts(data, { needIntro: 2000, experience: 20 })
  const industries = selectedSubIndustries(data)
  const company = companies.first({ personId: me.id })
  if (!company) throw new Refusal('请先完善企业信息')
  if (!industries.length) throw new Refusal('请选择行业')
  if (!experience.has(texts.experience)) throw new Refusal('请选择TA的经验')
  if (!texts.needIntro) throw new Refusal('请输入需求描述')
  // A draft may contain a project that was deleted in the meantime.
  const projectId = projects.get(String(data.projectId)) ? requireOwn(projects, data.projectId, me).id : ''
  return {
    ...texts,
    ...selectedContributions(data, '请选择寻找股东'),
    industries,
    projectId,
    companyId: company.id,
    code: regionOfNeed(me.id, projectId),
  } satisfies StoredFields<
    Business['POST vaxicompanyneed' | 'PUT vaxicompanyneed'],
    'projectName industryIdList postName checkboxValue1'
  >
}

route('GET vaxicompanyneed/list', ({ me }) => needs.find({ personId: me.id }, { newest: true }).map(ownNeed))
route('GET vaxicompanyneed/:id', ({ me, context }) => ownNeed(requireOwn(needs, context.req.param('id'), me)))
route('POST vaxicompanyneed', ({ me, data }) => {
  // With `paidUntil` 0 the need is a draft that only its owner can see.
  const { id } = needs.add({ ...validNeed(data, me), personId: me.id, paidUntil: 0 })
  return new Reply('保存成功', { id })
})
route('PUT vaxicompanyneed', ({ me, data }) => {
  needs.change(requireOwn(needs, data.id, me).id, validNeed(data, me))
  return new Reply('保存成功')
})
route('DELETE vaxicompanyneed', ({ me, data }) => {
  const need = requireOwn(needs, data.id, me)
  // A transfer under review still needs this record: once it is accepted, the order's `paid` reads
  // the need by its id to extend it.
  refusePendingTransfer(need, PUBLISHING)
  needs.remove({ id: need.id })
  return new Reply('删除成功')
})

sellPublishing(needs, 'vaxicompanyneed', PUBLISHING)
