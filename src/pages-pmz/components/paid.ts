import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { userId } from '@/common/session'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** Orders that fill a balance. */
export const [TOP_UP, AD_TOP_UP] = [4, 8] as const

export interface Order {
  money: string
  orderId: string
  type: OrderType
  coinNum?: string
}
interface Payment {
  order: Order & { paymentMode: PaymentMode }
  /** What Apple proves it with; of the others the backend hears from the payment service. */
  receipt?: { transactionId: string; payload: string }
}
/** What was paid outside, until the backend has taken note of it. It outlives the session of who has paid. */
type Kept = Payment & { userId: string }
declare module '@/platform/storage' {
  interface Stored {
    childrenPayments: Kept[]
  }
}
const KEY = 'childrenPayments'
const kept = () => storage.get(KEY) || []
const nameOf = ({ order, receipt }: Payment) => receipt?.transactionId ?? order.orderId

async function tell(payment: Payment) {
  const { order, receipt } = payment
  const { type, paymentMode, ...rest } = order
  const quiet = { quiet: true }
  if (receipt) await request(pmzApi.upayfor, { ...receipt, orderId: order.orderId }, 'POST', quiet)
  if (type === TOP_UP) {
    const topUp = { ...rest, type, paymentMode: paymentMode as 1 | 2 | 4 }
    await request(pmzApi.pmzUserOrdertopUp, topUp, 'POST', quiet)
  } else if (!receipt) {
    const path = type === AD_TOP_UP ? pmzApi.topUpToAdvertiserEnter : pmzApi.pmzUserOrderpayOrder
    await request(path, { ...rest, type: type as 8, paymentMode: paymentMode as 1 | 2 }, 'POST', quiet)
  }
  storage.set(
    KEY,
    kept().filter((one) => nameOf(one) !== nameOf(payment)),
  )
}

/** Has the backend credit what was paid, and says whether it has. If not, it is asked again by `tellPaid`. */
export function settle(payment: Payment): Promise<boolean> {
  storage.set(KEY, [...kept(), { ...payment, userId: userId('pmz') }])
  return tell(payment).then(
    () => true,
    () => false,
  )
}

/** Pages about money begin with what the backend has not taken note of yet. */
export async function tellPaid() {
  await Promise.allSettled(
    kept()
      .filter((payment) => payment.userId === userId('pmz'))
      .map(tell),
  )
}
