/*
 * Takes companies through the application to become an advertiser and decides who may publish ads.
 * A submitted form is checked by `written`, stored as the applicant's row in the waiting state and
 * handed to the review queue, whose callback marks the row approved and sends a notice. The routes
 * find a company through the signed-in user. `requireAdvertiser` and `canAdvertise` then read the
 * audit state and the frozen flag from these same rows, so each change of state has to go through
 * them.
 */
import type { Children, StoredFields } from 'contract'
import type { Advertiser } from 'contract/pmz/advertisers'
import { ADVERTISER_EMAIL, ADVERTISER_PHONE } from 'records/pmz/advertisers'
import { ledger, yuan } from '../shared/money/ledger'
import { codesOf, namesOf } from '../shared/place/regions'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { ownPapers } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'

const { route, publicRoute } = area('pmz')

/** Balances that advertisers use to pay for views. */
export const adMoney = ledger('pmz ads')

/**
 * The position of a name determines its id, and companies store that id. New names belong at the
 * end of a list: inserting or reordering would give stored ids another meaning.
 */
const categories = {
  入驻: ['母婴用品', '玩具绘本', '儿童服饰', '儿童食品', '早教课程', '亲子出行', '家政育儿', '文化传播'],
  发布: ['新品推荐', '优惠活动', '课程体验', '亲子活动', '品牌故事'],
}
type Kind = keyof typeof categories
/**
 * `index` counts from 1 and is padded to two digits: the third company category is "103", the
 * first ad category "201". The first digit keeps the two lists apart.
 */
export const categoryId = (kind: Kind, index: number) => `${kind === '入驻' ? 1 : 2}${String(index).padStart(2, '0')}`
const entries = (kind: Kind) => categories[kind].map((name, index) => ({ id: categoryId(kind, index + 1), name }))
/**
 * Compares as text, so 103 and "103" both match. A missing or unknown id, or one from the other
 * list, ends in a refusal.
 */
export function categoryIn(kind: Kind, id: unknown): string {
  const known = entries(kind).find((entry) => entry.id === String(id))
  if (!known) throw new Refusal(kind === '入驻' ? '请选择分类' : '请选择广告分类')
  return known.id
}
publicRoute('POST pmzAdvertisingCategory/selectList', ({ data }) => entries(data.type === '发布' ? '发布' : '入驻'))

/**
 * These numbers are stored in `auditType` and sent to clients, so their order must not change.
 */
const [WAITING, APPROVED, REFUSED] = [0, 1, 2] as const
const LICENCES = 3

interface Company extends Row, Pick<Advertiser, 'enterpriseName' | 'name' | 'zizhi' | 'phone' | 'email' | 'auditType'> {
  personId: string
  categoryId: string
  /** Six-digit code of the company's district. */
  code: string
  /** Why the application was refused. */
  remark: string
  /** Whether the company can't publish ads because of a complaint. */
  isFrozen: boolean
  frozenAt?: number
}
export const advertisers = table<Company>('children_advertisers', 'personId')

/**
 * The review carries no data of its own. The row is read again when the review ends, so the notice
 * names the company as last saved, and nothing happens if the row is gone.
 */
const applications = reviews<object>('children advertiser', ({ personId }) => {
  const company = advertisers.first({ personId })
  if (!company) return
  advertisers.change(company.id, { auditType: APPROVED, remark: '' })
  notify(personId, 'pmz', '广告商入驻', `“${company.enterpriseName}”已通过审核，现在可以发布广告了。`)
})

/**
 * Checks a form and returns the fields to store. It writes nothing, so a refusal leaves an earlier
 * application as it was. The first failed check decides which message the user sees.
 */
