import type { PayMethod } from '@/components/pay/methods'
import type { Product } from '@/platform/app-store'

export const APPLE = 4
export const applePay: PayMethod = { code: APPLE, text: 'App 内购买', icon: '/pages-pmz/static/neigou.png' }

/** In yuan, for the App Store products "iosyue1" to "iosyue9". */
export const applePrices = [1, 10, 50, 100, 200, 500, 1000, 1999, 2999]

export const appleProductFor = (money: string, orderId: string): Product => ({
  product: `iosyue${applePrices.indexOf(Number(money)) + 1}`,
  order: orderId,
})
