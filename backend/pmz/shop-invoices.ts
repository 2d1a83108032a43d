/*
 * Keeps the invoice details for shop orders and marks an invoice as issued some time after it was
 * written. Saving and updating both reset `issuedAt` to 0 and start the delayed job that sets it.
 * Until that job has run, the list shows the invoice without an image, so a change also withdraws
 * the image shown before.
 */
import type { Children, StoredFields } from 'contract'
import type { ShopInvoice } from 'contract/pmz/invoices'
import { area, Refusal, type Data } from '../shared/request/area'
import { paymentRecord } from '../shared/money/payment-record'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { delayedJob } from '../shared/time/jobs'
import { timeText } from '../shared/time/times'

const { route } = area('pmz')

const [PERSON, COMPANY] = [0, 1] as const
const ISSUED_AFTER = 15_000
/**
 * The keys are the names of the fields in the request, in the table and in the answer. The numbers
 * are the limits passed to `validTexts`.
 */
const fields = { title: 60, consigneeNumber: 30, openingBank: 60, bankNumber: 40, address: 100, phone: 20 }

/** Invoice for an order in the shop. Each order has at most one. */
interface Invoice extends Row, Record<keyof typeof fields, string> {
  personId: string
  orderId: string
  type: 0 | 1
  /** When the invoice was issued, or 0 if it hasn't been issued since the last change. */
  issuedAt: number
}
export const shopInvoices = table<Invoice>('children_shop_invoices', 'personId', 'orderId')

/**
 * The job gets only the id and sets only the time, so it can't bring back texts from before a
 * later change.
 */
const issue = delayedJob<string>(
  'children shop invoice',
  (id) => void shopInvoices.change(id, { issuedAt: Date.now() }),
)

function written(data: Data) {
  const texts = validTexts(data, fields)
  // Any type other than 1 counts as a person. Only companies have to give a tax number.
  const type = Number(data.type) === COMPANY ? COMPANY : PERSON
  if (!texts.title) throw new Refusal('请输入发票抬头')
  if (type === COMPANY && !texts.consigneeNumber) throw new Refusal('请输入税号')
  return { ...texts, type, issuedAt: 0 } satisfies StoredFields<
    Children['POST /pmzShopOrderInvoice/save' | 'POST /pmzShopOrderInvoice/update'],
    'shopOrderId'
  >
}
const known = (personId: string, orderId: unknown) => shopInvoices.first({ personId, orderId: String(orderId) })

route('POST pmzShopOrderInvoice/selectList', ({ me, data }): ShopInvoice[] => {
  const invoice = known(me.id, data.shopOrderId)
  if (!invoice) return []
  const { type, issuedAt: at } = invoice
  // Copies just the text fields, which keeps `personId` and other columns of the row out of the
  // answer.
  const texts = Object.fromEntries(Object.keys(fields).map((field) => [field, invoice[field as keyof typeof fields]]))
  return [
    {
      ...texts,
      type,
      shopOrderId: invoice.orderId,
      createTime: timeText(invoice.createdAt),
      updateTime: at ? timeText(at) : null,
      invoiceImg: at ? paymentRecord('pmz', me.id, at) : null,
    },
  ]
})
route('POST pmzShopOrderInvoice/save', ({ me, data }) => {
  const invoice = written(data)
  const orderId = String(data.shopOrderId ?? '')
  if (!/^\d{1,20}$/.test(orderId)) throw new Refusal('订单不存在')
  // Saving again for the same order reuses its invoice, which keeps it at one per order. The
  // change on the next line is what overwrites the old details in that case.
  const { id } = known(me.id, orderId) ?? shopInvoices.add({ ...invoice, personId: me.id, orderId })
  shopInvoices.change(id, invoice)
  issue(id, ISSUED_AFTER)
})
route('POST pmzShopOrderInvoice/update', ({ me, data }) => {
  const invoice = known(me.id, data.shopOrderId)
  if (!invoice) throw new Refusal('记录不存在或已删除')
  shopInvoices.change(invoice.id, written(data))
  issue(invoice.id, ISSUED_AFTER)
})
