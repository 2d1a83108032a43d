import type { Area } from 'records/mini-apps'
import { onPaid, createPayment, refundPayment } from '../../phone'
import { Refusal, Reply, requireOwn, type Data, type AreaApi } from '../request/area'
import { beforeAccountDeletion } from '../person/account-deletion'
import { notify } from '../talk/notices'
import { ownProofs } from '../request/papers'
import { people, type Person } from '../request/people'
import { ledger, yuan } from './ledger'
import { reviews } from '../time/reviews'
import { requirePayPassword } from '../person/secrets'
import { between, table, type Row } from '../store'
import { DAY } from '../time/paid-periods'
import { countdown } from '../time/times'

export interface Order extends Row {
  till: Area
  type: string
  personId: string
  subject: string
  cents: number
  params: Data
  paidAt: number
  /** Payment method: "platform", "transfer", or the name of a balance. */
  paidFrom?: string
  /** The price in coins or points, if it was paid with them. */
  points?: number
  returnedAt?: number
}
export interface PaymentMethod {
  /** "platform", "transfer", or the name of the balance to pay from. */
  from: string
  password?: boolean
  /** The price in coins or points, if the balance isn't in cents. */
  points?: number
}
/** WeChat Pay and Alipay. */
export const PLATFORM: PaymentMethod = { from: 'platform' }
/** A transfer outside the app, which the user proves with pictures. */
export const TRANSFER: PaymentMethod = { from: 'transfer' }

interface Product {
  /** The title, which can depend on the order's `params`. */
  subject: string | ((params: Data) => string)
  /** Returns the price in cents. Throws a refusal if the item can't be bought. */
  price(params: Data, me: Person): number
  methods: PaymentMethod[]
  /** The time left for the payment, in milliseconds. */
  left?(params: Data): number
  /** Delivers the item once it is paid. */
  paid(order: Order): void
  /** Whether the money goes to a balance from which the user pays later. */
  isTopUp?: boolean
}

const orders = table<Order>('orders', 'personId')
orders.keepAfterDeletion()
const products = new Map<string, Product>()

/** Adds an item that users can buy in a mini-app. */
export const sell = (till: Area, type: string, product: Product) => void products.set(`${till} ${type}`, product)

/** Maximum number of a user's unpaid orders in 24 hours, and of characters in the `params` of an order. */
const [MAX_UNPAID, MAX_PARAMS] = [1000, 10_000]

/** Returns the refusal for a changed price, which contains the new one. */
const priceChanged = (cents: number) =>
  new Refusal(`价格已变为${yuan(cents)}元，请确认后再支付`, undefined, { money: yuan(cents) })

/**
 * Creates an order at the current price, or returns an equal unpaid order from the last 24 hours, so that the user
 * doesn't pay twice.
 */
export function placeOrder(till: Area, type: string, params: Data, me: Person): Order {
  const product = products.get(`${till} ${type}`)
  if (!product) throw new Refusal('该商品已下架')
  const cents = product.price(params, me)
  const subject = typeof product.subject === 'string' ? product.subject : product.subject(params)
  const order = { till, type, personId: me.id, subject, cents, params, paidAt: 0 }
  const createdAt = between(Date.now() - DAY, Infinity)
  const known = orders.first({ ...order, createdAt })
  if (known) return known
  const isTooLong = JSON.stringify(params).length > MAX_PARAMS
  if (isTooLong || orders.count({ personId: me.id, paidAt: 0, createdAt }) >= MAX_UNPAID)
    throw new Refusal('未支付的订单太多，请明天再试')
  return orders.add(order)
}

/** Throws a refusal if `money`, the price that the page has shown in yuan, isn't the price of the order. */
export function requireShownPrice<T extends Pick<Order, 'cents'>>(order: T, money: unknown): T {
  if (Math.round(Number(money) * 100) !== order.cents) throw priceChanged(order.cents)
  return order
}

export function ownOrder(till: Area, id: unknown, me: Person): Order {
  const order = requireOwn(orders, id, me)
  if (order.till !== till) throw new Refusal('记录不存在或已删除')
  return order
}
/**
 * Returns the user's order of this type. Throws a refusal if it is paid, refunded or waiting for the confirmation of a
 * transfer.
 */
export function unpaidOrder(till: Area, type: string, id: unknown, me: Person): Order {
  const order = ownOrder(till, id, me)
  if (order.type !== type) throw new Refusal('记录不存在或已删除')
  if (order.returnedAt) throw new Refusal('该订单已退款，请重新下单')
  requireUnpaid(order)
  return order
}
/** Returns the refusal for an order that is already paid. The app recognises it by `isPaid`. */
export const alreadyPaid = (text = '订单已支付') => new Refusal(text, undefined, { isPaid: true })
/** The refusal while the proof of a transfer for an item is being checked. */
export class TransferPending extends Refusal {
  constructor() {
    super('转账凭证正在审核中，请耐心等待')
  }
}
function requireUnpaid({ id, personId, paidAt }: Order) {
  if (paidAt) throw alreadyPaid()
  if (transfers.waits(personId, id)) throw new TransferPending()
}

