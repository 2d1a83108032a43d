import type { Area } from 'records/mini-apps'
import { onPaid, requestMoney, returnMoney } from '../../phone'
import { mine, Refusal, Reply, type Data, type Paths } from '../request/area'
import { beforeLeaving } from '../person/leaving'
import { notify } from '../talk/notices'
import { ownProofs } from '../request/papers'
import { people, type Person } from '../request/people'
import { purse, yuan } from './purse'
import { reviews } from '../time/reviews'
import { demandPayPassword } from '../person/secrets'
import { between, table, type Row } from '../store'
import { DAY } from '../time/terms'
import { countdown } from '../time/times'

export interface Order extends Row {
  till: Area
  type: string
  personId: string
  subject: string
  cents: number
  params: Data
  paidAt: number
  /** See `Way`. */
  paidFrom?: string
  /** How many of them it was paid with. */
  points?: number
  returnedAt?: number
}
/** A way to pay. */
export interface Way {
  /** The name of a purse, or one of the two below. */
  from: string
  /** Nothing leaves this purse without the pay password. */
  password?: boolean
  /** What it costs there, when the purse holds points. */
  points?: number
}
/** WeChat Pay and Alipay. */
export const PLATFORM: Way = { from: 'platform' }
/** Outside the app. The staff looks at the pictures that prove it. */
export const TRANSFER: Way = { from: 'transfer' }

interface Ware {
  /** What the payer reads, which may go by the order's `params`. */
  subject: string | ((params: Data) => string)
  /** In cents, or a refusal of what can't be bought. What the page believes the price to be never sets it. */
  price(params: Data, me: Person): number
  /** How it can be paid; nothing else is taken for it. */
  ways: Way[]
  /** How many milliseconds there are to pay it. */
  left?(params: Data): number
  /** Called once, with the payment in the same transaction. */
  paid(order: Order): void
}

const orders = table<Order>('orders', 'personId')
orders.staysForOthers()
const wares = new Map<string, Ware>()

/**
 * Puts something up for sale. What has a number for its `type` is ordered by it at the till of its mini-app; what has a
 * name is sold on paths of its own.
 */
export const sell = (till: Area, type: string, ware: Ware) => void wares.set(`${till} ${type}`, ware)

/** Pages show the new price before they ask again. */
const changed = (cents: number) =>
  new Refusal(`价格已变为${yuan(cents)}元，请确认后再支付`, undefined, { money: yuan(cents) })

/**
 * Notes down what someone is about to pay for, at the price of this moment. What they have ordered just so and not paid yet
 * is the same order: two phones, or two ways to pay, can't both pay for it.
 */
export function placeOrder(till: Area, type: string, params: Data, me: Person): Order {
  const ware = wares.get(`${till} ${type}`)
  if (!ware) throw new Refusal('该商品已下架')
  const cents = ware.price(params, me)
  const subject = typeof ware.subject === 'string' ? ware.subject : ware.subject(params)
  const order = { till, type, personId: me.id, subject, cents, params, paidAt: 0 }
  return orders.first({ ...order, createdAt: between(Date.now() - DAY, Infinity) }) ?? orders.add(order)
}

/** Nothing is charged but the amount (in yuan) that the payer has read on the page. */
export function asShown(order: Order, money: unknown): Order {
  if (Math.round(Number(money) * 100) !== order.cents) throw changed(order.cents)
  return order
}

/** The caller's own order at this till. */
export function ownOrder(till: Area, id: unknown, me: Person): Order {
  const order = mine(orders, id, me)
  if (order.till !== till) throw new Refusal('记录不存在或已删除')
  return order
}
/** The same of one type, as long as it is to be paid. */
export function unpaidOrder(till: Area, type: string, id: unknown, me: Person): Order {
  const order = ownOrder(till, id, me)
  if (order.type !== type) throw new Refusal('记录不存在或已删除')
  if (order.returnedAt) throw new Refusal('该订单已退款，请重新下单')
  demandUnpaid(order)
  return order
}
/** For something that was paid before, maybe on the payer's other phone. The app reads it from the field, not from the text. */
export const alreadyPaid = (text = '订单已支付') => new Refusal(text, undefined, { isPaid: true })
function demandUnpaid({ id, personId, paidAt }: Order) {
  if (paidAt) throw alreadyPaid()
  if (transfers.waits(personId, id)) throw new Refusal('转账凭证正在审核中，请耐心等待')
}

