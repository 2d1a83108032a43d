import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { read } from '../shared/request/area'
import { table, type Row } from '../shared/store'

/** What Apple sells inside the app, in cents. */
const prices = [1, 10, 50, 100, 200, 500, 1000, 1999, 2999]
const products = new Map(prices.map((price, place) => [`iosyue${place + 1}`, price * 100]))

interface Purchase extends Row {
  cents: number
  /** The order that was paid with it. */
  orderId: string
  /** Of the call that bought it: sent again without an answer, it buys nothing more. */
  number?: string
}
const purchases = table<Purchase>('app_store_purchases', 'number')

/** What a receipt was paid for, in cents. It pays one order, however often that is asked: `isNew` the first time. */
export function redeemReceipt(receipt: string, orderId: string): { cents: number; isNew: boolean } | undefined {
  const purchase = purchases.get(receipt)
  if (!purchase || (purchase.orderId && purchase.orderId !== orderId)) return undefined
  purchases.change(receipt, { orderId })
  return { cents: purchase.cents, isNew: !purchase.orderId }
}

export function appStore(app: Hono) {
  app.get('/phone/app-store', (context) => {
    const cents = products.get(context.req.query('product') ?? '')
    return cents ? context.json({ cents }) : context.json({}, 404)
  })
  app.post('/phone/app-store', async (context) => {
    const cents = products.get(String((await read(context)).product))
    if (!cents) return context.json({}, 404)
    const number = context.req.header('idempotency-key')
    const bought = number ? purchases.first({ number }) : undefined
    const { id } = bought ?? purchases.add({ id: randomBytes(16).toString('hex'), cents, orderId: '', number })
    return context.json({ transactionIdentifier: id.slice(0, 12), transactionReceipt: id })
  })
}
