/*
 * Lets housekeeping and repair companies see, accept, return and carry out customers' orders. Both
 * kinds get the same routes under different roots, and the kind limits lists, details and
 * acceptance to matching orders. The order module makes the changes of state, while these handlers
 * choose the change and the reply.
 */
import { statesWith } from 'records/vq/demand'
import { area, Reply } from '../../shared/request/area'
import { oneOf } from '../../shared/store'
import { HOUSEKEEPING, REPAIR } from '../companies'
import {
  demandOrders,
  markNewOrdersSeen,
  moveOrder,
  nameOf,
  offeredTo,
  orderForProvider,
  requireProviderOrder,
  returnOrder,
  searchResults,
  takeOrder,
} from './order'
import { notifyCustomer, providerText } from './notices'
import { billCustomer } from './payment'
import { providersOf } from './providers'

const { route } = area('vq')

const BILLED = 6
/** Order states (`woStatus`) on a company's tabs "已接单" (2) and "已完成" (4). */
const tabs: Record<number, number[] | undefined> = { 2: [8, 2, 6], 4: [3, 4] }

for (const [root, kind] of [
  ['house', HOUSEKEEPING],
  ['maintain', REPAIR],
] as const) {
  route(`GET ${root}/getWaiterOrderList`, ({ me, data }) => {
    // Any type other than 2 and 4 leaves `tab` undefined. That list also contains orders on offer,
    // and opening it marks the new orders as seen.
    const tab = tabs[Number(data.type)]?.flatMap(statesWith)
    if (!tab) markNewOrdersSeen(me, kind)
    const match = { providerPerson: me.id, isSpecial: kind, state: tab && oneOf(tab), words: data.search }
    const own = demandOrders.find(match, { newest: true })
    const company = providersOf(me.id).find(({ isSpecial }) => isSpecial === kind)
    // Orders on offer have no provider yet, so the search by `providerPerson` can't find them.
    // They are added in front of the company's own, and only if the user has a company of this
    // kind.
    const offered = company && !tab ? offeredTo([company], data.search) : []
    return searchResults([...offered, ...own], data.search)
  })
  route(`GET ${root}/getWOInfo`, ({ me, data }) => ({
    waiterOrder: orderForProvider(requireProviderOrder(data.id, me, kind)),
  }))
  route(`POST ${root}/acceptOrder`, ({ me, data }) => {
    takeOrder(data.woId, me, kind, (order) =>
      notifyCustomer(order, `${providerText(order)}已接您的${nameOf(order)}订单，将安排师傅上门。`),
    )
    return new Reply('接单成功')
  })
  route(`POST ${root}/returnOrder`, ({ me, data }) => {
    returnOrder(data.woId, me)
    return new Reply('退单成功')
  })
  /** Starts the work, or ends it and sets the amount that the customer has to pay. */
  route(`POST ${root}/updOrder`, ({ me, data }) => {
    // Status 6 ends the work with the amount in `woSendmoney`. Any other value is taken as the
    // start of the work.
    if (Number(data.woStatus) === BILLED) return billCustomer(data.woId, me, data.woSendmoney)
    moveOrder(data.woId, 'serving', me)
  })
}
