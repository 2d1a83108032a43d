/*
 * Registers two announcements about home service orders, 4 for progress and 8 for acceptance. Both
 * use `stepOf` as their key, then look the order up and decide from the caller's part in it who is
 * told and what payload is sent. Callers without a part in the order reach nobody.
 */
import type { Data } from '../../shared/request/area'
import { announcement } from '../announcements'
import { demandOrders } from './order'

/** Returns a key that changes with the order's state and provider, so that each change is announced once. */
function stepOf({ orderId }: Data): string {
  const { state, providerId } = demandOrders.get(String(orderId)) ?? {}
  return `${orderId} ${state} ${providerId}`
}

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
    // Companies have a non-zero `isSpecial` and get no order id; masters (0) do.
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
    // An unknown order also ends here, as `undefined` never equals the caller's id.
    if (order?.providerPerson !== me.id) return []
    return [{ personId: order.personId, payload: { type: '8', orderId: order.id, isSpecial: order.isSpecial } }]
  },
})
