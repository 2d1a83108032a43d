/*
 * Sells yearly memberships in three grades and tells other code which rights a person has at the
 * moment. Paid orders end in `addMembership`, which adds a year to the stored time of that grade.
 * Nothing runs when a membership expires: `remainingTimes` works out what is left from the time of
 * the last change whenever somebody asks. `membershipOf` picks the highest grade with time left,
 * and both the rights and the expiry date follow from it.
 */
import type { Grade, GradeId, GradePrice, MemberRights } from 'contract/lnq/membership'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { yuan } from '../shared/money/ledger'
import { area, Refusal } from '../shared/request/area'
import { profiles } from '../shared/store/profiles'
import { timeText } from '../shared/time/times'
import { requireAdult } from './profiles'

const { route, publicRoute } = area('lnq')

const YEAR = 365 * 86_400_000
interface Level {
  gradeId: GradeId
  name: string
  code: GradePrice['costCode']
  /** In cents. */
  price: number
  /** In cents, before the discount. */
  listPrice: number
  /**
   * Text for display only. The limits that count are in `rights`, so a number such as the 10
   * people of grade 1 has to be changed in both.
   */
  benefits: string[]
  rights: Required<MemberRights>
}
/**
 * Must stay in ascending order without gaps: `gradeId` minus 1 is the index here and in `left`.
 */
const levels: Level[] = [
  {
    gradeId: 1,
    name: '黄金会员',
    code: 'GOLD_VIP_FEE',
    price: 19900,
    listPrice: 29900,
    benefits: ['按地区和条件精准匹配，每次最多10人', '查看八字解析不限次数', '“我的”里显示会员标识'],
    rights: { userNum: 10, teacher: 0, goldTeacher: 0 },
  },
  {
    gradeId: 2,
    name: '铂金会员',
    code: 'PLATINUM_VIP_FEE',
    price: 39900,
    listPrice: 59900,
    benefits: ['黄金会员的全部权益', '精准匹配每次最多20人', '可以给情感老师发消息，由系统自动回复'],
    rights: { userNum: 20, teacher: 1, goldTeacher: 0 },
  },
  {
    gradeId: 3,
    name: '钻石会员',
    code: 'DIAMOND_VIP_FEE',
    price: 89900,
    listPrice: 129900,
    benefits: ['铂金会员的全部权益', '精准匹配每次最多50人', '可以给金牌情感老师发消息，由系统自动回复'],
    rights: { userNum: 50, teacher: 1, goldTeacher: 1 },
  },
]
const NO_RIGHTS: MemberRights = { userNum: 0, teacher: 0, goldTeacher: 0 }

/**
 * Paid time that was left of each membership level at the time `at`, in ms. Lower levels pause while a higher one is
 * active.
 */
const members = profiles('dating_members', { at: 0, left: [0, 0, 0] })
/**
 * Charges the elapsed time to the highest level first and passes the rest down. With 365 days each
 * of grades 1 and 3 and 366 days elapsed, grade 3 uses 365 and grade 1 uses the remaining one,
 * which gives [364, 0, 0] days. `toReversed` and `map` create new arrays, so callers may change
 * the result without touching the stored one.
 */
function remainingTimes(personId: string): number[] {
  const { at, left } = members.of(personId)
  let elapsed = Date.now() - at
  return left
    .toReversed()
    .map((ms) => {
      const used = Math.min(ms, elapsed)
      elapsed -= used
      return ms - used
    })
    .toReversed()
}
export function addMembership(personId: string, gradeId: GradeId, ms = YEAR) {
  // The elapsed time must be deducted before `at` is set to now; otherwise the time used so far
  // would be given back.
  const left = remainingTimes(personId)
  left[Number(gradeId) - 1] += ms
  members.change(personId, { at: Date.now(), left })
}

function membershipOf(personId: string): { level: Level; until: number } | undefined {
  const left = remainingTimes(personId)
  const index = left.findLastIndex((ms) => ms > 0)
  // Covers the active level only. Lower levels with time left continue after `until`.
  return index < 0 ? undefined : { level: levels[index], until: Date.now() + left[index] }
}
export const rightsOf = (personId: string): MemberRights => membershipOf(personId)?.level.rights ?? NO_RIGHTS

publicRoute('GET grade/list', () =>
  levels.map(({ gradeId, name, listPrice, benefits }): Grade => ({
    id: String(gradeId),
    gradeId,
    gradeName: name,
    gradeInfo: benefits.join('|'),
    // The price before the discount.
    price: yuan(listPrice),
  })),
)
/**
 * Grade 2 has the price id "102". `findLevel` compares ids as strings, so the number 102 is found
 * as well.
 */
const priceIdOf = (gradeId: GradeId) => `10${gradeId}`
publicRoute('GET vip/vipPrice', () =>
  levels.map(({ gradeId, code, price, listPrice }): GradePrice => ({
    costId: priceIdOf(gradeId),
    costCode: code,
    price: yuan(price),
    yuanjia: yuan(listPrice),
  })),
)
route('GET vip/myVipInfo', ({ me }) => {
  const membership = membershipOf(me.id)
  if (!membership) return null
  const { level, until } = membership
  return { vipId: me.id, gradeId: level.gradeId, expireDate: timeText(until) }
})
route('POST vip/userPermission', ({ me }) => rightsOf(me.id))

function findLevel(id: unknown): Level {
  const level = levels.find(({ gradeId }) => priceIdOf(gradeId) === String(id))
  if (!level) throw new Refusal('该会员已下架')
  return level
}
sell('lnq', 'membership', {
  subject: ({ costId }) => `${findLevel(costId).name}（一年）`,
  price({ costId }, { id }) {
    // Minors can't write to anybody.
    requireAdult(id)
    // Looked up on the server from `costId`, so the price that the app sends never sets the
    // amount.
    return findLevel(costId).price
  },
  methods: [PLATFORM],
  paid: ({ personId, params }) => addMembership(personId, findLevel(params.costId).gradeId),
})
route('POST vip/buyVip', ({ me, data: { costId, price } }) => {
  // `price` is what the user saw. If it differs from the price of the order, the request is
  // refused and no order id is returned.
  const { id } = requireShownPrice(placeOrder('lnq', 'membership', { costId }, me), price)
  return { order: { orderId: id } }
})
