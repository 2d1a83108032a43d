import type { WaiterOrder } from 'contract/vq/orders'
import type { Score } from 'contract/vq/reviews'
import { withDoor } from 'records/flat-numbers'
import { orderCodes, orderMoves, visitStart, type OrderParty, type OrderState } from 'records/vq/demand'
import { convertSubjects } from '../../phone'
import { delayedJob, everyDay } from '../../shared/time/jobs'
import { beforeAccountDeletion } from '../../shared/person/account-deletion'
import { moves } from '../../shared/time/moves'
import { pushMessage, removePushMessages } from '../../shared/talk/notices'
import { Refusal } from '../../shared/request/area'
import { isFromBalance, refundOrder, refundTarget } from '../../shared/money/orders'
import { authorOf, people, DELETED_USER, userIdIn, type Person } from '../../shared/request/people'
import { maskedPhone, syncPhone } from '../../shared/person/phone-numbers'
import { yuan } from '../../shared/money/ledger'
import { regionNames } from '../../shared/place/addresses'
import { inRegion } from '../../shared/place/regions'
import { afterCommit, between, not, oneOf, table, transaction, type Row } from '../../shared/store'
import { countedFor } from '../../shared/store/expiring-map'
import { DAY } from '../../shared/time/paid-periods'
import { countdown, timeText } from '../../shared/time/times'
import { categoryNamed, categoryOf } from '../categories'
import { permissions } from '../permissions'
import { contactText, endProgress, notifyCustomer, notifyProvider, providerText } from './notices'
import { MASTER, providersIn, providersOf, isSuitable, type Provider } from './providers'

export interface DemandOrder extends Row {
  personId: string
  state: OrderState
  /** Category id of the ordered service. */
  vcId: string
  name: string
  phone: string
  sex: string
  address: string
  /** The door number and similar details. */
  door: string
  /** Six-digit code of the district. */
  code: string
  latitude: number
  longitude: number
  remark: string
  /** Time slot of the visit, such as "2026-12-24 08:00-10:00". */
  visit: string
  /** Deadline for accepting the order, and then for paying to see the customer's phone number. */
  until: number
  /** The master or company that has taken the order, and its user. Empty if nobody has taken it. */
  providerId: string
  providerPerson: string
  isSpecial: Provider['isSpecial']
  /** Ids of users who have given the order back or haven't paid. They can't take it again. */
  leftBy: string[]
  deposit: string
  /** What the customer pays after the work. */
  cents: number
  /** The customer's rating; 0 without one. */
  score: Score | 0
  ratedAt: number
  /** Why the order has ended before the work was done. */
  lapse?: string
  cancelledBy?: 'customer' | 'master'
}
export const demandOrders = table<DemandOrder>('demand_orders', 'personId', 'providerPerson', 'providerId', 'state')
demandOrders.searchBy(({ vcId, name, phone, address }) => {
  const { nickname, group } = categoryOf(vcId)
  return { names: [group, nickname, name, phone, address] }
})
// The provider needs the new number only until the visit is over.
syncPhone(demandOrders, 'phone', () => ({ state: not(oneOf(['ended', 'rated', 'cancelled'])) }))
const WAITING: OrderState[] = ['open', 'grabbed', 'returned']
demandOrders.keepAfterDeletion(({ providerPerson, state }) => {
  if (!providerPerson || WAITING.includes(state)) return undefined
  return { name: DELETED_USER.nickname, phone: '', sex: '', address: '', door: '', code: '', latitude: 0, longitude: 0 }
})

const HOUR = 3600_000
const REPUBLISH_DELAY_MS = 10_000

const TAKEN = '来晚了一步，订单已被接走'
const reasonsForProvider: Record<OrderState, string> = {
  unpaid: '订单还未支付定金',
  open: '您不能接此订单',
  grabbed: '请先获取客户电话',
  accepted: '请先安排师傅上门',
  serving: '服务已开始',
  settled: '订单已结束',
  cash: '已选择线下支付',
  online: '已选择线上支付',
  billed: '订单已完成，等待支付',
  ended: '订单已结束',
  rated: '订单已评价',
  cancelled: '订单已取消',
  returned: '订单已退回，将重新发布',
}
const WILL_CALL = '订单已有人接，对方会电话联系您'
const reasonsForCustomer: typeof reasonsForProvider = {
  ...reasonsForProvider,
  open: '还没有人接单',
  grabbed: WILL_CALL,
  accepted: WILL_CALL,
  serving: '服务已开始，如需改约或取消，请电话联系对方',
}
/** Returns the message for a user whose action comes too late. */
export function lateReason({ state, personId, providerPerson, leftBy }: DemandOrder, me?: Person): string {
  if (personId === me?.id) return reasonsForCustomer[state]
  if (state === 'open' && me && leftBy.includes(me.id)) return '订单已重新发布，您不能再接'
  const isTaken = providerPerson && providerPerson !== me?.id && !['cancelled', 'returned'].includes(state)
  return isTaken ? TAKEN : reasonsForProvider[state]
}

