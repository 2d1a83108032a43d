import type { Area } from 'records/mini-apps'
import { onPaid, requestMoney, returnMoney } from '../../phone'
import { mine, Refusal, Reply, type Data, type Paths } from '../request/area'
import { ownPaper } from '../request/papers'
import { people, type Person } from '../request/people'
import { purse } from './purse'
import { reviews } from '../time/reviews'
import { demandPayPassword } from '../person/secrets'
import { table, type Row } from '../store'
import { countdown } from '../time/times'

export interface Order extends Row {
  till: Area
  type: string
  personId: string
  subject: string
  /** Or points, when it was paid with them. */
  cents: number
  params: Data
  paidAt: number
  /** The name of a purse, or one of the two below. */
  paidFrom?: string
  returnedAt?: number
}
const PLATFORM = 'platform'
const TRANSFER = 'transfer'

interface Ware {
  /** What the payer reads, which may go by the order's `params`. */
  subject: string | ((params: Data) => string)
  /** In cents, or a refusal of what can't be bought. What the page believes the price to be is never asked. */
  price(params: Data, me: Person): number
  /** What it costs for those who pay with points. */
  points?: number
  /** How many milliseconds there are to pay it. */
  left?(params: Data): number
  /** Called once, with the payment in the same transaction. */
  paid(order: Order): void
}

const orders = table<Order>('orders', 'personId')
orders.staysForOthers()
const wares = new Map<string, Ware>()

/** Puts up for sale what pages order by this `type`. */
export const sell = (till: Area, type: string, ware: Ware) => void wares.set(`${till} ${type}`, ware)

/** Notes down what someone is about to pay for, at the price of this moment. */
export function placeOrder(till: Area, type: unknown, params: Data, me: Person): Order {
  const ware = wares.get(`${till} ${type}`)
  if (!ware) throw new Refusal('该商品已下架')
  const cents = ware.price(params, me)
  const subject = typeof ware.subject === 'string' ? ware.subject : ware.subject(params)
  return orders.add({ till, type: String(type), personId: me.id, subject, cents, params, paidAt: 0 })
}

/** The caller's own order, as long as it is to be paid. */
export function unpaidOrder(id: unknown, me: Person): Order {
  const order = mine(orders, id, me)
  if (order.paidAt) throw new Refusal('订单已支付')
  if (transfers.waits(me.id, order.id)) throw new Refusal('转账凭证正在审核中，请耐心等待')
  // Another order may have bought the same in the meantime.
  wares.get(`${order.till} ${order.type}`)!.price(order.params, me)
  return order
}

/** Once for each order; a payment that it refuses has not taken place. */
function settle(id: string, paidFrom: string) {
  const { till, type, personId, params, paidAt } = orders.get(id)!
  if (paidAt) throw new Refusal('订单已支付')
  const ware = wares.get(`${till} ${type}`)!
  // Asked again, since another order may have bought the same in the meantime.
  ware.price(params, people.get(personId)!)
  ware.paid(orders.change(id, { paidAt: Date.now(), paidFrom })!)
}
export const paidByPlatform = (id: string) => settle(id, PLATFORM)
onPaid('order', paidByPlatform)
const transfers = reviews<{ orderId: string; pictures: string[] }>('transfer', ({ record }) =>
  settle(record.orderId, TRANSFER),
)

/** Whether the staff looks at the proof of a transfer for the same thing, as some of its order's `params` tell. */
export const proofWaits = (till: Area, type: string, personId: string, params: Data): boolean =>
  transfers.of(personId).some(({ state, record }) => {
    const order = orders.get(record.orderId)!
    const isSame = Object.entries(params).every(([name, value]) => String(order.params[name]) === value)
    return state === 'waiting' && order.till === till && order.type === type && isSame
  })

/** What the platform's payment takes. */
export const platformPayment = ({ id, subject, cents }: Order) =>
  requestMoney({ kind: 'order', orderId: id, subject, cents })

export function payFromPurse({ id, personId, subject, cents }: Order, name: string) {
  purse(name).take(personId, cents, subject)
  settle(id, name)
}

/** Gives the money of a paid order back the way it came, once, and says where the payer finds it. */
export function giveBack(id: string): string {
  const { personId, subject, cents, paidAt, paidFrom = PLATFORM, returnedAt } = orders.get(id)!
  if (!paidAt) throw new Refusal('订单未支付')
  if (!returnedAt) {
    orders.change(id, { returnedAt: Date.now() })
    if (paidFrom === PLATFORM) returnMoney('order', id)
    else if (paidFrom !== TRANSFER) purse(paidFrom).add(personId, cents, `退款：${subject}`, { kind: 'refund' })
  }
  return [PLATFORM, TRANSFER].includes(paidFrom) ? '已原路退回付款账户' : '已退回余额'
}

interface Till {
  /** How its paths begin. */
  root: string
  /** Ends the path that takes payments. */
  pay?: string
  /** The code by which pages pay from a purse, and whether that needs the pay password. */
  balance?: { code: string; purse: string; password: boolean }
  /** The code by which pages pay with points, and the purse that holds them. */
  points?: { code: string; purse: string }
  /** The codes of transfers. The staff looks at their proof. */
  transfers?: string[]
}
/** WeChat Pay and Alipay have the same codes at every till. */
const PLATFORM_CODES = ['2', '3']

/** Where one mini-app takes orders and payments. */
export function till(
  { name, on }: Paths,
  { root, pay = 'payEnterOrder', balance, points, transfers: codes = [] }: Till,
) {
  on(root + 'createOrder', ({ me, data }) => {
    const { type } = data
    const params = data.params ?? {}
    const { id } = placeOrder(name, type, params, me)
    const left = wares.get(`${name} ${type}`)?.left?.(params)
    return new Reply('操作成功', id, left === undefined ? undefined : countdown(left))
  })
  on(root + pay, ({ data, me }) => {
    const order = unpaidOrder(data.orderNumber, me)
    const code = String(data.payType)
    if (PLATFORM_CODES.includes(code)) return { payinfo: platformPayment(order) }
    if (code === balance?.code) {
      if (balance.password) demandPayPassword(me, data.password)
      payFromPurse(order, balance.purse)
      return new Reply('支付成功')
    }
    const inPoints = wares.get(`${name} ${order.type}`)?.points
    if (inPoints && code === points?.code) {
      if (purse(points.purse).balance(me.id) < inPoints) throw new Refusal('积分不足')
      payFromPurse(orders.change(order.id, { cents: inPoints })!, points.purse)
      return new Reply('支付成功')
    }
    if (!codes.includes(code)) throw new Refusal('暂不支持该支付方式')
    const pictures = String(data.prove ?? '')
      .split(',')
      .map((address) => ownPaper(address, me))
    if (!pictures.some(Boolean)) throw new Refusal('请上传转账凭证')
    transfers.file(me.id, { orderId: order.id, pictures: pictures.filter(Boolean) }, order.id)
    return new Reply('提交成功，请等待审核')
  })
}
