import { buyFromAppStore, receiptFor, type Product } from './app-store'
import { request, type TransportFailure } from './network'
import { askService } from './service-sheet'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'
const looks = {
  wxpay: { title: '微信支付', icon: 'wechat-pay', colour: '#07c160' },
  alipay: { title: '支付宝', icon: 'alipay', colour: '#1677ff' },
}
const ADDRESS = '/phone/pay'
/**
 * What a backend prepares for the payment. WeChat Pay gets a record that names the bill, an app's as `prepayid`; Apple gets
 * a `Product`.
 */
export type Prepared = string | object
function billIn(prepared: Prepared) {
  if (typeof prepared === 'string') return prepared
  const { prepayid, package: text } = prepared as { prepayid?: string; package?: string }
  return prepayid ?? String(text).replace('prepay_id=', '')
}
const isProduct = (prepared: Prepared): prepared is Product => typeof prepared === 'object' && 'product' in prepared
const FAILED = { errMsg: 'requestPayment:fail' }

/** Nothing when the service doesn't know the bill. One that is out of order has told nothing. */
async function read(order: string, closes?: string) {
  type Bill = { subject: string; cents: number; paid: boolean }
  const { statusCode, data } = await request<Bill>({ url: ADDRESS, data: { order }, closes })
  if (statusCode >= 500) throw { errMsg: 'request:fail' } satisfies TransportFailure
  return statusCode === 200 ? data : undefined
}

/**
 * What became of a payment, as the payment service itself knows: one that isn't paid by now has been ended by the question.
 * Only what Apple sells may wait, for a parent or a bank. Rejects when the service can't be reached.
 */
export async function fateOf(prepared: Prepared, number: string): Promise<'paid' | 'unpaid' | 'waiting'> {
  if (isProduct(prepared)) return (await receiptFor(prepared.order)) ? 'paid' : 'waiting'
  return (await read(billIn(prepared), number))?.paid ? 'paid' : 'unpaid'
}

/**
 * Stands in for the payment services: a person sees what would be paid and decides how it ends. The backend learns the
 * outcome from the payment service, never from the page. Rejects with "requestPayment:fail" when nothing was paid, and
 * with the failure of the network when nobody knows: `fateOf` tells by the same number.
 */
export async function requestPayment(provider: PaymentProvider, prepared: Prepared, number: string) {
  if (provider === 'appleiap') return buyFromAppStore(prepared as Product)
  const order = billIn(prepared)
  const bill = await read(order)
  if (!bill) throw FAILED
  if (bill.paid) return
  const choice = await askService({
    ...looks[provider],
    amount: (bill.cents / 100).toFixed(2),
    text: bill.subject,
    choices: ['确认支付', '模拟支付失败'],
    note: '模拟支付，不会真的扣款',
  })
  if (choice === -1) throw { errMsg: 'requestPayment:fail cancel' }
  if (choice === 1) throw FAILED
  const isTaken = await request({ url: ADDRESS, method: 'POST', data: { order, provider }, number }).then(
    ({ statusCode }) => statusCode === 200,
    () => false,
  )
  // Only the answer may have been lost.
  if (!isTaken && (await fateOf(prepared, number)) !== 'paid') throw FAILED
}
