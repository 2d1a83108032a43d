import { userId } from '@/common/session'
import type { PayMethod } from '@/components/pay/methods'
import { buyFromAppStore } from '@/platform/app-store'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

export const APPLE = 4
export const apple: PayMethod = { code: APPLE, text: 'App 内购买', icon: '/pages-pmz/static/neigou.png' }

/** What Apple sells, in yuan: "iosyue1" to "iosyue9". */
export const applePrices = [1, 10, 50, 100, 200, 500, 1000, 1999, 2999]

/** What Apple has been paid for, until the backend has taken the receipt. It outlives the session of who has paid. */
interface Receipt {
  userId: string
  transactionId: string
  payload: string
  orderId: string
  /** In yuan, when it tops up the wallet, which is asked for by a call of its own. */
  topUp?: string
}
const KEY = 'appleReceipts'
const kept = () => storage.get<Receipt[]>(KEY) || []

async function send({ topUp, transactionId, payload, orderId }: Receipt) {
  await request(pmzApi.upayfor, { transactionId, payload, orderId }, 'POST', { quiet: true })
  if (topUp) {
    const order = { money: topUp, orderId, type: 4, paymentMode: APPLE } as const
    await request(pmzApi.pmzUserOrdertopUp, order, 'POST', { quiet: true })
  }
  storage.set(
    KEY,
    kept().filter((receipt) => receipt.transactionId !== transactionId),
  )
}
/** Whether the backend has taken all receipts of the user. */
export async function sendReceipts(): Promise<boolean> {
  const own = kept().filter((receipt) => receipt.userId === userId('pmz'))
  const answers = await Promise.allSettled(own.map(send))
  return answers.every(({ status }) => status === 'fulfilled')
}

/** Buys what costs just as much from Apple, and tells whether the backend knows of it already. */
export async function payApple(orderId: string, money: string, topUp: boolean): Promise<boolean> {
  const product = `iosyue${applePrices.indexOf(Number(money)) + 1}`
  const { transactionIdentifier: transactionId, transactionReceipt: payload } = await buyFromAppStore(product)
  const receipt = { userId: userId('pmz'), transactionId, payload, orderId, topUp: topUp ? money : undefined }
  storage.set(KEY, [...kept(), receipt])
  return sendReceipts()
}
