import { request, type TransportFailure } from './network'
import { askService } from './service-sheet'

const ADDRESS = '/phone/app-store'
/** What Apple sells inside the app, and the order that it pays. */
export interface Product {
  product: string
  order: string
}
export interface Receipt {
  transactionIdentifier: string
  transactionReceipt: string
}
const FAILED = { errMsg: 'requestPayment:fail' }

/** Apple's proof that an order was paid, which the app's backend has to check there; nothing while it isn't. */
export async function receiptFor(order: string): Promise<Receipt | undefined> {
  const { statusCode, data } = await request<Receipt>({ url: `${ADDRESS}/receipt`, data: { order } })
  if (statusCode >= 500) throw { errMsg: 'request:fail' } satisfies TransportFailure
  return statusCode === 200 ? data : undefined
}

/** Stands in for Apple. It sells a product once for an order, however often it is asked. */
export async function buyFromAppStore({ product, order }: Product) {
  const { statusCode, data } = await request<{ cents: number }>({ url: ADDRESS, data: { product } })
  if (statusCode !== 200) throw FAILED
  const choice = await askService({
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
  const bought = await request({ url: ADDRESS, method: 'POST', data: { product, order } })
  if (bought.statusCode !== 200) throw FAILED
}
