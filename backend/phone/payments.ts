import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { read } from '../shared/request/body'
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

interface StoredBill extends Bill, Row {
  paidBy?: Provider
  returned?: boolean
  /** It can't be paid any more. */
  closed?: boolean
}
export const bills = table<StoredBill>('phone_bills', 'orderId')
const shown = ({ subject, cents, paidBy, returned }: StoredBill) => ({
  subject,
  cents,
  paid: Boolean(paidBy) && !returned,
})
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
    const bill = bills.get(context.req.query('order') ?? '')
    return bill ? context.json(shown(bill)) : context.json({}, 404)
  })

  // Another payment may follow: this one must not arrive late.
  app.delete('/phone/pay', async (context) => {
    const { order } = await read(context)
    const bill = bills.change(String(order), { closed: true })
    return bill ? context.json(shown(bill)) : context.json({}, 404)
  })

  app.post('/phone/pay', async (context) => {
    const { order, provider } = await read(context)
    return together(() => {
      const bill = bills.get(String(order))
      if (!bill || !providers.includes(provider)) return context.json({}, 404)
      if (bill.returned || (!bill.paidBy && bill.closed)) return context.json({}, 409)
      if (!bill.paidBy) {
        bills.change(bill.id, { paidBy: provider })
        settlers.get(bill.kind)!(bill.orderId, { provider, cents: bill.cents })
      }
      return context.json(shown(bill))
    })
  })
}
