import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { userId } from '@/common/session'
import { receiptFor } from '@/platform/app-store'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { APPLE } from './apple'

/** Orders that fill a balance. */
export const [TOP_UP, AD_TOP_UP] = [4, 8] as const

export interface Order {
  money: string
  orderId: string
  type: OrderType
  coinNum?: string
}
/** What was paid outside, until the backend has taken note of it. It outlives the session of who has paid. */
interface Paid {
  order: Order & { paymentMode: PaymentMode }
  userId: string
  /** Earlier versions kept Apple's proof themselves. */
  receipt?: { transactionId: string; payload: string }
}
declare module '@/platform/storage' {
  interface Stored {
    childrenPayments: Paid[]
  }
}
const KEY = 'childrenPayments'
const kept = () => storage.get(KEY) || []
const without = ({ orderId }: Order) => kept().filter(({ order }) => order.orderId !== orderId)

/** Apple's are kept before they are paid: of them Apple itself knows whether they were. */
export const keepPaid = (order: Paid['order']) =>
  storage.set(KEY, [...without(order), { order, userId: userId('pmz') }])
export const isTold = ({ orderId }: Order) => !kept().some(({ order }) => order.orderId === orderId)

async function proofOf(orderId: string): Promise<Paid['receipt']> {
  const receipt = await receiptFor(orderId)
  return receipt && { transactionId: receipt.transactionIdentifier, payload: receipt.transactionReceipt }
}
async function credit({ type, paymentMode, ...order }: Paid['order'], proof: Paid['receipt']) {
  const quiet = { quiet: true }
  if (proof) await request(pmzApi.upayfor, { ...proof, orderId: order.orderId }, 'POST', quiet)
  if (type === TOP_UP) {
    const topUp = { ...order, type, paymentMode: paymentMode as 1 | 2 | 4 }
    await request(pmzApi.pmzUserOrdertopUp, topUp, 'POST', quiet)
  } else if (!proof) {
    const path = type === AD_TOP_UP ? pmzApi.topUpToAdvertiserEnter : pmzApi.pmzUserOrderpayOrder
    await request(path, { ...order, type: type as 8, paymentMode: paymentMode as 1 | 2 }, 'POST', quiet)
  }
}
async function tell({ order, receipt }: Paid) {
  const isApple = order.paymentMode === APPLE
  const proof = receipt ?? (isApple ? await proofOf(order.orderId) : undefined)
  if (proof || !isApple) await credit(order, proof)
  storage.set(KEY, without(order))
}

/** Has the backend credit what was paid outside. Pages about money begin with it, and so does each payment. */
export async function tellPaid() {
  await Promise.allSettled(
    kept()
      .filter((paid) => paid.userId === userId('pmz'))
      .map(tell),
  )
}
