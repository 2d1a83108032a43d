/*
 * Answers the phone's wallet queries and turns its payment codes into payments. Balances come from
 * the ledgers named by `COINS` and `VOUCHERS`, and the same names serve as payment methods in
 * `methodsByCode`. `payByCode` looks up the method, passes it with the password to `payOrder`, and
 * wraps the result in a reply.
 */
import type { OrderReply } from 'contract/kvr/shop'
import { payOrder, PLATFORM, type Order, type PaymentMethod } from '../shared/money/orders'
import { ledger } from '../shared/money/ledger'
import { area, Reply, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { hallIntros } from './hall-intros'

const { route, publicRoute } = area('kvr')

export const COINS: PaymentMethod = { from: 'kvr coins', password: true }
export const VOUCHERS: PaymentMethod = { from: 'vouchers', password: true }
/**
 * Both codes lead to the same method. They only differ in the key under which `payByCode` returns
 * the app parameters.
 */
const [WECHAT, ALIPAY] = ['1', '2']
const methodsByCode: Record<string, string> = {
  [WECHAT]: PLATFORM.from,
  [ALIPAY]: PLATFORM.from,
  7: COINS.from,
  8: VOUCHERS.from,
}

route('POST tgy/tgyMoneySum', ({ me }) => {
  // A ledger balance of 1250 is sent as 12.5.
  const [jbMoney, voucher] = [COINS, VOUCHERS].map(({ from }) => ledger(from).balance(me.id) / 100)
  return { jbMoney, voucher }
})
/** `userRole` of users who can pay with gold coins. */
const OWNS_COINS = 5
const ON = 1
route('POST user/userXinxi', () => ({ userRole: OWNS_COINS, isYY: ON }))
publicRoute('POST serverinfo/searchOne2', ({ data }) => ({
  autoCash: ON,
  autoMin: ON,
  hallIntro: hallIntros[Number(data.type)] ?? '',
}))

/** Pays an order. For WeChat and Alipay, the response contains the parameters for their apps. */
export function payByCode(order: Order, data: Data, me: Person, extra?: Partial<OrderReply>) {
  // The comparison with `WECHAT` below is strict, so a numeric 1 must become '1' first.
  const payType = String(data.payType)
  const result = payOrder(order, methodsByCode[payType], { password: data.password }, me)
  // If the result isn't a string, this is `false`, and spreading it adds nothing to the reply.
  const paymentParams = typeof result === 'string' && { [payType === WECHAT ? 'payinfo' : 'bizContent']: result }
  return new Reply('下单成功', null, { order: order.id, ...extra, ...paymentParams })
}