/** What an order names, if it can still be bought at this price: another order may have bought it in the meantime. */
function wareOf({ till, type, params, personId, cents }: Order): Ware {
  const payer = people.get(personId)
  if (!payer) throw new Refusal('账号已注销')
  const ware = wares.get(`${till} ${type}`)!
  const price = ware.price(params, payer)
  if (price !== cents) throw changed(price)
  return ware
}

/** Once for each order; a payment that it refuses has not taken place. */
export function settle(id: string, { from, points }: Way) {
  const order = orders.get(id)!
  demandUnpaid(order)
  wareOf(order).paid(orders.change(id, { paidAt: Date.now(), paidFrom: from, points })!)
}
export const paidByPlatform = (id: string) => settle(id, PLATFORM)
onPaid('order', paidByPlatform)

interface Transfer {
  orderId: string
  pictures: string[]
}
const transfers = reviews<Transfer>('transfer', ({ record: { orderId } }) => {
  const order = orders.get(orderId)!
  const { personId, till, subject, cents } = order
  try {
    wareOf(order)
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal
    returnTransfer(order)
    return tellReturn(order, refusal.message)
  }
  settle(orderId, TRANSFER)
  notify(personId, till, '转账已到账', `您为“${subject}”转账的${yuan(cents)}元已确认到账。`)
})
function returnTransfer({ id }: Order) {
  orders.change(id, { paidAt: Date.now(), paidFrom: TRANSFER.from })
  giveBack(id)
}
const tellReturn = ({ personId, till, subject, cents }: Order, why: string) =>
  void notify(personId, till, '转账已退回', `您为“${subject}”转账的${yuan(cents)}元已原路退回付款账户：${why}。`)
/** Transfers for orders that had been paid otherwise. They buy nothing, and go back once the staff has found them. */
const secondTransfers = reviews<Transfer>('second transfer', ({ record: { orderId } }) =>
  tellReturn(orders.get(orderId)!, '订单已用其他方式支付'),
)
beforeLeaving(({ id }) => {
  const waiting = transfers.of(id).filter(({ state }) => state === 'waiting')
  for (const { record } of waiting) returnTransfer(orders.get(record.orderId)!)
})

/** Whether the staff looks at the proof of a transfer for the same thing, as some of its order's `params` tell. */
export const proofWaits = (till: Area, type: string, personId: string, params: Data): boolean =>
  transfers.of(personId).some(({ state, record }) => {
    const order = orders.get(record.orderId)!
    const isSame = Object.entries(params).every(([name, value]) => String(order.params[name]) === value)
    return state === 'waiting' && order.till === till && order.type === type && isSame
  })

function proofsIn(addresses: unknown, me: Person): string[] {
  const pictures = ownProofs(addresses, me)
  if (!pictures.length) throw new Refusal('请上传转账凭证')
  return pictures
}
function returnSecond({ id: orderId }: Order, { prove }: Data, me: Person): Reply {
  const pictures = proofsIn(prove, me)
  const isKnown = ({ record }: { record: Transfer }) =>
    record.orderId === orderId && record.pictures.some((picture) => pictures.includes(picture))
  // The proof of the transfer that has paid the order.
  if (transfers.of(me.id).some(isKnown)) throw alreadyPaid()
  secondTransfers.file(me.id, { orderId, pictures }, orderId)
  return new Reply('订单已用其他方式支付，转账将原路退回')
}

/**
 * Takes a payment from where the payer has chosen, if what is sold allows it. Gives the text that the platform's payment
 * takes; any other way has paid with the answer. Some pages send once more what they show, as `paymoney`.
 */
