import { onPaid, requestMoney } from '../phone'
import { mine, Refusal, type Data, type Paths } from './area'
import { people, type Person } from './people'
import { table, type Row } from './store'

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
  /** In cents, or a refusal of what can't be bought. What the page believes the price to be is never asked. */
  price(params: Data, me: Person): number
  /** Called once, with the payment in the same transaction. */
  paid(order: Order): void
}

const orders = table<Order>('orders', 'personId')
const wares = new Map<string, Ware>()

/** Puts up for sale what pages order by this `type`. */
export const sell = (till: string, type: string, ware: Ware) => void wares.set(`${till} ${type}`, ware)

/** WeChat Pay and Alipay have the same codes at every till. */
const PLATFORM = ['2', '3']

/** Once for each order; a payment that it refuses has not taken place. */
onPaid('order', (id) => {
  const { till, type, personId, params, paidAt } = orders.get(id)!
  if (paidAt) throw new Refusal('订单已支付')
  const ware = wares.get(`${till} ${type}`)!
  // Asked again, since another order may have bought the same in the meantime.
  ware.price(params, people.get(personId)!)
  ware.paid(orders.change(id, { paidAt: Date.now() })!)
})

/** Where one mini-app takes orders and payments; `root` is how its two paths begin. */
export function till({ on }: Paths, { name, root }: { name: string; root: string }) {
  on(root + 'createOrder', ({ me, data: { type, params = {} } }) => {
    const ware = wares.get(`${name} ${type}`)
    if (!ware) throw new Refusal('该商品已下架')
    const cents = ware.price(params, me)
    return orders.add({ till: name, type, personId: me.id, subject: ware.subject, cents, params, paidAt: 0 }).id
  })
  on(root + 'payEnterOrder', ({ data, me }) => {
    const { id, paidAt, subject, cents } = mine(orders, data.orderNumber, me)
    if (paidAt) throw new Refusal('订单已支付')
    if (!PLATFORM.includes(String(data.payType))) throw new Refusal('暂不支持该支付方式')
    return { payinfo: requestMoney({ kind: 'order', orderId: id, subject, cents }) }
  })
}
