import type { OrderType } from 'contract/pmz/payments'
import { asShown, ownOrder, pay, PLATFORM, unpaidOrder, type Order } from '../shared/money/orders'
import { area, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { demandPayPassword } from '../shared/person/secrets'
import { wallet } from './users'

const { on } = area('pmz')

/** What is sold under which number. */
const kinds: Partial<Record<OrderType, string>> = { 2: 'article' }

/** The caller's own order of the kind that was named, at the price that the payer has read. */
function due(me: Person, { orderId, type, money }: Data): Order {
  const kind = kinds[Number(type) as OrderType]
  if (!kind) throw new Refusal('该商品已下架')
  return asShown(unpaidOrder('pmz', kind, orderId, me), money)
}
const TOO_LITTLE = { code: '91003', msg: '余额不足' }

on('POST pmzUserOrder/balancePay', ({ me, data }) => {
  const order = due(me, data)
  if (wallet.balance(me.id) < order.cents) return TOO_LITTLE
  try {
    demandPayPassword(me, data.payPassword)
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal
    return { code: '91004', msg: refusal.message }
  }
  pay(order, 'pmz', { password: data.payPassword }, me)
  return { code: '200', msg: '购买成功' }
})
on('POST pmzUserOrder/gotoAppPay', ({ me, data }) => {
  const prepayId = pay(due(me, data), PLATFORM.from, {}, me) as string
  const timeStamp = Math.floor(Date.now() / 1000)
  return {
    appId: 'novaru',
    partnerId: 'novaru',
    prepayId,
    nonceStr: prepayId.slice(0, 15),
    timeStamp,
    paySign: prepayId,
  }
})
on('POST alipay/getModelOrderInfoSign', ({ me, data }) => ({
  orderStr: pay(due(me, data), PLATFORM.from, {}, me) as string,
}))
/** The payment service has told the backend already; here the payer learns whether it has arrived. */
on('POST pmzUserOrder/pay', ({ me, data }) => {
  if (!ownOrder('pmz', data.orderId, me).paidAt) throw new Refusal('支付结果确认中，请稍后查看')
})
