/*
 * Serves the publications of people who offer to invest: two public routes for visitors and a set
 * of routes for the owner. Both read the `publications` table from `./partners`. The public routes
 * filter by an unexpired `paidUntil`, whereas owners see their rows whatever the term is.
 * `publicationOf` builds the shape for everybody, and `ownPublication` adds the paid term to it.
 * The owner's routes for a single publication go through `requireOwn` before they read or write.
 */
import type { Business, StoredFields } from 'contract'
import type { EntrepreneurPublication, OwnPublication } from 'contract/frs/publications'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { people, userIdIn } from '../shared/request/people'
import { containing, oneOf, type Match } from '../shared/store'
import { validTexts } from '../shared/request/validation'
import { localFiles } from '../shared/request/uploads'
import { selectedSubIndustries, industriesWhere, groupByIndustry, subIndustriesOf } from './industries'
import { inSubIndustries, inCities } from './needs'
import {
  selectedContributions,
  contributionsOf,
  publications,
  refusePendingTransfer,
  unexpired,
  sellPublishing,
  termOf,
  type Publication,
} from './partners'
import { regionText } from './projects'
import { introductionOf, sexOf } from './user'

const { route, publicRoute } = area('frs')

/**
 * Rows store the label itself, not a key. `validPublication` therefore checks the submitted text
 * with `has`, while the public filter turns the request's value into labels with `labels` before
 * it compares.
 */
const amounts = dictionary('2031649230719832065', [
  '5万以内',
  '5-20万',
  '20-50万',
  '50-100万',
  '100-500万',
  '500万以上',
])
const times = dictionary('2031649606269419522', ['随时可投', '1个月内', '3个月内', '半年内', '1年内'])

/**
 * The term shown to owners, the check before a deletion and the sale itself all use this one
 * object, so they have to keep referring to the same `type` and `param`.
 */
const PUBLISHING = { type: '1', param: 'entrepreneurId', subject: '创业者信息发布', dailyPrice: 200 }
const MAX_CERTIFICATES = 6

/**
 * Joins the row with its author, whose name, picture, sex and address are read at each request and
 * not copied into the publication. The author has to exist in `people`, or reading the `id`
 * throws.
 */
function publicationOf(publication: Publication): EntrepreneurPublication {
  const person = people.get(publication.personId)!
  const { id, investableAmount, investableTime, zhengshu, myIntro, industries } = publication
  return {
    ...contributionsOf(publication),
    id,
    investableAmount,
    investableTime,
    zhengshu,
    myIntro,
    vaxiIndustryEntityVoList: groupByIndustry(industries),
    userId: userIdIn('frs', person.id),
    username: person.nickname,
    header: person.header,
    sex: sexOf(person),
    introduction: introductionOf(person.id),
    address: regionText(person.regionCode),
  }
}
/**
 * `state` is 0 while days remain and 1 otherwise: 12 remaining days give 0, and 0 days give 1.
 */
function ownPublication(publication: Publication): OwnPublication {
  const term = termOf(publication, PUBLISHING)
  return { ...publicationOf(publication), ...term, state: term.remainingDays ? 0 : 1 }
}

// Keeps just the industries with at least one unexpired publication, so that visitors aren't
// offered empty choices.
publicRoute('GET api/entrepreneur/industry/one', () =>
  industriesWhere((parts) =>
    Boolean(publications.first({ industries: containing(parts), paidUntil: unexpired() }, { newest: true })),
  ),
)
publicRoute('POST api/entrepreneur/page/entrepreneur', ({ data }) => {
  // A given `industry` takes precedence over `industryId`. Publications have no city of their own:
  // the condition on `personId` looks for authors whose region is in the chosen cities.
  const filter: Match<Publication> = {
    industries: data.industry ? containing(subIndustriesOf(data.industry)) : inSubIndustries(data.industryId),
    investableAmount: data.investableAmount ? oneOf(amounts.labels(data.investableAmount)) : undefined,
    investableTime: data.investableTime ? oneOf(times.labels(data.investableTime)) : undefined,
    personId: inCities(data) && people.matching({ regionCode: inCities(data) }),
    paidUntil: unexpired(),
  }
  return {
    list: publications
      .find(publications.about(data.search, filter), { newest: true, ...pagination(data) })
      .map(publicationOf),
  }
})

/** Checks all fields except the industries, which can't be changed later. */
function validPublication(data: Data) {
  // The result contains neither owner, industries nor `paidUntil`, so both adding and changing can
  // use it without touching those.
  const texts = validTexts(data, { investableAmount: 20, investableTime: 20, myIntro: 700 })
  if (!amounts.has(texts.investableAmount)) throw new Refusal('请选择可投资金')
  if (!times.has(texts.investableTime)) throw new Refusal('请选择可投时间')
  if (!texts.myIntro) throw new Refusal('请输入个人优势')
  return {
    ...texts,
    ...selectedContributions(data, '请选择我要'),
    zhengshu: localFiles(data.zhengshu, MAX_CERTIFICATES).join(),
  } satisfies StoredFields<
    Business['POST api/entrepreneur' | 'PUT api/entrepreneur'],
    'industryIdList postName checkboxValue1 cid'
  >
}

route('GET api/entrepreneur/page', ({ me, data }) => {
  // `total` counts all publications of the user, not just the rows on this page.
  const rows = publications.find({ personId: me.id }, { newest: true, ...pagination(data) })
  return { list: rows.map(ownPublication), total: publications.count({ personId: me.id }) }
})
route('GET api/entrepreneur/:id', ({ me, context }) => {
  const publication = requireOwn(publications, context.req.param('id'), me)
  return { ...ownPublication(publication), industryIdList: groupByIndustry(publication.industries) }
})
route('POST api/entrepreneur', ({ me, data }) => {
  const industries = selectedSubIndustries(data)
  if (!industries.length) throw new Refusal('请选择行业')
  // With `paidUntil` 0 the new row has no paid time yet. The explicit fields come after the
  // spread, so they win over fields of the same name.
  const { id } = publications.add({ ...validPublication(data), industries, personId: me.id, paidUntil: 0 })
  return new Reply('保存成功', { id })
})
route('PUT api/entrepreneur', ({ me, data }) => {
  // `requireOwn` runs before `validPublication`, as arguments are evaluated from left to right:
  // ownership is settled before the new texts are looked at.
  publications.change(requireOwn(publications, data.id, me).id, validPublication(data))
  return new Reply('保存成功')
})
route('DELETE api/entrepreneur', ({ me, data }) => {
  const publication = requireOwn(publications, data.ids, me)
  // Has to come before `remove`, so that a refusal leaves the row in place.
  refusePendingTransfer(publication, PUBLISHING)
  publications.remove({ id: publication.id })
  return '删除成功'
})

sellPublishing(publications, 'api/entrepreneur', PUBLISHING)
