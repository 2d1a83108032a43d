import { request } from './network'
import { askService } from './service-sheet'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'
const looks = {
  wxpay: { title: '微信支付', icon: 'wechat-pay', colour: '#07c160' },
  alipay: { title: '支付宝', icon: 'alipay', colour: '#1677ff' },
  appleiap: { title: 'App 内购买', icon: 'bag', colour: '#1f2430' },
}
const ADDRESS = '/phone/pay'
/** WeChat Pay gets a record that names the bill, an app's as `prepayid`. */
function billIn(order: string | { prepayid?: string; package?: string }) {
  if (typeof order === 'string') return order
  return order.prepayid ?? String(order.package).replace('prepay_id=', '')
}
const FAILED = { errMsg: 'requestPayment:fail' }

/**
 * Stands in for the payment services: a person sees what would be paid and decides how it ends. The backend learns the
 * outcome from the payment service, never from the page. Rejects when nothing was paid.
 */
export async function requestPayment(provider: PaymentProvider, prepared: string | object) {
  const order = billIn(prepared)
  type Bill = { subject: string; cents: number; paid: boolean }
  const { statusCode, data: bill } = await request<Bill>({ url: ADDRESS, data: { order } })
  if (statusCode !== 200) throw FAILED
  // The answer to an earlier payment was lost on its way.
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
  const paid = await request({ url: ADDRESS, method: 'POST', data: { order, provider } })
  if (paid.statusCode !== 200) throw FAILED
}
