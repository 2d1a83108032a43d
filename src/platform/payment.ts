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
async function read(order: string) {
  type Bill = { subject: string; cents: number; paid: boolean }
  const { statusCode, data } = await request<Bill>({ url: ADDRESS, data: { order } })
  if (statusCode >= 500) throw { errMsg: 'request:fail' } satisfies TransportFailure
  return statusCode === 200 ? data : undefined
}

/** Whether it has been paid, as the payment service itself knows. Rejects when that can't be reached. */
export async function isPaid(prepared: Prepared): Promise<boolean> {
  if (isProduct(prepared)) return Boolean(await receiptFor(prepared.order))
  return Boolean((await read(billIn(prepared)))?.paid)
}

/**
 * Stands in for the payment services: a person sees what would be paid and decides how it ends. The backend learns the
 * outcome from the payment service, never from the page. Rejects with "requestPayment:fail" when nothing was paid, and
 * with the failure of the network when nobody knows.
 */
export async function requestPayment(provider: PaymentProvider, prepared: Prepared) {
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
  const isTaken = await request({ url: ADDRESS, method: 'POST', data: { order, provider } }).then(
    ({ statusCode }) => statusCode === 200,
    () => false,
  )
  // Only the answer may have been lost.
  if (!isTaken && !(await isPaid(prepared))) throw FAILED
}
