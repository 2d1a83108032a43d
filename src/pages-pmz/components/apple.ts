import { drafts } from '@/common/own'
import type { PayMethod } from '@/components/pay/methods'
import { buyFromAppStore } from '@/platform/app-store'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

export const APPLE = 4
export const apple: PayMethod = { code: APPLE, text: 'App 内购买', icon: '/pages-pmz/static/neigou.png' }

/** What Apple sells, in yuan: "iosyue1" to "iosyue9". */
export const applePrices = [1, 10, 50, 100, 200, 500, 1000, 1999, 2999]
/** While the switch is on, an iPhone pays for nothing in the app but through Apple. */
export const isOnlyApple = () => storage.get('storage_platform') === 'iOS' && storage.get('iospaystatus') === 'open'

interface Receipt {
  transactionId: string
  payload: string
  orderId: string
  /** In yuan, when it tops up the wallet, which is asked for by a call of its own. */
  topUp?: string
}
const KEY = 'appleReceipts'
const kept = () => drafts.get<Receipt[]>(KEY) || []

async function send({ topUp, ...receipt }: Receipt, quiet: boolean) {
  await request(pmzApi.upayfor, receipt, 'POST', { quiet })
  if (topUp) {
    const order = { money: topUp, orderId: receipt.orderId, type: 4, paymentMode: APPLE } as const
    await request(pmzApi.pmzUserOrdertopUp, order, 'POST', { quiet })
  }
  drafts.set(
    KEY,
    kept().filter(({ transactionId }) => transactionId !== receipt.transactionId),
  )
}

/** Buys what costs just as much from Apple. Its receipt stays on the phone until the backend has taken it. */
export async function payApple(orderId: string, money: string, topUp: boolean) {
  const product = `iosyue${applePrices.indexOf(Number(money)) + 1}`
  const { transactionIdentifier: transactionId, transactionReceipt: payload } = await buyFromAppStore(product)
  const receipt = { transactionId, payload, orderId, topUp: topUp ? money : undefined }
  drafts.set(KEY, [...kept(), receipt])
  await send(receipt, false)
}
/** Receipts that never got an answer. */
export const sendReceipts = () => Promise.allSettled(kept().map((receipt) => send(receipt, true)))