export function pay(order: Order, from: string | undefined, data: Data, me: Person): string | Reply {
  const { id, subject } = order
  const { password, prove, paymoney } = data
  const way = wareOf(order).ways.find((way) => way.from === from)
  if (!way) throw new Refusal('暂不支持该支付方式')
  if (paymoney !== undefined && !way.points) asShown(order, paymoney)
  if (paymoney !== undefined && way.points && Number(paymoney) !== way.points)
    throw new Refusal(`价格已变为${way.points}积分，请返回后重试`)
  if (way === PLATFORM) return requestMoney({ kind: 'order', orderId: id, subject, cents: order.cents })
  if (way === TRANSFER) {
    transfers.file(me.id, { orderId: id, pictures: proofsIn(prove, me) }, id)
    return new Reply('提交成功，请等待审核')
  }
  if (way.password) demandPayPassword(me, password)
  const { balance, take } = purse(way.from)
  if (way.points && balance(me.id) < way.points) throw new Refusal('积分不足')
  take(me.id, way.points ?? order.cents, subject)
  settle(id, way)
  return new Reply('支付成功')
}

/** The same for the caller's own order. What was transferred for one that is paid already goes back. */
export function payOwn(till: Area, id: unknown, from: string | undefined, data: Data, me: Person): string | Reply {
  const order = ownOrder(till, id, me)
  if (order.paidAt && !order.returnedAt && from === TRANSFER.from) return returnSecond(order, data, me)
  return pay(unpaidOrder(till, order.type, id, me), from, data, me)
}

/** Whether the money of a paid order comes from a purse, and goes back there. */
export function isFromPurse(id: string): boolean {
  const { paidFrom = PLATFORM.from } = orders.get(id)!
  return ![PLATFORM.from, TRANSFER.from].includes(paidFrom)
}
/** Where the payer finds the money of an order that was given back; empty when it wasn't. */
export function whereBack(id: string): string {
  if (!orders.get(id)?.returnedAt) return ''
  return isFromPurse(id) ? '已退回余额' : '已原路退回付款账户'
}
/** Gives the money of a paid order back the way it came, once, and says where the payer finds it. */
export function giveBack(id: string): string {
  const { personId, subject, cents, points = cents, paidAt, paidFrom, returnedAt } = orders.get(id)!
  if (!paidAt) throw new Refusal('订单未支付')
  if (!returnedAt) {
    orders.change(id, { returnedAt: Date.now() })
    if (isFromPurse(id)) purse(paidFrom!).add(personId, points, `退款：${subject}`, { kind: 'refund' })
    else returnMoney('order', id)
  }
  return whereBack(id)
}

interface Till {
  /** How its paths begin. */
  root: string
  /** Ends the path that takes payments. */
  pay?: string
  /** From where pages pay with which code, besides `PLATFORM_CODES`. */
  codes?: Record<string, string>
  /** How the answer holds what the platform's payment takes. */
  shape?(text: string): unknown
}
/** WeChat Pay and Alipay have the same codes at every till. */
export const PLATFORM_CODES = { 2: PLATFORM.from, 3: PLATFORM.from }

/** Only what has a number is sold at a till. */
function numbered(type: unknown): string {
  if (!/^\d+$/.test(String(type))) throw new Refusal('该商品已下架')
  return String(type)
}

/** Where one mini-app takes orders and payments. */
export function till({ name, on }: Paths, { root, codes, ...more }: Till) {
  const { pay: path = 'payEnterOrder', shape = (payinfo) => ({ payinfo }) } = more
  const ways: Record<string, string> = { ...PLATFORM_CODES, ...codes }

  on(root + 'createOrder', ({ me, data }) => {
    const { type, money } = data
    const params = data.params ?? {}
    const { id } = asShown(placeOrder(name, numbered(type), params, me), money)
    const left = wares.get(`${name} ${type}`)?.left?.(params)
    return new Reply('操作成功', id, left === undefined ? undefined : countdown(left))
  })
  on(root + path, ({ data, me }) => {
    numbered(mine(orders, data.orderNumber, me).type)
    const taken = payOwn(name, data.orderNumber, ways[data.payType], data, me)
    return typeof taken === 'string' ? shape(taken) : taken
  })
}
