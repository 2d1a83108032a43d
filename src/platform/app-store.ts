import { request, type TransportError } from './network'
import { openServiceSheet } from './service-sheet'

const PATH = '/phone/app-store'
/** The product's id in Apple's store, and the id of the order. */
export interface Product {
  product: string
  order: string
}
export interface Receipt {
  transactionIdentifier: string
  transactionReceipt: string
}
const FAILED = { errMsg: 'requestPayment:fail' }

/** Returns Apple's receipt, which the backend has to verify, or `undefined` if the order isn't paid. */
export async function receiptFor(order: string): Promise<Receipt | undefined> {
  const { statusCode, data } = await request<Receipt>({ url: `${PATH}/receipt`, data: { order } })
  if (statusCode >= 500) throw { errMsg: 'request:fail' } satisfies TransportError
  return statusCode === 200 ? data : undefined
}

/** Simulates Apple's payment. Each order is only paid once, however often this is called. */
export async function buyFromAppStore({ product, order }: Product) {
  const { statusCode, data } = await request<{ cents: number }>({ url: PATH, data: { product } })
  if (statusCode !== 200) throw FAILED
  const choice = await openServiceSheet({
    title: 'App 内购买',
    icon: 'bag',
    colour: '#1f2430',
    amount: (data.cents / 100).toFixed(2),
    text: 'Novaru',
    choices: ['确认购买', '模拟购买失败'],
    note: '模拟购买，不会真的扣款',
  })
  if (choice === -1) throw { errMsg: 'requestPayment:fail cancel' }
  if (choice === 1) throw FAILED
  const purchase = await request({ url: PATH, method: 'POST', data: { product, order } })
  if (purchase.statusCode !== 200) throw FAILED
}
