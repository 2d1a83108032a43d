/*
 * Handles a customer's side of an order for a visit at home: creating or correcting it, listing
 * it, viewing it, cancelling it and rating it. A new order is unpaid and has no provider, and the
 * customer gets its id together with the deposit to pay. Later changes of state go through
 * `moveOrder`, and the provider, if there is one, is notified of corrections and cancellations.
 * Handlers that take an order id also pass on the user.
 */
import { isDeepStrictEqual } from 'node:util'
import type { Services, StoredFields } from 'contract'
import type { OrderDetail } from 'contract/vq/orders'
import { addFlat, splitFlat } from 'records/flat-numbers'
import { mayMove } from 'records/moves'
import { isBookable, orderMoves, statesWith, type OrderState } from 'records/vq/demand'
import { area, pagination, Refusal, Reply, requireOwn } from '../../shared/request/area'
import { validMobileNumber } from '../../shared/person/codes'
import { refundOrder } from '../../shared/money/orders'
import type { Person } from '../../shared/request/people'
import { yuan } from '../../shared/money/ledger'
import { findDistricts } from '../../shared/place/addresses'
import { nearestDistrict } from '../../shared/place/centres'
import { namesOf } from '../../shared/place/regions'
import { not, oneOf } from '../../shared/store'
import { countedFor } from '../../shared/store/expiring-map'
import { DAY } from '../../shared/time/paid-periods'
import { validText } from '../../shared/request/validation'
import { categoryOf } from '../categories'
import { companies } from '../companies'
import { masters } from '../masters'
import { masterOrder } from './master'
import {
  canCancelLate,
  demandOrders,
  endEarly,
  moveOrder,
  nameOf,
  NO_PROVIDER,
  orderForCustomer,
  type DemandOrder,
} from './order'
import { notifyProvider } from './notices'
import { DEPOSIT } from './payment'
import { MASTER } from './providers'

const { route } = area('vq')

/** In these states, ordering the same again creates a new order. */
const finishedStates: OrderState[] = ['cancelled', 'ended', 'rated']

/** Maximum number of changes to an order in a day that its provider is notified of. */
const MAX_CHANGES = 10
/**
 * Counts changes by order id. The tenth change in a day still notifies the provider, the eleventh
 * is saved silently.
 */
const changesToday = countedFor(DAY)

/** Changes a paid order. Once a provider has accepted it, the place can't change. */
function correctOrder(order: DemandOrder, changes: Partial<DemandOrder>) {
  const { id, providerPerson, code, latitude, longitude } = order
  if (!providerPerson) return void demandOrders.change(id, changes)
  // The old district and coordinates overwrite the new ones. The address needs no such care, as
  // only orders with the same address get here.
  const corrected = demandOrders.change(id, { ...changes, code, latitude, longitude })
  // The comparison comes first, so sending an order again unchanged neither notifies the provider
  // nor uses up one of the day's changes.
  if (!isDeepStrictEqual(corrected, order) && changesToday.add(id) <= MAX_CHANGES)
    notifyProvider(order, `客户修改了${nameOf(order)}订单的门牌、联系人或备注，请查看。`)
}

/**
 * A second order for the same service, time and address updates the first one. If that is paid and has the same door or
 * contact, the customer has to decide in `paidOrder`.
 */
route('POST waiterOrder/createWaiterOrder', ({ me, data }) => {
  const name = validText(data.name, 10)
  // Masters see the address before they accept the order, but not the door.
  const { address, flat } = splitFlat(validText(data.address, 200))
  // Missing or malformed coordinates become `NaN`, which is refused below just like 0.
  const [latitude, longitude] = [Number(data.weidu), Number(data.jingdu)]
  const visit = String(data.appointmentTime)
  if (!name) throw new Refusal('请输入姓名')
  if (!address || !latitude || !longitude) throw new Refusal('请选择上门地址')
  if (!isBookable(visit)) throw new Refusal('该上门时间已过，请重新选择')
  const vcId = categoryOf(data.typeid).id
  // The district comes from the app if its code is known, otherwise from the address, and as a
  // last resort from the coordinates.
  const order = {
    vcId,
    address,
    latitude,
    longitude,
    visit,
    name,
    phone: validMobileNumber(data.phone),
    sex: data.sex === '女士' ? '女士' : '先生',
    door: addFlat(validText(data.pickerText, 100), flat),
    remark: validText(data.remark, 200),
    code: namesOf(String(data.xianc)).city
      ? String(data.xianc)
      : (findDistricts(address)[0] ?? nearestDistrict({ latitude, longitude })),
  } satisfies StoredFields<
    Services['POST waiterOrder/createWaiterOrder'],
    'typeid title pickerText jingdu weidu sheng shengc shi shic xian xianc appointmentTime appointmentTimeshijian imgs paidOrder'
  >
  // Category, time and address have to match exactly. Cancelled, ended and rated orders don't
  // count, so the customer can order the same again after them.
  const similar = demandOrders.find(
    { vcId, visit, address, personId: me.id, state: not(oneOf(finishedStates)) },
    { newest: true },
  )
  // With "keep", the customer wants another order besides the paid one, so paid orders are
  // ignored. An unpaid one is still reused.
  const paidOrders = data.paidOrder === 'keep' ? [] : similar.filter(({ state }) => state !== 'unpaid')
  // The same door counts more than the same name: if the newest paid order has the same name but
  // an older one has the same door, the older one is chosen. Empty doors don't match each other.
  const paid =
    paidOrders.find(({ door }) => door && door === order.door) ?? paidOrders.find(({ name }) => name === order.name)
  if (paid) {
    // Without "change", nothing is saved. The reply only tells the app that a paid order exists,
    // so that it can ask the customer.
    if (data.paidOrder === 'change') correctOrder(paid, order)
    return { orderid: paid.id, fuwufei: yuan(DEPOSIT), isPaid: true }
  }
  const unpaid = similar.find(({ state }) => state === 'unpaid')
  // Reusing the unpaid order keeps repeated attempts from piling up as separate orders.
  if (unpaid) demandOrders.change(unpaid.id, order)
  const { id } =
    unpaid ??
    demandOrders.add({
      ...order,
      ...NO_PROVIDER,
      personId: me.id,
      state: 'unpaid',
      until: 0,
      leftBy: [],
      deposit: '',
      cents: 0,
      score: 0,
      ratedAt: 0,
    })
  return { orderid: id, fuwufei: yuan(DEPOSIT) }
})

