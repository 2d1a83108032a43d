/*
 * Lets companies publish, edit and delete positions, and sells two things: the nationwide display
 * of a position and days of access to the job seekers of a category. A position in one city
 * recruits at once without a fee, while a nationwide one is stored as `NOT_OPEN` until its order
 * is paid. For each product, `sell` gets a `price` function that refuses pointless purchases and a
 * `paid` function that applies the purchase. The payment routes place an order or look one up,
 * then hand it to `payByCode`.
 */
import type { Services, StoredFields } from 'contract'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { validText, validTextList } from '../shared/request/validation'
import { alreadyPaid, placeOrder, PLATFORM, requireShownPrice, sell, unpaidOrder } from '../shared/money/orders'
import type { Person } from '../shared/request/people'
import { yuan } from '../shared/money/ledger'
import { cityCode, namesOf } from '../shared/place/regions'
import { DAY } from '../shared/time/paid-periods'
import { APPROVED, companies, ENTERPRISE } from './companies'
import { isChoice } from './filters'
import { categoryById } from './position-categories'
import { IN_ONE_CITY, NATIONWIDE, NO_END, NOT_OPEN, positions, RECRUITING, type Position } from './positions'
import { hasNewTalents, talentsFor } from './recruiting'
import { recruitingDays } from './resume-privacy'
import { BALANCE, payByCode } from './checkout'

const { route } = area('vq')

const NATIONWIDE_CENTS = 5000

/**
 * A company that isn't approved counts as none, so its owner gets the same refusal as a user
 * without a company.
 */
const requireCompany = (me: Person) => {
  const company = companies.first({ personId: me.id, businessType: ENTERPRISE, verifyStatus: APPROVED })
  if (!company) throw new Refusal('您还没有入驻企业')
  return company
}

function validForm(data: Data) {
  const category = categoryById(data.postId)
  const [salaryLow, salaryUp] = [Number(data.salaryLow), Number(data.salaryUp)]
  const descr = validText(data.descr, 20_000)
  if (!category) throw new Refusal('请选择职位名称')
  // A lower salary of -1 stands without a range, and the upper one is then stored as -1 too,
  // whatever was sent. Otherwise 5000 to 8000 passes and 8000 to 5000 is refused. Text that isn't
  // a number becomes NaN, which fails the comparisons and is refused as well.
  if (salaryLow !== -1 && !(salaryLow > 0 && salaryUp >= salaryLow)) throw new Refusal('请选择薪资范围')
  if (!isChoice('experience', data.expRequire)) throw new Refusal('请选择经验要求')
  if (!isChoice('education', data.minEducation)) throw new Refusal('请选择最低学历')
  // The tags are removed for this check only, so a description made of nothing but tags and spaces
  // counts as empty. What is stored is `descr` with its tags.
  if (!descr.replace(/<[^<>]+>/g, '').trim()) throw new Refusal('请输入职位描述')
  return {
    postId: category.id,
    postName: category.name,
    salaryLow,
    salaryUp: salaryLow === -1 ? -1 : salaryUp,
    expRequire: String(data.expRequire),
    minEducation: String(data.minEducation),
    skill: validTextList(data.skill, 5, 20),
    descr,
  } satisfies StoredFields<
    Services['POST CompanyPosition/addZhiwei'],
    'settlementType address addressName pcity pcitycode startDate endDate type momey'
  >
}
/** Where and when the position is shown. Only the dates can be changed later, once the last day has passed. */
function placement(data: Data): Pick<Position, 'settlementType' | 'shownIn' | 'startsAt' | 'endsAt' | 'status'> {
  // Any type other than `NATIONWIDE`, also a missing one, is handled as a position in one city. It
  // has no dates: it starts at 0 and runs until `NO_END`.
  if (Number(data.settlementType) !== NATIONWIDE) {
    const shownIn = String(data.addressName || cityCode(data.address))
    if (!namesOf(shownIn).city) throw new Refusal('请选择城市')
    return { settlementType: IN_ONE_CITY, shownIn, startsAt: 0, endsAt: NO_END, status: RECRUITING }
  }
  // The fixed offset makes days begin at midnight in China, whatever the server's time zone:
  // 2025-03-01 starts at 16:00 UTC on 28 February. A day that can't be parsed gives NaN.
  const midnight = (day: unknown) => Date.parse(`${day}T00:00:00+08:00`)
  const startsAt = midnight(data.startDate)
  // The last day counts in full, as the end is one millisecond before the next midnight. Without
  // an end date, the position stays open.
  const endsAt = data.endDate ? midnight(data.endDate) + DAY - 1 : NO_END
  // The negated comparison matters: an unreadable end date is NaN, and `endsAt <= Date.now()`
  // would let it pass.
  if (!startsAt || !(endsAt > Date.now())) throw new Refusal('请选择年月')
  if (endsAt < startsAt) throw new Refusal('结束日期不能早于起始日期')
  return { settlementType: NATIONWIDE, shownIn: '', startsAt, endsAt, status: NOT_OPEN }
}

