import type { Data } from '../../shared/request/area'
import { between } from '../../shared/store'
import { DAY } from '../../shared/time/paid-periods'
import { announcement } from '../announcements'
import { demandOrders, isOffered } from './order'
import { providersIn } from './providers'

/** Returns a key that changes with the order's state and provider, so that each change is announced once. */
function stepOf({ orderId }: Data): string {
  const { state, providerId } = demandOrders.get(String(orderId)) ?? {}
  return `${orderId} ${state} ${providerId}`
}

announcement(1, {
  title: '新订单',
  text: '附近有新的上门服务订单，点击查看',
  aloud: '您有新的上门服务订单',
  toAll: true,
  // Only orders that the customer has cancelled count, not those that nobody has taken.
  countToday: ({ id: personId }) =>
    demandOrders
      .find({ personId, state: 'cancelled', createdAt: between(Date.now() - DAY, Infinity) })
      .filter(({ lapse }) => !lapse).length,
  key: ({ orderId }) => orderId,
  about: ({ orderId }) => orderId,
  receivers({ orderId }, me) {
    const order = demandOrders.get(String(orderId))
    if (order?.personId !== me.id || order.state !== 'open') return []
    const providers = providersIn(order.code).filter((provider) => isOffered(order, provider))
    // A user may be a master and own a company, but gets one message.
    const receivers = new Map(providers.map(({ personId, isSpecial }) => [personId, isSpecial]))
    return [...receivers].map(([personId, isSpecial]) => ({ personId, payload: { type: '1', isSpecial } }))
  },
})
announcement(4, {
  title: '订单进展',
  text: '您的订单已付款，点击查看',
  key: stepOf,
  receivers({ orderId }, me) {
    const order = demandOrders.get(String(orderId))
    if (!order?.providerPerson) return []
    const { id, personId, providerPerson, isSpecial } = order
    if (providerPerson === me.id) return [{ personId, payload: { type: '8', orderId: id, isSpecial } }]
    if (personId !== me.id) return []
    return [
      {
        personId: providerPerson,
        payload: isSpecial ? { type: '1', isSpecial } : { type: '4', orderId: id, isSpecial },
      },
    ]
  },
})
announcement(8, {
  title: '已接单',
  text: '您的上门服务订单已有人接单，点击查看',
  key: stepOf,
  receivers({ orderId }, me) {
    const order = demandOrders.get(String(orderId))
    if (order?.providerPerson !== me.id) return []
    return [{ personId: order.personId, payload: { type: '8', orderId: order.id, isSpecial: order.isSpecial } }]
  },
})
