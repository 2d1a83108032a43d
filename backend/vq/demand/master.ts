import type { OrderDetail } from 'contract/vq/orders'
import { statesWith } from 'records/vq/demand'
import { area, pageOf, Refusal, Reply, type Data } from '../../shared/request/area'
import { nearestFirst } from '../../shared/place/landmarks'
import { delayedJob } from '../../shared/time/jobs'
import { alreadyPaid, PLATFORM, refundOrder, sell, unpaidOrder } from '../../shared/money/orders'
import { authorOf, type Person } from '../../shared/request/people'
import { yuan } from '../../shared/money/ledger'
import { notify } from '../../shared/talk/notices'
import { oneOf } from '../../shared/store'
import { masters } from '../masters'
import { BALANCE, inPoints } from '../checkout'
import {
  demandOrders,
  moveOrder,
  nameOf,
  offeredTo,
  orderForProvider,
  requireProviderOrder,
  publish,
  returnOrder,
  searchResults,
  takeOrder,
  lateReason,
  markNewOrdersSeen,
  type DemandOrder,
} from './order'
import { notifyCustomer, PROGRESS, providerText } from './notices'
import { billCustomer } from './payment'
import { MASTER, providersOf } from './providers'

const { route, publicRoute } = area('vq')

/** What masters pay to see a customer's phone number, in cents or points. */
export const UNLOCK_CENTS = 800
export const UNLOCK_POINTS = 80
const prices: Record<string, string> = {
  waiter_unlock_order_info_money: yuan(UNLOCK_CENTS),
  waiter_unlock_order_info_score: String(UNLOCK_POINTS),
}
publicRoute('GET parameter/getByKey', ({ data }) => ({ value: prices[String(data.key)] }))

/**
 * Returns the user's profiles as a master for repairs (`isSpecial` 0) or housekeeping (1). If there are none of this
 * kind, returns the user's other ones.
 */
function mastersOf({ id }: Person, { isSpecial }: Data) {
  const masterProviders = providersOf(id).filter((provider) => provider.isSpecial === MASTER)
  const ofKind = masterProviders.filter(({ id }) => masters.get(id)!.isSpecial === Number(isSpecial))
  return ofKind.length ? ofKind : masterProviders
}

route('POST waiterOrderJieDan/jiedandating', ({ me, data }) => {
  const masterProviders = mastersOf(me, data)
  markNewOrdersSeen(me, MASTER)
  const near = nearestFirst(offeredTo(masterProviders), data)
  return pageOf(near, data).map((order) => orderForProvider(order))
})

/** Order states (`woStatus`) on a master's tab "已完成" (4). Each other tab has one state. */
const COMPLETED = [3, 4]
route('GET waiterOrderJieDan/waterOrderlist', ({ me, data }) => {
  const ids = mastersOf(me, data).map(({ id }) => id)
  const status = Number(data.status)
  const state = status ? oneOf((status === 4 ? COMPLETED : [status]).flatMap(statesWith)) : undefined
  const match = { providerPerson: me.id, providerId: oneOf(ids), state, words: data.search }
  return searchResults(demandOrders.find(match, { newest: true }), data.search)
})

export function masterOrder(id: unknown, me: Person): OrderDetail {
  const order = requireProviderOrder(id, me, MASTER)
  return {
    orderinfo: orderForProvider(order),
    member_info: { header: authorOf(order.personId).header },
    waiter_service_evaluate: order.score ? { score: order.score } : null,
  }
}

const TIME_TO_UNLOCK = 15 * 60_000
route('GET waiterOrderJieDan/waiterjiedan', ({ me, data }) => {
  takeOrder(data.orderid, me, MASTER, ({ id }) => {
    const until = Date.now() + TIME_TO_UNLOCK
    demandOrders.change(id, { until })
    endHold({ id, until }, TIME_TO_UNLOCK)
  })
  return new Reply('抢单成功，请在15分钟内到接单列表获取客户电话')
})
const endHold = delayedJob<{ id: string; until: number }>('demand order: number not unlocked', ({ id, until }) => {
  const order = demandOrders.get(id)
  if (order?.state !== 'grabbed' || order.until !== until) return
  // The master can't open the order any more.
  notify(order.providerPerson, 'vq', PROGRESS, `您未在15分钟内获取客户电话，不能再接${nameOf(order)}订单。`)
  publish(id)
})

/** Returns an order for which the caller still has to pay to see the customer's phone number. */
function requireGrabbed(id: unknown, me: Person): DemandOrder {
  const order = demandOrders.get(String(id))
  if (!order) throw new Refusal('记录不存在或已删除')
  if (order.providerPerson !== me.id) throw new Refusal(lateReason(order, me))
  if (order.state === 'cancelled') throw new Refusal('订单已取消')
  if (order.state !== 'grabbed') throw alreadyPaid()
  return order
}
sell('vq', '1', {
  subject: '获取客户电话',
  price: ({ woId }, me) => (requireGrabbed(woId, me), UNLOCK_CENTS),
  methods: [PLATFORM, BALANCE, inPoints(UNLOCK_POINTS)],
  left: ({ woId }) => demandOrders.get(String(woId))!.until - Date.now(),
  paid: ({ params }) =>
    void moveOrder(params.woId, 'serving', undefined, {}, (order) =>
      notifyCustomer(order, `${providerText(order)}已接您的${nameOf(order)}订单，将尽快与您联系。`),
    ),
})
/** Offers the order to other providers if the master decides not to pay. */
route('POST enterOrder/endOrder', ({ me, data }) => {
  const { params } = unpaidOrder('vq', '1', data.orderNumber, me)
  publish(requireGrabbed(params.woId, me).id)
})

route('POST waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', ({ me, data }) =>
  billCustomer(data.orderid, me, data.woRealmoney),
)

const CALLED_OFF = 1
/** Gives an order back. If the customer has called the master off, nobody else should come. */
route('GET waiterOrder/deleteWaiterOrderShiFu', ({ me, data }) => {
  if (Number(data.cancelType) !== CALLED_OFF) returnOrder(data.orderid, me)
  else
    moveOrder(data.orderid, 'cancelled', me, { cancelledBy: 'master' }, (order) => {
      const end = `定金${refundOrder(order.deposit)}。如仍需要，请重新下单。`
      notifyCustomer(order, `${providerText(order)}以“客户原因”取消了您的${nameOf(order)}订单，${end}`)
    })
  return new Reply('退单成功')
})
