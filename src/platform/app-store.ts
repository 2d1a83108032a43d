import { request } from './network'
import { askService } from './service-sheet'

const ADDRESS = '/phone/app-store'
export interface Receipt {
  transactionIdentifier: string
  transactionReceipt: string
}
const FAILED = { errMsg: 'requestPayment:fail' }

/** Stands in for what Apple sells inside the app. Gives its receipt, which the app's backend has to check there. */
export async function buyFromAppStore(product: string): Promise<Receipt> {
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
  const bought = await request<Receipt>({ url: ADDRESS, method: 'POST', data: { product } })
  if (bought.statusCode !== 200) throw FAILED
  return bought.data
}