function partiesOf(order: DemandOrder, me?: Person): OrderParty[] {
  if (!me) return ['platform']
  if (order.personId === me.id) return ['customer']
  if (order.providerPerson) {
    return order.providerPerson === me.id ? [order.isSpecial === MASTER ? 'master' : 'company'] : []
  }
  return providersOf(me.id)
    .filter((provider) => isOffered(order, provider))
    .map(({ isSpecial }) => (isSpecial === MASTER ? 'master' : 'company'))
}
export const moveOrder = moves(demandOrders, {
  moves: orderMoves,
  parties: partiesOf,
  late: lateReason,
  moved(order, before, me) {
    if (before === 'open') endNewOrders(order)
    if (me) endProgress(order, me)
  },
})

const isOffered = (order: DemandOrder, provider: Provider) =>
  order.state === 'open' &&
  order.personId !== provider.personId &&
  !order.leftBy.includes(provider.personId) &&
  isSuitable(order, provider)

/** The subject of push messages about new orders for a master or a company. */
const newOrdersFor = ({ id }: Provider) => `${id} new orders`
/** Removes the push messages about new orders in this city from providers for whom none is open any more. */
function endNewOrders({ code }: DemandOrder) {
  const open = demandOrders.find({ state: 'open', code: inRegion(code.slice(0, 4) + '00') })
  for (const provider of providersIn(code))
    if (!open.some((order) => isOffered(order, provider))) removePushMessages(newOrdersFor(provider))
}
/** Removes the push messages about new orders, as the user has opened the list as a master or for a company. */
export function markNewOrdersSeen(me: Person, kind: Provider['isSpecial']) {
  for (const provider of providersOf(me.id)) if (provider.isSpecial === kind) removePushMessages(newOrdersFor(provider))
}
// Earlier versions had a push message for each new order.
convertSubjects(({ about, personId, payload }) => {
  if (!demandOrders.get(about) || payload.type !== '1') return
  const provider = providersOf(personId).find(({ isSpecial }) => isSpecial === payload.isSpecial)
  return provider && newOrdersFor(provider)
})

const MAX_OFFERED = 300
/** Orders that these providers can take, newest first within each city. */
export function offeredTo(providers: Provider[], words?: unknown): DemandOrder[] {
  const cities = [...new Set(providers.map(({ code }) => code.slice(0, 4) + '00'))]
  return cities
    .flatMap((city) =>
      demandOrders.find({ state: 'open', code: inRegion(city), words }, { newest: true, limit: MAX_OFFERED }),
    )
    .filter((order) => providers.some((provider) => isOffered(order, provider)))
}

/** Assigns an open order to the caller, as a master or as a company. */
export function takeOrder(
  id: unknown,
  me: Person,
  isSpecial: Provider['isSpecial'],
  onTaken: (order: DemandOrder) => void,
) {
  const order = demandOrders.get(String(id))
  const provider = order && providersOf(me.id).find((own) => own.isSpecial === isSpecial && isOffered(order, own))
  if (order?.state === 'open' && !provider) throw new Refusal(lateReason(order, me))
  if (order?.state === 'open' && isSpecial !== MASTER) requireCapacity(me)
  const assignment = { providerPerson: me.id, isSpecial, ...(provider && { providerId: provider.id }) }
  return moveOrder(id, isSpecial === MASTER ? 'grabbed' : 'accepted', me, assignment, (taken) => {
    if (isSpecial !== MASTER) acceptedToday.add(me.id)
    onTaken(taken)
  })
}

/**
 * Maximum number of orders that a user's companies can accept in a day, as this shows them the customer's phone number.
 * Each customer who has ever rated one of their orders adds one.
 */
const MAX_ACCEPTED = 20
const acceptedToday = countedFor(DAY)
/** Maximum number of orders that a user's companies can return in a day. */
const MAX_RETURNED = 5
const returnedToday = countedFor(DAY)

function requireCapacity({ id: providerPerson }: Person) {
  if (returnedToday.of(providerPerson) >= MAX_RETURNED)
    throw new Refusal(`您的企业今天已退回${MAX_RETURNED}个订单，请明天再接单`)
  const rated = demandOrders.find({ providerPerson, state: 'rated' })
  const maxAccepted = MAX_ACCEPTED + people.count({ id: oneOf(rated.map(({ personId }) => personId)) })
  if (acceptedToday.of(providerPerson) >= maxAccepted)
    throw new Refusal(`您的企业24小时内已接${maxAccepted}个订单，请明天再接。每多一位客户评价订单，您每天可多接一个`)
}

