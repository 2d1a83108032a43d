import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { read } from '../shared/request/body'
import { closeCall, isClosed, numberIn } from '../shared/request/deeds'
import { callerOf } from '../shared/request/device'
import { table, together, type Row } from '../shared/store'

interface Bill {
  /** What is paid, as the payer reads it. */
  subject: string
  cents: number
  /** Whose order this is (see `onPaid`), and its id there. */
  kind: string
  orderId: string
}
const providers = ['wxpay', 'alipay'] as const
type Provider = (typeof providers)[number]
type Settle = (orderId: string, payment: { provider: Provider; cents: number }) => void

export const bills = table<Bill & Row & { paidBy?: Provider; returned?: boolean }>('phone_bills', 'orderId')
const settlers = new Map<string, Settle>()

/** The order text that the platform's payment takes. Nobody can guess it or change its price, and it outlives a restart. */
export const requestMoney = (bill: Bill) => bills.add({ ...bill, id: randomBytes(16).toString('hex') }).id

/** `settle` runs once for each paid order of this kind, all of it or nothing: when it throws, nothing was paid. */
export const onPaid = (kind: string, settle: Settle) => void settlers.set(kind, settle)

/** The payer finds the money where it came from. */
export function returnMoney(kind: string, orderId: string) {
  for (const { id, kind: of } of bills.find({ orderId })) if (of === kind) bills.change(id, { returned: true })
}

export function payments(app: Hono) {
  app.get('/phone/pay', (context) => {
    closeCall(numberIn(context.req.header('closes-key')), callerOf(context).address)
    const bill = bills.get(context.req.query('order') ?? '')
    if (!bill) return context.json({}, 404)
    const { subject, cents, paidBy, returned } = bill
    return context.json({ subject, cents, paid: Boolean(paidBy) && !returned })
  })

  app.post('/phone/pay', async (context) => {
    const { order, provider } = await read(context)
    const number = numberIn(context.req.header('idempotency-key'))
    return together(() => {
      const bill = bills.get(String(order))
      if (!bill || !providers.includes(provider)) return context.json({}, 404)
      // Who pays again because the first answer was lost has paid already, unless the money has gone back since.
      if (bill.returned || (!bill.paidBy && isClosed(number))) return context.json({}, 409)
      if (!bill.paidBy) {
        bills.change(bill.id, { paidBy: provider })
        settlers.get(bill.kind)!(bill.orderId, { provider, cents: bill.cents })
      }
      return context.json({})
    })
  })
}
