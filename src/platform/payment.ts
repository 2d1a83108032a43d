import { actionSheet } from './dialogs'
import { request } from './network'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'
const names = { wxpay: '微信支付', alipay: '支付宝', appleiap: 'Apple 内购' }
const ADDRESS = '/phone/pay'

/**
 * Stands in for the payment services: a person sees what would be paid and decides how it ends. The backend learns the
 * outcome from the payment service, never from the page.
 */
export async function requestPayment(provider: PaymentProvider, orderText: string) {
  const bill = await request<{ subject: string; cents: number }>({ url: ADDRESS, data: { order: orderText } })
  if (bill.statusCode !== 200) throw { errMsg: 'requestPayment:fail' }
  const amount = `¥${(bill.data.cents / 100).toFixed(2)}`
  const note = `${bill.data.subject}\n模拟支付，不会真的扣款`
  const choice = await actionSheet([`确认支付 ${amount}`, '模拟支付失败'], { title: names[provider], note })
  if (choice === -1) throw { errMsg: 'requestPayment:fail cancel' }
  if (choice === 1) throw { errMsg: 'requestPayment:fail' }
  const paid = await request({ url: ADDRESS, method: 'POST', data: { order: orderText, provider } })
  if (paid.statusCode !== 200) throw { errMsg: 'requestPayment:fail' }
}
