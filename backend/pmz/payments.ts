import type { OrderType } from 'contract/pmz/payments'
import { redeemReceipt } from '../phone'
import {
  ownOrder,
  completeByPlatform,
  payOrder,
  PLATFORM,
  requireShownPrice,
  unpaidOrder,
  type Order,
} from '../shared/money/orders'
import { yuan } from '../shared/money/ledger'
import { requirePayPassword } from '../shared/person/secrets'
import { area, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { notify } from '../shared/talk/notices'
import { wallet } from './users'

const { route } = area('pmz')

/** What is paid for, by the order type in requests. */
const kinds: Partial<Record<OrderType, string>> = {
  2: 'article',
  4: 'top-up',
  7: 'advertisement',
  8: 'advertiser top-up',
  17: 'gift',
}

/** Returns the user's unpaid order. Throws a refusal if the page has shown another price or number of coins. */
function requireUnpaidOrder(me: Person, { orderId, type, money, coinNum }: Data): Order {
  const kind = kinds[Number(type) as OrderType]
  if (!kind) throw new Refusal('该商品已下架')
  const order = requireShownPrice(unpaidOrder('pmz', kind, orderId, me), money)
  if (coinNum !== undefined && Number(coinNum) !== order.params.coins) throw new Refusal('金币数量已变化，请返回后重试')
  return order
}

/** Returns the response that the page expects for a refused pay password, or `undefined` if the password is correct. */
export function wrongPassword(me: Person, digits: unknown): { code: string; msg: string } | undefined {
  try {
    requirePayPassword(me, digits)
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal
    return { code: '91004', msg: refusal.message }
  }
}

route('POST pmzUserOrder/balancePay', ({ me, data }) => {
  const order = requireUnpaidOrder(me, data)
  if (wallet.balance(me.id) < order.cents) return { code: '91003', msg: '余额不足' }
  const wrong = wrongPassword(me, data.payPassword)
  if (wrong) return wrong
  payOrder(order, 'pmz', { password: data.payPassword }, me)
  return { code: '200', msg: '购买成功' }
})
route('POST pmzUserOrder/gotoAppPay', ({ me, data }) => {
  const prepayId = payOrder(requireUnpaidOrder(me, data), PLATFORM.from, {}, me) as string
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
route('POST alipay/getModelOrderInfoSign', ({ me, data }) => ({
  orderStr: payOrder(requireUnpaidOrder(me, data), PLATFORM.from, {}, me) as string,
}))

/** Pays an order with a receipt from Apple. If it was already paid otherwise, the user's wallet gets the amount. */
route('POST pmzUserOrder/applePay', ({ me, data }) => {
  const { id, cents, paidAt, subject } = ownOrder('pmz', data.orderId, me)
  const receipt = redeemReceipt(String(data.payload), id)
  if (receipt?.cents !== cents) throw new Refusal('苹果支付凭证无效')
  if (!receipt.isNew) return
  if (!paidAt) return completeByPlatform(id)
  wallet.add(me.id, cents, `退款：${subject}`, { kind: 'apple' })
  notify(
    me.id,
    'pmz',
    '付款已存入钱包',
    `“${subject}”已用其他方式支付，您在App Store支付的${yuan(cents)}元已存入钱包。`,
  )
})

/** Throws a refusal if the order isn't paid yet. */
function requirePaid({ me, data }: { me: Person; data: Data }) {
  if (!ownOrder('pmz', data.orderId, me).paidAt) throw new Refusal('支付结果确认中，请稍后查看')
}
route('POST pmzUserOrder/pay', requirePaid)
route('POST pmzUserOrder/topUp', requirePaid)
route('POST pmzUserOrder/topUpToAdvertiserEnter', requirePaid)
