import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { readData } from '../shared/request/body'
import { table, transaction, type Row } from '../shared/store'

interface Bill {
  subject: string
  cents: number
  /** The kind of order that is paid, and its id. */
  kind: string
  orderId: string
}
const providers = ['wxpay', 'alipay'] as const
type Provider = (typeof providers)[number]
type PaidHandler = (orderId: string, payment: { provider: Provider; cents: number }) => void

interface StoredBill extends Bill, Row {
  paidBy?: Provider
  returned?: boolean
  /** Whether the app has closed the payment, so that it can't be paid any more. */
  closed?: boolean
}
export const bills = table<StoredBill>('phone_bills', 'orderId')
const billFor = ({ subject, cents, paidBy, returned }: StoredBill) => ({
  subject,
  cents,
  paid: Boolean(paidBy) && !returned,
})
const paidHandlers = new Map<string, PaidHandler>()

/** Creates a payment and returns the id with which the payment app opens it. */
export const createPayment = (bill: Bill) => bills.add({ ...bill, id: randomBytes(16).toString('hex') }).id

/** Registers a handler that runs when a payment of this kind is made. If it throws, the payment fails. */
export const onPaid = (kind: string, handler: PaidHandler) => void paidHandlers.set(kind, handler)

export function refundPayment(kind: string, orderId: string) {
  for (const { id, kind: of } of bills.find({ orderId })) if (of === kind) bills.change(id, { returned: true })
}

export function payments(app: Hono) {
  app.get('/phone/pay', (context) => {
    const bill = bills.get(context.req.query('order') ?? '')
    return bill ? context.json(billFor(bill)) : context.json({}, 404)
  })

  app.delete('/phone/pay', async (context) => {
    const { order } = await readData(context)
    const bill = bills.change(String(order), { closed: true })
    return bill ? context.json(billFor(bill)) : context.json({}, 404)
  })

  app.post('/phone/pay', async (context) => {
    const { order, provider } = await readData(context)
    return transaction(() => {
      const bill = bills.get(String(order))
      if (!bill || !providers.includes(provider)) return context.json({}, 404)
      if (bill.returned || (!bill.paidBy && bill.closed)) return context.json({}, 409)
      if (!bill.paidBy) {
        bills.change(bill.id, { paidBy: provider })
        paidHandlers.get(bill.kind)!(bill.orderId, { provider, cents: bill.cents })
      }
      return context.json(billFor(bill))
    })
  })
}
