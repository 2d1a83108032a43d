import { buyFromAppStore, receiptFor, type Product } from './app-store'
import { request, type TransportError } from './network'
import { openServiceSheet } from './service-sheet'

export type PaymentProvider = 'wxpay' | 'alipay' | 'appleiap'
const providerStyles = {
  wxpay: { title: '微信支付', icon: 'wechat-pay', colour: '#07c160' },
  alipay: { title: '支付宝', icon: 'alipay', colour: '#1677ff' },
}
const PATH = '/phone/pay'
/**
 * The backend's data for a payment app: text for Alipay, an object with the bill's id for WeChat Pay, a `Product` for
 * Apple.
 */
export type PaymentData = string | object
function billIdOf(paymentData: PaymentData) {
  if (typeof paymentData === 'string') return paymentData
  const { prepayid, package: text } = paymentData as { prepayid?: string; package?: string }
  return prepayid ?? String(text).replace('prepay_id=', '')
}
const isProduct = (paymentData: PaymentData): paymentData is Product =>
  typeof paymentData === 'object' && 'product' in paymentData
const FAILED = { errMsg: 'requestPayment:fail' }

interface Bill {
  subject: string
  cents: number
  paid: boolean
}
/** Returns `undefined` if the simulated payment service doesn't know the bill. */
async function requestBill(method: string, data: object): Promise<Bill | undefined> {
  const response = await request<Bill>({ url: PATH, method, data })
  if (response.statusCode >= 500) throw { errMsg: 'request:fail' } satisfies TransportError
  return response.statusCode === 200 ? response.data : undefined
}

/**
 * Returns whether a bill is paid, and closes it if not, so that it can't be paid later. Apple's payments can't be
 * closed: they are "waiting" until they are paid. Rejects if the payment service can't be reached.
 */
export async function closePayment(paymentData: PaymentData): Promise<'paid' | 'unpaid' | 'waiting'> {
  if (isProduct(paymentData)) return (await receiptFor(paymentData.order)) ? 'paid' : 'waiting'
  return (await requestBill('DELETE', { order: billIdOf(paymentData) }))?.paid ? 'paid' : 'unpaid'
}

/**
 * Simulates the payment apps. Rejects with "requestPayment:fail" if the payment failed, and with "requestPayment:fail
 * cancel" if the user cancelled it. After other errors, `closePayment` returns the outcome.
 */
export async function requestPayment(provider: PaymentProvider, paymentData: PaymentData) {
  if (provider === 'appleiap') return buyFromAppStore(paymentData as Product)
  const order = billIdOf(paymentData)
  const bill = await requestBill('GET', { order })
  if (!bill) throw FAILED
  if (bill.paid) return
  const choice = await openServiceSheet({
    ...providerStyles[provider],
    amount: (bill.cents / 100).toFixed(2),
    text: bill.subject,
    choices: ['确认支付', '模拟支付失败'],
    note: '模拟支付，不会真的扣款',
  })
  if (choice === -1) throw { errMsg: 'requestPayment:fail cancel' }
  if (choice === 1 || !(await requestBill('POST', { order, provider }))) throw FAILED
}
