/*
 * Sells contact data of singles to matchmakers. The purchase route checks the choice of gender and
 * region and places an order. The handlers registered for that order describe it, price it and,
 * once it is paid, add the singles to the buyer's clients. Pricing and delivery use the same
 * search, which leaves out those already bought.
 */
import { placeOrder, PLATFORM, sell } from '../shared/money/orders'
import { area, Refusal, type Data } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { not, oneOf } from '../shared/store'
import { clients, requireMatchmaker } from './clientele'
import { datingProfiles } from './profiles'
import { livesIn, placeName } from './regions'

const { route } = area('lnq')

const packages = [
  { costId: '1', leads: 1, cents: 990 },
  { costId: '2', leads: 3, cents: 2690 },
  { costId: '3', leads: 5, cents: 3990 },
  { costId: '4', leads: 10, cents: 6990 },
]
route('GET match/buyUserCost', ({ me }) => {
  requireMatchmaker(me)
  // The app gets yuan, while orders count in cents: 990 becomes 9.9.
  return packages.map(({ costId, leads, cents }) => ({ costId, title: `${leads}条`, price: cents / 100 }))
})

function packageOrder({ costId, num }: Data) {
  const leadPackage = packages.find((entry) => entry.costId === String(costId))
  const copies = Number(num)
  if (!leadPackage || !Number.isSafeInteger(copies) || copies < 1) throw new Refusal('请选择购买商品')
  // Two copies of package 2 give 6 leads for 5380 cents.
  return { count: leadPackage.leads * copies, cents: leadPackage.cents * copies }
}
/** Returns singles whose contact data this matchmaker can buy. */
function leadsFor(me: Person, { regCode, gender }: Data, limit: number) {
  // Without this, a matchmaker could pay for the same person twice.
  const existingIds = clients.find({ personId: me.id, way: 'bought' }).map(({ clientId }) => clientId)
  return datingProfiles.find(
    {
      takesMatchmakers: true,
      infoInit: 1,
      status: 1,
      isSingle: 1,
      gender: Number(gender) as 1 | 2,
      code: livesIn(String(regCode)),
      personId: not(oneOf([me.id, ...existingIds])),
    },
    { by: 'lot', limit },
  )
}

sell('lnq', 'leads', {
  subject: (params) => `${placeName(String(params.regCode))}用户信息${packageOrder(params).count}条`,
  price(params, me) {
    requireMatchmaker(me)
    const { count, cents } = packageOrder(params)
    // The search is limited to the count, so fewer results mean that the region can't fill the
    // order.
    const available = leadsFor(me, params, count).length
    if (available === count) return cents
    const problem = `${placeName(String(params.regCode))}${available ? `只有${available}位新的` : '暂无新的'}`
    throw new Refusal(`${problem}${Number(params.gender) === 1 ? '男' : '女'}士，请减少数量或更换地区`)
  },
  methods: [PLATFORM],
  paid({ personId, params }) {
    // Searches again rather than using results from the time of the order, as another order may
    // have been paid since then.
    const leads = leadsFor(people.get(personId)!, params, packageOrder(params).count)
    for (const { id: profileId, personId: clientId } of leads)
      clients.add({ personId, clientId, profileId, way: 'bought' })
  },
})
route('POST match/buyUserInfo', ({ me, data: { regCode, costId, gender, num } }) => {
  if (!['1', '2'].includes(String(gender))) throw new Refusal('请选择性别')
  if (!/^\d{6}$/.test(String(regCode)) || !placeName(String(regCode))) throw new Refusal('请选择地区')
  return { orderId: placeOrder('lnq', 'leads', { regCode, costId, gender, num }, me).id }
})
