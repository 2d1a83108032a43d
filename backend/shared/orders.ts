import { onPaid, requestMoney } from '../phone'
import { mine, Refusal, Reply, type Call, type Data, type Paths } from './area'
import type { Person } from './people'
import type { Purse } from './purse'
import { demandPayPassword } from './secrets'
import { table, together, type Row } from './store'

export interface Order extends Row {
  till: string
  type: string
  personId: string
  subject: string
  cents: number
  params: Data
  paidAt: number
}
interface Ware {
  subject: string
  /** In cents. What the page believes the price to be is never asked. */
  price(params: Data, me: Person): number
  /** Called once, with the payment in the same transaction. */
  paid(order: Order): void
}
/** Pays an order at once, or refuses. */
type Payment = (order: Order, call: Call) => void

const orders = table<Order>('orders', 'personId')
const wares = new Map<string, Ware>()

/** Puts up for sale what pages order by this `type`. */
export const sell = (till: string, type: string, ware: Ware) => void wares.set(`${till} ${type}`, ware)

/** From a balance, with the pay password. */
export const fromPurse =
  (purse: Purse): Payment =>
  ({ cents, subject }, { me, data }) => {
    demandPayPassword(me, data.password)
    purse.take(me.id, cents, subject)
  }

/** WeChat Pay and Alipay have the same codes at every till. */
const PLATFORM = ['2', '3']

/** Once for each order; a payment that it refuses has not taken place. */
function settle(id: string, payment?: () => void) {
  together(() => {
    const order = orders.get(id)!
    if (order.paidAt) throw new Refusal('订单已支付')
    payment?.()
    wares.get(`${order.till} ${order.type}`)!.paid(orders.change(id, { paidAt: Date.now() })!)
  })
}
onPaid('order', (id) => settle(id))

interface Till {
  name: string
  /** Where its two paths begin. */
  root: string
  pay?: string
  /** The ways of paying that don't lead through the platform, by their codes. */
  payments?: Record<string, Payment>
}
/** Where one mini-app takes orders and payments. */
export function till({ on }: Paths, { name, root, pay = 'payEnterOrder', payments = {} }: Till) {
  on(root + 'createOrder', ({ me, data: { type, params = {} } }) => {
    const ware = wares.get(`${name} ${type}`)
    if (!ware) throw new Refusal('该商品已下架')
    const cents = ware.price(params, me)
    return orders.add({ till: name, type, personId: me.id, subject: ware.subject, cents, params, paidAt: 0 }).id
  })
  on(root + pay, (call) => {
    const { data, me } = call
    const order = mine(orders, data.orderNumber, me)
    if (order.paidAt) throw new Refusal('订单已支付')
    const way = String(data.payType)
    if (PLATFORM.includes(way)) {
      const { id, subject, cents } = order
      return { payinfo: requestMoney({ kind: 'order', orderId: id, subject, cents }) }
    }
    if (!Object.hasOwn(payments, way)) throw new Refusal('暂不支持该支付方式')
    settle(order.id, () => payments[way](order, call))
    return new Reply('支付成功', {})
  })
}
