import type { Grade, GradeId, GradePrice, MemberRights } from 'contract/lnq/membership'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { yuan } from '../shared/money/ledger'
import { area, Refusal } from '../shared/request/area'
import { profiles } from '../shared/store/profiles'
import { timeText } from '../shared/time/times'

const { route, publicRoute } = area('lnq')

const YEAR = 365 * 86_400_000
interface Kind {
  gradeId: GradeId
  name: string
  code: GradePrice['costCode']
  /** Price and list price, in cents. */
  price: number
  before: number
  brings: string[]
  rights: Required<MemberRights>
}
const kinds: Kind[] = [
  {
    gradeId: 1,
    name: '黄金会员',
    code: 'GOLD_VIP_FEE',
    price: 19900,
    before: 29900,
    brings: ['按地区和条件精准匹配，每次最多10人', '头像旁显示会员标识', '对方同意后查看手机号', '资料优先推荐'],
    rights: { userNum: 10, teacher: 0, goldTeacher: 0 },
  },
  {
    gradeId: 2,
    name: '铂金会员',
    code: 'PLATINUM_VIP_FEE',
    price: 39900,
    before: 59900,
    brings: ['黄金会员的全部权益', '精准匹配每次最多20人', '情感老师在线解答'],
    rights: { userNum: 20, teacher: 1, goldTeacher: 0 },
  },
  {
    gradeId: 3,
    name: '钻石会员',
    code: 'DIAMOND_VIP_FEE',
    price: 89900,
    before: 129900,
    brings: ['铂金会员的全部权益', '精准匹配每次最多50人', '金牌情感老师一对一陪伴'],
    rights: { userNum: 50, teacher: 1, goldTeacher: 1 },
  },
]
const NONE: MemberRights = { userNum: 0, teacher: 0, goldTeacher: 0 }

/** Remaining time of each level, in ms, at the time `at`. Lower levels pause while a higher one is active. */
const members = profiles('dating_members', { at: 0, left: [0, 0, 0] })
function leftOf(personId: string): number[] {
  const { at, left } = members.of(personId)
  let gone = Date.now() - at
  return left
    .toReversed()
    .map((ms) => {
      const used = Math.min(ms, gone)
      gone -= used
      return ms - used
    })
    .toReversed()
}
export function addMembership(personId: string, gradeId: GradeId, ms = YEAR) {
  const left = leftOf(personId)
  left[Number(gradeId) - 1] += ms
  members.change(personId, { at: Date.now(), left })
}

/** Returns the user's current level and when it ends. */
function membershipOf(personId: string): { kind: Kind; until: number } | undefined {
  const left = leftOf(personId)
  const index = left.findLastIndex((ms) => ms > 0)
  return index < 0 ? undefined : { kind: kinds[index], until: Date.now() + left[index] }
}
export const rightsOf = (personId: string): MemberRights => membershipOf(personId)?.kind.rights ?? NONE

publicRoute('GET grade/list', () =>
  kinds.map(({ gradeId, name, before, brings }): Grade => ({
    id: String(gradeId),
    gradeId,
    gradeName: name,
    gradeInfo: brings.join('|'),
    // List price. `vip/vipPrice` returns the current one.
    price: yuan(before),
  })),
)
/** Returns the id of a price, which differs from that of the level. */
const costOf = (gradeId: GradeId) => `10${gradeId}`
publicRoute('GET vip/vipPrice', () =>
  kinds.map(({ gradeId, code, price, before }): GradePrice => ({
    costId: costOf(gradeId),
    costCode: code,
    price: yuan(price),
    yuanjia: yuan(before),
  })),
)
route('GET vip/myVipInfo', ({ me }) => {
  const membership = membershipOf(me.id)
  if (!membership) return null
  const { kind, until } = membership
  return { vipId: me.id, gradeId: kind.gradeId, expireDate: timeText(until) }
})
route('POST vip/userPermission', ({ me }) => rightsOf(me.id))

function kindBy(id: unknown): Kind {
  const kind = kinds.find(({ gradeId }) => costOf(gradeId) === String(id))
  if (!kind) throw new Refusal('该会员已下架')
  return kind
}
sell('lnq', 'membership', {
  subject: ({ costId }) => `${kindBy(costId).name}（一年）`,
  price: ({ costId }) => kindBy(costId).price,
  methods: [PLATFORM],
  paid: ({ personId, params }) => addMembership(personId, kindBy(params.costId).gradeId),
})
route('POST vip/buyVip', ({ me, data: { costId, price } }) => {
  const { id } = requireShownPrice(placeOrder('lnq', 'membership', { costId }, me), price)
  return { order: { orderId: id } }
})