export const nameOf = ({ vcId }: DemandOrder) => categoryOf(vcId).nickname

export const NO_PROVIDER = { providerId: '', providerPerson: '', isSpecial: MASTER } as const

/** Offers an order to providers, or cancels it if the visit should have begun at least two hours ago. */
export function publish(id: string, changes: Partial<DemandOrder> = {}) {
  const { visit, providerPerson, leftBy } = demandOrders.get(id)!
  const [now, start] = [Date.now(), visitStart(visit)]
  const until = now < start + 2 * HOUR ? Math.max(start, now + HOUR) : now
  const left = providerPerson ? [...leftBy, providerPerson] : leftBy
  const order = moveOrder(id, 'open', undefined, { ...changes, ...NO_PROVIDER, until, leftBy: left })
  endOffer({ id, until }, until - now)
  if (until > now) afterCommit(() => transaction(() => announce(order)))
}
/** Maximum number of orders that a customer can cancel in a day before masters aren't notified any more. */
const MAX_CANCELLED = 5
function announce(order: DemandOrder) {
  const { personId, code } = order
  const today = between(Date.now() - DAY, Infinity)
  if (demandOrders.count({ personId, cancelledBy: 'customer', createdAt: today }) >= MAX_CANCELLED) return
  const providers = providersIn(code).filter((provider) => isOffered(order, provider))
  // A user may be a master and own a company, but gets one message.
  for (const provider of new Map(providers.map((provider) => [provider.personId, provider])).values()) {
    const { personId, isSpecial } = provider
    pushMessage(
      personId,
      '新订单',
      '附近有新的上门服务订单，点击查看',
      { type: '1', isSpecial },
      {
        about: newOrdersFor(provider),
        aloud: permissions.of(personId).message14 ? '您有新的上门服务订单' : undefined,
      },
    )
  }
}
const endOffer = delayedJob<{ id: string; until: number }>('demand order: nobody came', ({ id, until }) => {
  const order = demandOrders.get(id)
  if (order?.state === 'open' && order.until === until) endEarly(order, 'cancelled', '暂时没有师傅接单')
})

export function endEarly(order: DemandOrder, to: 'cancelled' | 'ended', lapse: string, cancelledBy?: 'customer') {
  moveOrder(order.id, to, undefined, { lapse, cancelledBy })
  const end = `${nameOf(order)}订单已${to === 'ended' ? '结束' : '取消'}`
  notifyCustomer(order, `${lapse}，您的${end}，定金${refundOrder(order.deposit)}。${contactText(order)}`)
  if (order.providerPerson) notifyProvider(order, `${lapse}，${end}，定金已退还客户。`)
}
const WEEK = 7 * DAY
/** Services that can take weeks or months, and how long they stay open once they have begun. */
const LONG_SERVICES = ['月嫂', '育儿嫂', '住家保姆', '老人陪护', '宠物喂养', '墙面粉刷'].map(
  (name) => categoryNamed(name).id,
)
const LONG_TIME = 120 * DAY
/** After choosing cash, the customer needs nothing more from the order than the deposit. */
const timeToFinish = ({ state, vcId }: DemandOrder) =>
  !['accepted', 'cash'].includes(state) && LONG_SERVICES.includes(vcId) ? LONG_TIME : WEEK
/** Whether the customer can still cancel a long service that has begun, as nobody may have come. */
export function canCancelLate({ state, vcId, visit }: DemandOrder): boolean {
  const sinceStart = Date.now() - visitStart(visit)
  return ['serving', 'online'].includes(state) && LONG_SERVICES.includes(vcId) && sinceStart >= 0 && sinceStart < WEEK
}
const CLEANUP_HOUR = 9
/** Ends orders that are still unfinished long after the visit, unless the customer has been billed. */
everyDay(
  'demand orders: unfinished',
  CLEANUP_HOUR,
  () => {
    const isOld = (order: DemandOrder) => visitStart(order.visit) + timeToFinish(order) < Date.now()
    const unfinished = demandOrders.find({ state: oneOf(['accepted', 'serving', 'online']) })
    for (const order of unfinished.filter(isOld)) endEarly(order, 'cancelled', '上门时间已过一周，服务仍未完成')
    const paidInCash = demandOrders.find({ state: 'cash' })
    for (const order of paidInCash.filter(isOld)) endEarly(order, 'ended', '上门时间已过一周，线下付款未确认')
  },
  { catchesUp: true },
)