route('POST CompanyPosition/addZhiwei', ({ me, data }) => {
  const company = requireCompany(me)
  const place = placement(data)
  // The form and the placement are both checked before `add` runs, so a refusal stores nothing.
  const { id } = positions.add({ ...validForm(data), ...place, personId: me.id, companyId: company.id })
  const isFree = place.settlementType === IN_ONE_CITY
  return new Reply(isFree ? '发布成功' : '保存成功，支付后开始招聘', id, {
    orderMoney: isFree ? undefined : yuan(NATIONWIDE_CENTS),
  })
})
route('POST CompanyPosition/updateZhiwei', ({ me, data }) => {
  const { id, postId, settlementType, status, endsAt } = requireOwn(positions, data.id, me)
  // The stored `postId` replaces the one that was sent, so an edit can't move the position to
  // another category.
  const form = validForm({ ...data, postId })
  // While the position is still running, only the form is saved, and any place or dates in the
  // request are ignored.
  if (endsAt > Date.now()) {
    positions.change(id, form)
    return new Reply('保存成功', id)
  }
  // After its last day, the position opens again on new dates. A fee that wasn't paid is still due.
  const place = placement({ ...data, settlementType })
  const isUnpaid = status === NOT_OPEN
  // `status` has to come after `place`, which sets `NOT_OPEN` for nationwide positions. Otherwise
  // a position whose fee was paid would close again and ask for a second payment.
  positions.change(id, { ...form, ...place, status: isUnpaid ? NOT_OPEN : RECRUITING })
  return new Reply(isUnpaid ? '保存成功，支付后开始招聘' : '保存成功，职位将按新日期招聘', id)
})
route('POST CompanyPosition/delZhiwei', ({ me, data }) => {
  positions.remove({ id: requireOwn(positions, data.id, me).id })
  return new Reply('职位已删除')
})

/** The fee in yuan that the position still needs, or `undefined`. */
export const feeDueFor = ({ status, endsAt }: Position) =>
  status === NOT_OPEN && endsAt > Date.now() ? yuan(NATIONWIDE_CENTS) : undefined
sell('vq', 'nationwide', {
  subject: '全国职位发布',
  price({ pId }, me) {
    const { settlementType, status, endsAt } = requireOwn(positions, pId, me)
    // Only a nationwide position that is still `NOT_OPEN` owes the fee, so a second order for a
    // paid one stops here.
    if (settlementType !== NATIONWIDE || status !== NOT_OPEN) throw alreadyPaid()
    // Paying now would buy no days. Editing the position sets new dates and keeps it `NOT_OPEN`,
    // after which this check passes.
    if (endsAt < Date.now()) throw new Refusal('招聘时间已结束，请先编辑职位，选择新的日期')
    return NATIONWIDE_CENTS
  },
  methods: [PLATFORM, BALANCE],
  // The dates were stored when the position was saved, so the payment only has to change the
  // status.
  paid: ({ params }) => void positions.change(String(params.pId), { status: RECRUITING }),
})
route('POST CompanyPosition/zhiFOrderPositionr', ({ me, data }) =>
  payByCode(placeOrder('vq', 'nationwide', { pId: data.pId }, me), data.payType, data, me),
)

/**
 * An order carries only the id of its plan, and `paid` looks the plan up again without a fallback.
 * Removing a plan or changing its days therefore also affects orders that were placed before and
 * are paid later.
 */
const plans = [
  { id: '7', name: '7天', days: 7, cents: 2900 },
  { id: '15', name: '15天', days: 15, cents: 4900 },
  { id: '30', name: '30天', days: 30, cents: 8800 },
  { id: '90', name: '90天', days: 90, cents: 19_800 },
]
route('POST storeAdvertisingPlacement/zglist', () =>
  plans.map(({ id, name, cents }) => ({ id, name, money: yuan(cents) })),
)
sell('vq', 'recruiting days', {
  subject: '招工天数',
  price({ plId, pId }, me) {
    requireCompany(me)
    const plan = plans.find(({ id }) => id === String(plId))
    if (!plan || !categoryById(pId)) throw new Refusal('请选择招工天数')
    // Without job seekers who are new to this recruiter, the days would bring nothing, so they
    // aren't sold.
    if (!hasNewTalents(me.id, talentsFor(me.id, String(pId)))) throw new Refusal('该职位暂时没有求职者，无需购买')
    return plan.cents
  },
  methods: [PLATFORM, BALANCE],
  paid({ personId, params: { plId, pId } }) {
    const { days } = plans.find(({ id }) => id === String(plId))!
    const postId = String(pId)
    // There is one record for each recruiter and category, which further purchases extend.
    const existing = recruitingDays.first({ personId, postId })
    // New days are added to those that remain: with 3 days left, the 7-day plan ends 10 days from
    // now. On a first purchase or after expiry, they count from now.
    const until = Math.max(existing?.until ?? 0, Date.now()) + days * DAY
    if (existing) recruitingDays.change(existing.id, { until })
    else recruitingDays.add({ personId, postId, until })
  },
})
route('POST zgorder/createZgOrder', ({ me, data }) => {
  const order = placeOrder('vq', 'recruiting days', { plId: data.plId, pId: data.pId }, me)
  // The amount is compared only if the page sends one other than zero. The price of the order
  // comes from the plan in either case.
  if (Number(data.oAmount)) requireShownPrice(order, data.oAmount)
  return { orderId: order.id }
})
// The second step of the purchase: it pays the order that `createZgOrder` has placed, found by its
// number.
route('POST zgorder/zhiFuZsOrder', ({ me, data }) =>
  payByCode(unpaidOrder('vq', 'recruiting days', data.outTradeNo, me), data.payType, data, me),
)