/** Returns the ordered item. Throws a refusal if it is unavailable or its price has changed. */
function requireProduct({ till, type, params, personId, cents }: Order): Product {
  const payer = people.get(personId)
  if (!payer) throw new Refusal('账号已注销')
  const product = products.get(`${till} ${type}`)!
  const price = product.price(params, payer)
  if (price !== cents) throw priceChanged(price)
  return product
}

/** Returns the payment methods for an order. Throws a refusal if it can't be paid from `from`. */
function methodsFor(order: Order, from?: string): PaymentMethod[] {
  try {
    return requireProduct(order).methods
  } catch (refusal) {
    const isFinal = refusal instanceof Refusal && !(refusal instanceof TransferPending)
    // The user has already transferred the money, which the review returns.
    if (isFinal && from === TRANSFER.from) return products.get(`${order.till} ${order.type}`)!.methods
    throw refusal
  }
}

/**
 * Marks an order as paid and delivers its item. Throws a refusal, which undoes the payment, if the order can't be paid
 * any more.
 */
export function completeOrder(id: string, { from, points }: PaymentMethod) {
  const order = orders.get(id)!
  requireUnpaid(order)
  requireProduct(order).paid(orders.change(id, { paidAt: Date.now(), paidFrom: from, points })!)
}
export const completeByPlatform = (id: string) => completeOrder(id, PLATFORM)
onPaid('order', completeByPlatform)

interface Transfer {
  orderId: string
  pictures: string[]
}
const transfers = reviews<Transfer>('transfer', ({ record: { orderId } }) => {
  const order = orders.get(orderId)!
  const { personId, till, subject, cents } = order
  try {
    requireProduct(order)
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal
    returnTransfer(order)
    return notifyRefund(order, refusal.message)
  }
  completeOrder(orderId, TRANSFER)
  notify(personId, till, '转账已到账', `您为“${subject}”转账的${yuan(cents)}元已确认到账。`)
})
function returnTransfer({ id }: Order) {
  orders.change(id, { paidAt: Date.now(), paidFrom: TRANSFER.from })
  refundOrder(id)
}
const notifyRefund = ({ personId, till, subject, cents }: Order, why: string) =>
  notify(personId, till, '转账已退回', `您为“${subject}”转账的${yuan(cents)}元已原路退回付款账户：${why}。`)
/** Transfers for orders that were already paid. The money is returned after a review. */
const secondTransfers = reviews<Transfer>('second transfer', ({ record: { orderId } }) =>
  notifyRefund(orders.get(orderId)!, '订单已用其他方式支付'),
)
beforeAccountDeletion(({ id }) => {
  const waiting = transfers.of(id).filter(({ state }) => state === 'waiting')
  for (const { record } of waiting) returnTransfer(orders.get(record.orderId)!)
})

/** Whether the user has paid for this item by a transfer that isn't confirmed yet. `params` identify the item. */
export const isTransferPending = (till: Area, type: string, personId: string, params: Data): boolean =>
  transfers.of(personId).some(({ state, record }) => {
    const order = orders.get(record.orderId)!
    const isSame = Object.entries(params).every(([name, value]) => String(order.params[name]) === value)
    return state === 'waiting' && order.till === till && order.type === type && isSame
  })

function requireProofs(addresses: unknown, me: Person): string[] {
  const pictures = ownProofs(addresses, me)
  if (!pictures.length) throw new Refusal('请上传转账凭证')
  return pictures
}
function refundSecondTransfer({ id: orderId }: Order, { prove }: Data, me: Person): Reply {
  const pictures = requireProofs(prove, me)
  const isKnown = ({ record }: { record: Transfer }) =>
    record.orderId === orderId && record.pictures.some((picture) => pictures.includes(picture))
  // The picture that proved the first transfer doesn't prove a second one.
  if (transfers.of(me.id).some(isKnown)) throw alreadyPaid()
  secondTransfers.submit(me.id, { orderId, pictures }, orderId)
  return new Reply('订单已用其他方式支付，转账将原路退回')
}

/**
 * Pays an order from a balance, or starts another payment. Returns the data for WeChat Pay or Alipay, or a reply for
 * other payment methods.
 */
