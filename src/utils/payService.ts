import type { Account, RequestData, Business, Services } from 'contract'
import { succeeded } from '@/common/responses'
import { toast } from '@/platform/dialogs'
import type { PaymentProvider } from '@/platform/payment'
import type { Body } from './client'
import {
  isPaymentAppError,
  isAlreadyPaid,
  payOnce,
  toastOutcome,
  type AskPassword,
  type Method,
  type PaymentResponse,
  type PaymentResult,
  type Purchase,
} from './purchases'
import { requset, requsetFrs, requsetVj } from './requset'

const checkouts = {
  vj: {
    create: (data: RequestData<Account['POST enterorder/createOrder']>) =>
      requsetVj({ url: 'enterorder/createOrder', data }),
    pay: (data: RequestData<Account['POST enterorder/payEnterOrder']>, key?: string) =>
      requsetVj({ url: 'enterorder/payEnterOrder', data, idempotencyKey: key }),
  },
  vq: {
    create: (data: RequestData<Services['POST enterOrder/createOrder']>) =>
      requset({ url: 'enterOrder/createOrder', data }),
    pay: (data: RequestData<Services['POST enterOrder/payWaiterOrder']>, key?: string) =>
      requset({ url: 'enterOrder/payWaiterOrder', data, idempotencyKey: key }),
  },
  frs: {
    create: (data: RequestData<Business['POST vaxienterorder/createOrder']>) =>
      requsetFrs({ url: 'vaxienterorder/createOrder', data }),
    pay: (data: RequestData<Business['POST vaxienterorder/payEnterOrder']>, key?: string) =>
      requsetFrs({ url: 'vaxienterorder/payEnterOrder', data, idempotencyKey: key }),
  },
  dvq: {
    create: (data: RequestData<Business['POST dvq/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'dvq/EnterOrder/createOrder', data }),
    pay: (data: RequestData<Business['POST dvq/EnterOrder/payEnterOrder']>, key?: string) =>
      requsetFrs({ url: 'dvq/EnterOrder/payEnterOrder', data, idempotencyKey: key }),
  },
  zvra: {
    create: (data: RequestData<Business['POST zvra/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'zvra/EnterOrder/createOrder', data }),
    pay: (data: RequestData<Business['POST zvra/EnterOrder/payEnterOrder']>, key?: string) =>
      requsetFrs({ url: 'zvra/EnterOrder/payEnterOrder', data, idempotencyKey: key }),
  },
}
type CheckoutArea = keyof typeof checkouts
/** An order. The backend refuses it if `money` isn't the current price. */
export type OrderOf<T extends CheckoutArea> = Parameters<(typeof checkouts)[T]['create']>[0]

/** The codes of these payment apps in most backends. The codes of other methods depend on the mini-app. */
export const WECHAT_PAY = 2
export const ALIPAY = 3
const providers: Record<number, PaymentProvider> = { [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

export const payTypeParam = (payType: number) => String(payType) as '2' | '3'

/** The data for the payment app, either directly or in the field `payinfo`. */
type PaymentInfo = string | { payinfo?: string | object } | null

async function requireSuccess<T>(response: Promise<Body<T>>): Promise<Body<T>> {
  const body = await response
  if (!succeeded(body)) throw body
  return body
}

const itemIdOf = ({ type, params = {} }: { type: string; params?: object }) =>
  JSON.stringify([type, ...Object.entries(params).filter(([field]) => /id$/i.test(field))])
type PurchaseDetails = Pick<Purchase, 'choice' | 'isBill' | 'isDue'>
export const purchaseOf = <T extends CheckoutArea>(area: T, order: OrderOf<T>, details: PurchaseDetails): Purchase => ({
  area,
  thing: itemIdOf(order),
  label: `${details.choice ?? ''} ¥${order.money}`.trim(),
  ...details,
})
const createOrder = async <T extends CheckoutArea>(area: T, order: OrderOf<T>): Promise<string> =>
  (await requireSuccess<string | null>(checkouts[area].create(order as never))).data ?? ''

/**
 * Orders for transfers outside the app. `prepare` creates an order before the user transfers the money, and `take`
 * returns it. Without a prepared order, `take` creates one. If another phone pays the order in the meantime, the backend
 * refunds the transfer.
 */
export function transferOrders<T extends CheckoutArea>(area: T) {
  const prepared = new Map<string, string>()
  return {
    async prepare(order: OrderOf<T>) {
      prepared.set(JSON.stringify(order), await createOrder(area, order))
    },
    async take(order: OrderOf<T>): Promise<string> {
      const key = JSON.stringify(order)
      const orderNumber = prepared.get(key)
      prepared.delete(key)
      return orderNumber ?? createOrder(area, order)
    },
  }
}

const toastResponse =
  (defaultText = '支付成功') =>
  (_order: string, response?: PaymentResponse) =>
    toast(response?.msg || response?.message || defaultText)
/** If the user has already paid for this, shows that and returns true. */
export const isPaidFor = <T extends CheckoutArea>(area: T, order: OrderOf<T>, details: PurchaseDetails) =>
  isAlreadyPaid(purchaseOf(area, order, details), toastResponse())

/** `key` is the idempotency key. It is missing if the user pays in a payment app. */
export interface PaymentRequest {
  order: string
  key?: string
  password?: string
}
interface Options {
  makeOrder?(): Promise<string>
  askPassword?: AskPassword
  isProof?: boolean
}
/** Pays with the request that `send` makes, and shows the result. */
export async function payWithRequest(
  purchase: Purchase,
  payType: number,
  send: (payType: number, charge: PaymentRequest) => Promise<Body<PaymentInfo>>,
  { makeOrder = () => Promise.resolve(''), ...balance }: Options = {},
): Promise<PaymentResult> {
  const provider = providers[payType]
  async function loadPaymentData(order: string) {
    const { data } = await requireSuccess(send(payType, { order }))
    return (typeof data === 'object' && data?.payinfo) || data || ''
  }
  const charge = (order: string, key: string, password?: string) => send(payType, { order, key, password })
  const method: Method<string> = provider ? { provider, loadPaymentData } : { ...balance, charge }
  try {
    await payOnce(purchase, makeOrder, method, toastResponse(balance.isProof ? '提交成功' : undefined))
    return 'paid'
  } catch (error) {
    if (!isPaymentAppError(error)) return toastOutcome(error)
    toast('支付失败,请稍候再试', { icon: 'fail' })
    return 'failed'
  }
}

/** `prove` contains the URLs of pictures that prove a bank transfer. */
export const payNewOrder = (
  purchase: Purchase & { area: CheckoutArea },
  makeOrder: () => Promise<string>,
  payType: number,
  { prove, askPassword }: { prove?: string; askPassword?: AskPassword } = {},
) =>
  payWithRequest(
    purchase,
    payType,
    (payType, { order: orderNumber, key, password }) => {
      const data = { payType: String(payType), orderNumber, prove, password }
      return checkouts[purchase.area].pay(data as never, key) as Promise<Body<PaymentInfo>>
    },
    { makeOrder, askPassword, isProof: Boolean(prove) },
  )

export const payOrder = <T extends CheckoutArea>(
  area: T,
  order: OrderOf<T>,
  payType: number,
  { prove, askPassword, ...details }: PurchaseDetails & { prove?: string; askPassword?: AskPassword } = {},
) =>
  payNewOrder({ ...purchaseOf(area, order, details), area }, () => createOrder(area, order), payType, {
    prove,
    askPassword,
  })
