import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { userId } from '@/common/session'
import { receiptFor, type Receipt } from '@/platform/app-store'
import { closePayment, type PaymentData } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { APPLE } from './apple'

/** The types of orders that top up the wallet or an advertiser's balance. */
export const [TOP_UP, AD_TOP_UP] = [4, 8] as const

export interface Order {
  money: string
  orderId: string
  type: OrderType
  coinNum?: string
}
export interface PaidOrder extends Order {
  paymentMode: PaymentMode
}
/** A payment that the backend hasn't credited yet. Kept for up to 30 days. */
interface StoredPayment {
  order: PaidOrder
  /** The data for WeChat Pay or Alipay, until the payment is known to have succeeded. */
  bill?: PaymentData
  userId: string
  at: number
}
declare module '@/platform/storage' {
  interface Stored {
    childrenPayments: StoredPayment[]
  }
}
const KEY = 'childrenPayments'
const MONTH_MS = 30 * 24 * 3600_000
const storedPayments = () => (storage.get(KEY) || []).filter(({ at }) => at > Date.now() - MONTH_MS)
const paymentsExcept = ({ orderId }: Order) => storedPayments().filter(({ order }) => order.orderId !== orderId)

/**
 * Stores a payment before the user pays, as its response may be lost, and parents may approve Apple payments days
 * later.
 */
export const storePayment = (order: PaidOrder, bill?: PaymentData) =>
  storage.set(KEY, [...paymentsExcept(order), { order, bill, userId: userId('pmz'), at: Date.now() }])
/** Deletes a payment, unless the user is paying the same order again. */
const removePayment = ({ order, at }: StoredPayment) =>
  storage.set(
    KEY,
    storedPayments().filter((payment) => payment.order.orderId !== order.orderId || payment.at !== at),
  )
export const isCredited = ({ orderId }: Order) => !storedPayments().some(({ order }) => order.orderId === orderId)

async function credit({ type, paymentMode, ...order }: PaidOrder, receipt?: Receipt) {
  const quiet = { quiet: true }
  if (receipt) {
    const { transactionIdentifier: transactionId, transactionReceipt: payload } = receipt
    await request(pmzApi.upayfor, { transactionId, payload, orderId: order.orderId }, 'POST', quiet)
  }
  if (type === TOP_UP) {
    const topUp = { ...order, type, paymentMode: paymentMode as 1 | 2 | 4 }
    await request(pmzApi.pmzUserOrdertopUp, topUp, 'POST', quiet)
  } else if (!receipt) {
    const path = type === AD_TOP_UP ? pmzApi.topUpToAdvertiserEnter : pmzApi.pmzUserOrderpayOrder
    await request(path, { ...order, type: type as 8, paymentMode: paymentMode as 1 | 2 }, 'POST', quiet)
  }
}
async function reportPayment(payment: StoredPayment) {
  const { order, bill } = payment
  if (bill && (await closePayment(bill)) === 'unpaid') return removePayment(payment)
  const isApple = order.paymentMode === APPLE
  const receipt = isApple ? await receiptFor(order.orderId) : undefined
  if (isApple && !receipt) return
  await credit(order, receipt)
  removePayment(payment)
}

/** Reports stored payments to the backend, which credits them. */
export async function reportPayments() {
  await Promise.allSettled(
    storedPayments()
      .filter((payment) => payment.userId === userId('pmz'))
      .map(reportPayment),
  )
}