export function payOrder(order: Order, from: string | undefined, data: Data, me: Person): string | Reply {
  const { id, subject } = order
  const { password, prove, paymoney } = data
  const method = methodsFor(order, from).find((method) => method.from === from)
  if (!method) throw new Refusal('暂不支持该支付方式')
  if (paymoney !== undefined && !method.points) requireShownPrice(order, paymoney)
  if (paymoney !== undefined && method.points && Number(paymoney) !== method.points)
    throw new Refusal(`价格已变为${method.points}积分，请返回后重试`)
  if (method === PLATFORM) return createPayment({ kind: 'order', orderId: id, subject, cents: order.cents })
  if (method === TRANSFER) {
    transfers.submit(me.id, { orderId: id, pictures: requireProofs(prove, me) }, id)
    return new Reply('提交成功，请等待审核')
  }
  if (method.password) requirePayPassword(me, password)
  const { balance, take } = ledger(method.from)
  if (method.points && balance(me.id) < method.points) throw new Refusal('积分不足')
  take(me.id, method.points ?? order.cents, subject)
  completeOrder(id, method)
  return new Reply('支付成功')
}

/** Pays the user's order. A transfer for an order that is already paid is returned. */
export function payOwnOrder(till: Area, id: unknown, from: string | undefined, data: Data, me: Person): string | Reply {
  const order = ownOrder(till, id, me)
  if (order.paidAt && !order.returnedAt && from === TRANSFER.from) return refundSecondTransfer(order, data, me)
  return payOrder(unpaidOrder(till, order.type, id, me), from, data, me)
}

/** Returns what a user has paid for in a mini-app until a time, newest first, without top-ups and refunds. */
export const paymentsOf = (till: Area, personId: string, until: number): Order[] =>
  orders
    .find({ till, personId, paidAt: between(1, until) })
    .filter(({ type, returnedAt }) => !returnedAt && !products.get(`${till} ${type}`)?.isTopUp)
    .sort((one, other) => other.paidAt - one.paidAt)

export function isFromBalance(id: string): boolean {
  const { paidFrom = PLATFORM.from } = orders.get(id)!
  return ![PLATFORM.from, TRANSFER.from].includes(paidFrom)
}
/** Returns a text that says where the refund of an order went, or an empty string without a refund. */
export function refundTarget(id: string): string {
  if (!orders.get(id)?.returnedAt) return ''
  return isFromBalance(id) ? '已退回余额' : '已原路退回付款账户'
}
/** Refunds a paid order and returns a text that says where the money went. A second call refunds nothing. */
export function refundOrder(id: string): string {
  const { personId, subject, cents, points = cents, paidAt, paidFrom, returnedAt } = orders.get(id)!
  if (!paidAt) throw new Refusal('订单未支付')
  if (!returnedAt) {
    orders.change(id, { returnedAt: Date.now() })
    if (isFromBalance(id)) ledger(paidFrom!).add(personId, points, `退款：${subject}`, { kind: 'refund' })
    else refundPayment('order', id)
  }
  return refundTarget(id)
}

interface CheckoutOptions {
  /** First part of the paths for orders and payments, such as "enterOrder/". */
  root: string
  /** The last part of the payment path, by default `payEnterOrder`. */
  pay?: string
  /** Names of payment methods by the codes that pages send, in addition to WeChat Pay and Alipay. */
  codes?: Record<string, string>
  /** Converts the data for WeChat Pay or Alipay into the response. */
  shape?(text: string): unknown
}
/** The codes of WeChat Pay (2) and Alipay (3) in most mini-apps. */
export const PLATFORM_CODES = { 2: PLATFORM.from, 3: PLATFORM.from }

/**
 * Returns the type of an item as a string. Throws a refusal if it isn't a number: items with other types are bought
 * through their own requests.
 */
function numericType(type: unknown): string {
  if (!/^\d+$/.test(String(type))) throw new Refusal('该商品已下架')
  return String(type)
}

/** Adds the endpoints with which a mini-app's users create and pay orders. */
export function serveCheckout({ name, route }: AreaApi, { root, codes, ...more }: CheckoutOptions) {
  const { pay: path = 'payEnterOrder', shape = (payinfo) => ({ payinfo }) } = more
  const methods: Record<string, string> = { ...PLATFORM_CODES, ...codes }

  route(root + 'createOrder', ({ me, data }) => {
    const { type, money } = data
    const params = data.params ?? {}
    const { id } = requireShownPrice(placeOrder(name, numericType(type), params, me), money)
    const left = products.get(`${name} ${type}`)?.left?.(params)
    return new Reply('操作成功', id, left === undefined ? undefined : countdown(left))
  })
  route(root + path, ({ data, me }) => {
    numericType(requireOwn(orders, data.orderNumber, me).type)
    const taken = payOwnOrder(name, data.orderNumber, methods[data.payType], data, me)
    return typeof taken === 'string' ? shape(taken) : taken
  })
}
