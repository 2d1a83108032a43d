import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { readData } from '../shared/request/body'
import { table, type Row } from '../shared/store'

/** Prices of the products in the simulated App Store, in yuan. */
const prices = [1, 10, 50, 100, 200, 500, 1000, 1999, 2999]
const products = new Map(prices.map((price, index) => [`iosyue${index + 1}`, price * 100]))

interface Purchase extends Row {
  cents: number
  /** Id of the order for which the user made the purchase. */
  order?: string
  /** Id of the order that was paid with the receipt. Empty until then. */
  orderId: string
}
const purchases = table<Purchase>('app_store_purchases', 'order')
const receiptOf = ({ id }: Purchase) => ({ transactionIdentifier: id.slice(0, 12), transactionReceipt: id })

/**
 * Returns the amount of a receipt in cents, or `undefined` if the receipt is unknown or belongs to another order.
 * `isNew` is true the first time.
 */
export function redeemReceipt(receipt: string, orderId: string): { cents: number; isNew: boolean } | undefined {
  const purchase = purchases.get(receipt)
  const isFor = purchase?.orderId || purchase?.order
  if (!purchase || (isFor && isFor !== orderId)) return undefined
  purchases.change(receipt, { orderId })
  return { cents: purchase.cents, isNew: !purchase.orderId }
}

export function appStore(app: Hono) {
  app.get('/phone/app-store', (context) => {
    const cents = products.get(context.req.query('product') ?? '')
    return cents ? context.json({ cents }) : context.json({}, 404)
  })
  app.post('/phone/app-store', async (context) => {
    const { product, order } = await readData(context)
    const cents = products.get(String(product))
    if (!cents) return context.json({}, 404)
    const bought = order && purchases.first({ order: String(order) })
    const id = randomBytes(16).toString('hex')
    return context.json(receiptOf(bought || purchases.add({ id, cents, orderId: '', order: order && String(order) })))
  })
  app.get('/phone/app-store/receipt', (context) => {
    const bought = purchases.first({ order: context.req.query('order') ?? '' })
    return bought ? context.json(receiptOf(bought)) : context.json({}, 404)
  })
}
