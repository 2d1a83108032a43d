import { area, type Data } from '../shared/request/area'
import {
  payOrder,
  PLATFORM,
  PLATFORM_CODES,
  serveCheckout,
  TRANSFER,
  type Order,
  type PaymentMethod,
} from '../shared/money/orders'
import type { Person } from '../shared/request/people'

/** Payment from the user's balance, with the pay password. */
export const BALANCE: PaymentMethod = { from: 'vq', password: true }
export const inPoints = (points: number): PaymentMethod => ({ from: 'vq points', points })

const codes = { 1: BALANCE.from, 4: TRANSFER.from, 5: inPoints(0).from }
serveCheckout(area('vq'), { root: 'enterOrder/', pay: 'payWaiterOrder', codes, shape: (text) => text })

const methodsByWord: Record<string, string> = { yue: BALANCE.from, wxpay: PLATFORM.from, alipay: PLATFORM.from }
/** Pays an order for pages that send the payment method as a word, such as "alipay". */
export const payByWord = (order: Order, data: Data, me: Person) =>
  payOrder(order, methodsByWord[data.paytype], { ...data, password: data.paypassword }, me)

const WECHAT_PAY = 2
const methodsByCode: Record<string, string> = { ...PLATFORM_CODES, ...codes }
/** Pays an order for pages that send the payment method as a number. WeChat Pay needs its data in `payinfo`. */
export function payByCode(order: Order, payType: unknown, data: Data, me: Person) {
  const payment = payOrder(order, methodsByCode[String(payType)], { ...data, password: data.paypassword }, me)
  return typeof payment === 'string' && Number(payType) === WECHAT_PAY ? { payinfo: payment } : payment
}
