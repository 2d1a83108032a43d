/*
 * Sets up the shared till for this area's orders, and offers a second way to pay for pages that
 * send a word instead of a code.
 */
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { payFromPurse, platformPayment, till, type Order } from '../shared/money/orders'
import type { Person } from '../shared/request/people'
import { demandPayPassword } from '../shared/person/secrets'

till(area('vq'), {
  root: 'enterOrder/',
  pay: 'payWaiterOrder',
  balance: { code: '1', purse: 'vq', password: true },
  points: { code: '5', purse: 'vq points' },
  transfers: ['4'],
})

/** Takes a payment where pages name the way in words. */
export function payInWords(order: Order, { paytype, paypassword }: Data, me: Person) {
  if (['wxpay', 'alipay'].includes(paytype)) return { payinfo: platformPayment(order) }
  if (paytype !== 'yue') throw new Refusal('请选择支付方式')
  // Has to come before the purse is charged, so that a wrong password costs nothing.
  demandPayPassword(me, paypassword)
  payFromPurse(order, 'vq')
  return new Reply('支付成功')
}