/** Gives an order back. After a pause, it is offered to other providers. */
export function returnOrder(id: unknown, me: Person) {
  moveOrder(id, 'returned', me, {}, (order) => {
    const text = `${providerText(order)}退回了您的${nameOf(order)}订单，将会重新发布。如不再需要，请取消订单。`
    notifyCustomer(order, text)
    if (order.isSpecial !== MASTER) returnedToday.add(me.id)
    publishAgain(order.id, REPUBLISH_DELAY_MS)
  })
}
const publishAgain = delayedJob<string>('demand order: published again', (id) => {
  if (demandOrders.get(id)?.state === 'returned') publish(id)
})

const IN_PROGRESS: OrderState[] = ['accepted', 'serving', 'cash', 'online', 'billed']
/** Users can't delete their account while an order is in progress or a deposit from their balance is still held. */
beforeAccountDeletion((me) => {
  const { id } = me
  const state = oneOf(IN_PROGRESS)
  if (demandOrders.count({ personId: id, state }) || demandOrders.count({ providerPerson: id, state }))
    throw new Refusal('您有进行中的上门服务订单，完成后才能注销账号')
  for (const order of demandOrders.find({ personId: id, state: oneOf(WAITING) })) {
    if (isFromBalance(order.deposit)) throw new Refusal('您有等待接单的上门服务订单，请先取消，定金会退回余额')
    if (order.state !== 'returned') moveOrder(order.id, 'cancelled', me, { cancelledBy: 'customer' })
    refundOrder(order.deposit)
    if (order.providerPerson) notifyProvider(order, `客户已取消${nameOf(order)}订单。`)
  }
})

export function orderForCustomer(order: DemandOrder, { locked = false } = {}): WaiterOrder {
  if (order.state === 'unpaid') throw new Refusal(reasonsForProvider.unpaid)
  const [province, city, district] = regionNames(order.code)
  const { nickname, group } = categoryOf(order.vcId)
  const amount = order.cents ? yuan(order.cents) : ''
  const left = order.state === 'open' ? countdown(order.until - Date.now()) : undefined
  const refundText = refundTarget(order.deposit)
  return {
    ...orderCodes[order.state],
    ...left,
    companyGetTime: left,
    woId: order.id,
    isWaiterShow: order.isSpecial === MASTER ? 1 : 0,
    woOnename: group,
    woTowname: nickname,
    woMname: order.name,
    woMphone: locked ? maskedPhone(order.phone) : order.phone,
    woMid: userIdIn('vq', order.personId),
    woWid: order.providerId,
    woAddress: locked ? order.address : withDoor(order.address, order.door),
    woProvince: province,
    woCity: city,
    woCounty: district,
    woLatitude: order.latitude,
    woLongitude: order.longitude,
    woContent: order.remark,
    appointmentTime: order.visit,
    woRealmoney: amount,
    woSendmoney: order.isSpecial === MASTER ? '' : amount,
    woOrderCreatetime: timeText(order.createdAt),
    woMessage3: authorOf(order.personId).header,
    refund: [order.lapse, refundText && `定金${refundText}`].filter(Boolean).join('，'),
  }
}

/** States in which the customer's phone number and door are hidden from masters and companies. */
const LOCKED: OrderState[] = ['open', 'grabbed', 'cancelled']
/** If an order ends early (`lapse`), its provider keeps the phone number. */
const isLocked = ({ state, lapse }: DemandOrder) => LOCKED.includes(state) && !lapse
export const orderForProvider = (order: DemandOrder): WaiterOrder => ({
  ...orderForCustomer(order, { locked: isLocked(order) }),
  refund: order.lapse && `${order.lapse}，定金已退还客户`,
})
/** Leaves out orders with a hidden phone number if the search has digits, as providers could guess it this way. */
export const searchResults = (orders: DemandOrder[], search: unknown): WaiterOrder[] =>
  orders.filter((order) => !/\d/.test(String(search ?? '')) || !isLocked(order)).map(orderForProvider)

/** Returns an order that the caller has taken or could take. Throws a refusal for all others. */
export function requireProviderOrder(id: unknown, me: Person, isSpecial: Provider['isSpecial']): DemandOrder {
  const order = demandOrders.get(String(id))
  if (!order) throw new Refusal('记录不存在或已删除')
  const isOwn = order.providerPerson === me.id && order.isSpecial === isSpecial
  const mayTake = () => providersOf(me.id).some((own) => own.isSpecial === isSpecial && isOffered(order, own))
  if (!isOwn && !mayTake()) throw new Refusal(lateReason(order, me))
  return order
}