function written(data: Data, me: Person) {
  const texts = validTexts(data, { enterpriseName: 40, name: 40, email: 60, phone: 11 })
  const licences = ownPapers(data.zizhi, me)
  // The form sends the region as a comma-separated path such as "province,city,district", and the
  // last part is kept. Splitting an empty text still gives one empty part, so `at(-1)` is always
  // defined.
  const code = String(data.area ?? '')
    .split(',')
    .at(-1)!
  if (licences.length < LICENCES) throw new Refusal('请将营业执照上传完整，至少三张')
  if (!texts.enterpriseName) throw new Refusal('请填写企业名称')
  if (!texts.name) throw new Refusal('请填写品牌名称')
  if (!namesOf(code).district) throw new Refusal('请选择经营地')
  if (!ADVERTISER_PHONE.test(texts.phone)) throw new Refusal('联系电话格式错误!')
  if (!ADVERTISER_EMAIL.test(texts.email)) throw new Refusal('请输入正确的邮箱')
  return {
    ...texts,
    categoryId: categoryIn('入驻', data.advType),
    zizhi: licences.slice(0, LICENCES).join(),
    code,
  } satisfies StoredFields<
    Children['POST /pmzAdvertiserEnter/save' | 'POST /pmzAdvertiserEnter/update'],
    'site area advType mid auditType'
  >
}
/**
 * While a review is waiting, a changed form needs no second one, because the callback reads the
 * current row.
 */
function apply({ id: personId }: Person) {
  if (!applications.waits(personId)) applications.submit(personId, {})
}

/**
 * Builds the client's view. Only the district's code is stored, so the names in `site` and the
 * three codes in `area` are derived from it again for each answer.
 */
const shown = (company: Company): Advertiser => {
  const { id, enterpriseName, name, zizhi, phone, email, auditType, remark, personId } = company
  const [province, city, district] = codesOf(company.code)
  return {
    id,
    enterpriseName,
    name,
    zizhi,
    phone,
    email,
    auditType,
    remark,
    advType: company.categoryId,
    site: Object.values(namesOf(company.code)).join('-'),
    area: [province, city, district].join(),
    province,
    city,
    district,
    balance: yuan(adMoney.balance(personId)),
    userName: name,
  }
}
route('POST pmzAdvertiserEnter/selectList', ({ me }) => advertisers.find({ personId: me.id }).map(shown))
route('POST pmzAdvertiserEnter/save', ({ me, data }) => {
  const company = { ...written(data, me), auditType: WAITING, remark: '' }
  const known = advertisers.first({ personId: me.id })
  // Refused and waiting applications can be sent again and overwrite the same row, which keeps one
  // company per user here.
  if (known?.auditType === APPROVED) throw new Refusal('您已通过审核')
  // `isFrozen` is set only when the row is created, so applying again doesn't lift a freeze.
  if (known) advertisers.change(known.id, company)
  else advertisers.add({ ...company, personId: me.id, isFrozen: false })
  apply(me)
})
route('POST pmzAdvertiserEnter/update', ({ me, data }) => {
  const { id, auditType } = requireOwn(advertisers, data.id, me)
  if (auditType === APPROVED) throw new Refusal('您已通过审核')
  // Clears the old remark and returns a refused company to waiting before `apply` asks for a
  // review.
  advertisers.change(id, { ...written(data, me), auditType: WAITING, remark: '' })
  apply(me)
})
route('POST pmzAdvertiserEnter/is/dongjie', ({ me }) => (advertisers.first({ personId: me.id })?.isFrozen ? 1 : 0))

/** Returns the user's company. Throws a refusal if it can't publish ads at the moment. */
export function requireAdvertiser({ id: personId }: Person): Company {
  const company = advertisers.first({ personId })
  if (!company) throw new Refusal('请先申请成为广告商')
  if (company.auditType === WAITING) throw new Refusal('入驻申请正在审核中，请耐心等待')
  if (company.auditType === REFUSED) throw new Refusal('入驻申请未通过，请重新申请')
  if (company.isFrozen) throw new Refusal('您被投诉了，请先申诉')
  return company
}
/**
 * The same state that `requireAdvertiser` demands of one company: approved and not frozen.
 */
export const canAdvertise = () => advertisers.matching({ auditType: APPROVED, isFrozen: false })
