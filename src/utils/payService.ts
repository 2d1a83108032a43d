import { toast } from '@/platform/dialogs'
import { requestPayment, type PaymentProvider } from '@/platform/payment'
import type { Body } from './client'

/** What is bought, as each mini-app's own table of `type` tells. The backend sets the price. */
export interface EnterOrder {
  money: number | string
  role: string
  type: string
  params: object
}
type Request = <T>(call: { url: string; data: unknown }) => Promise<Body<T>>

const EDUCATION = 1
const BUSINESS = 2
const pathOf = (kind: number) =>
  kind === EDUCATION ? 'dvq/EnterOrder/' : kind === BUSINESS ? 'vaxienterorder/' : 'zvra/EnterOrder/'

export async function createOrder(order: EnterOrder, request: Request, kind: number) {
  return (await request<string>({ url: pathOf(kind) + 'createOrder', data: order })).data
}

export function getPayParams(payType: number | string, orderNumber: string, request: Request, kind: number) {
  return request<{ payinfo: string }>({
    url: pathOf(kind) + 'payEnterOrder',
    data: { payType: String(payType), orderNumber },
  })
}

/** Runs the platform's payment and says how it went; rejects when nothing was paid. */
export async function startPay(provider: PaymentProvider, orderText: string) {
  try {
    await requestPayment(provider, orderText)
  } catch (failure) {
    void toast('支付失败,请稍候再试', { icon: 'fail' })
    throw failure
  }
  void toast('支付成功')
}