route('GET waiterOrder/list', ({ me, data }) => {
  // Without a state, or with 0, the list has all states that belong to the numbers 1 to 8.
  const state = Number(data.ostate) ? statesWith(Number(data.ostate)) : visibleStates
  const orders = demandOrders.find(
    { personId: me.id, state: oneOf(state), words: data.search },
    { newest: true, ...pagination(data) },
  )
  return { records: orders.map((order) => orderForCustomer(order)) }
})
const visibleStates = [1, 2, 3, 4, 5, 6, 7, 8].flatMap(statesWith)

/**
 * The reply has a different shape for each kind of provider: `orderinfo` and `waiter_info` for a
 * master, `waiterOrder` and `company` otherwise. An order without a provider takes the second
 * shape, with `company` undefined.
 */
function customerOrder(id: unknown, me: Person): OrderDetail {
  const order = requireOwn(demandOrders, id, me)
  // An order can be cancelled either by a regular move or, in some cases, late. The cancel route
  // below accepts both ways, so the two have to stay in step.
  const canCancel = mayMove(orderMoves, order.state, 'cancelled', 'customer') || canCancelLate(order)
  const waiterOrder = { ...orderForCustomer(order), canCancel }
  if (order.isSpecial !== MASTER) {
    const company = companies.get(order.providerId)
    const { logo = '', fullName = '', contactsPhone = '' } = company ?? {}
    return { waiterOrder, company: company && { logo, fullName, contactsPhone } }
  }
  const master = masters.get(order.providerId)
  return {
    orderinfo: waiterOrder,
    waiter_info: master && { wheader: master.header, wrealname: master.name, wphone: master.phone },
  }
}

// Type 1 is the view of the master who does the work, any other type that of the customer.
route('GET waiterOrder/detailWaiterOrder', ({ me, data }) =>
  Number(data.type) === 1 ? masterOrder(data.orderId, me) : customerOrder(data.orderId, me),
)

route('POST waiterOrder/deleteWaiterOrder', ({ me, data }) => {
  const own = requireOwn(demandOrders, data.orderId, me)
  // A late cancellation isn't a regular move, so it has to happen first. `moveOrder` then finds
  // the order cancelled already and only supplies the deposit for the refund.
  if (canCancelLate(own)) endEarly(own, 'cancelled', '客户要求取消', 'customer')
  // Does nothing if the order is already cancelled.
  const { deposit } = moveOrder(own.id, 'cancelled', me, { cancelledBy: 'customer' }, (order) => {
    if (order.providerPerson) notifyProvider(order, `客户已取消${nameOf(order)}订单。`)
  })
  // The refund comes after the change of state, so an order that can't be cancelled isn't
  // refunded. `refundOrder` also returns the end of the sentence.
  return new Reply(`订单已取消，定金${refundOrder(deposit)}`)
})

route('POST waiterServiceEvaluate/save', ({ me, data }) => {
  // Accepts whole numbers from 1 to 4, also as text: "3" becomes 3, while 0, 5 and 2.5 are
  // refused.
  const score = ([1, 2, 3, 4] as const).find((score) => score === Number(data.score))
  if (!score) throw new Refusal('请选择评价')
  moveOrder(data.orderId, 'rated', me, { score }, ({ id }) => demandOrders.change(id, { ratedAt: Date.now() }))
  return new Reply('评价成功')
})
