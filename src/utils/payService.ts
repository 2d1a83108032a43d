import type { Account, Ask, Business, Services } from 'contract'
import { succeeded, tellFailure } from '@/common/answers'
import { onSessionEnd } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { requestPayment, type PaymentProvider } from '@/platform/payment'
import type { Body } from './client'
import { requset, requsetFrs, requsetVj } from './requset'

/** Where each area takes its orders, and by which path they are paid. */
const tills = {
  vj: {
    create: (data: Ask<Account['POST enterorder/createOrder']>) => requsetVj({ url: 'enterorder/createOrder', data }),
    pay: (data: Ask<Account['POST enterorder/payEnterOrder']>) => requsetVj({ url: 'enterorder/payEnterOrder', data }),
  },
  vq: {
    create: (data: Ask<Services['POST enterOrder/createOrder']>) => requset({ url: 'enterOrder/createOrder', data }),
    pay: (data: Ask<Services['POST enterOrder/payWaiterOrder']>) => requset({ url: 'enterOrder/payWaiterOrder', data }),
  },
  frs: {
    create: (data: Ask<Business['POST vaxienterorder/createOrder']>) =>
      requsetFrs({ url: 'vaxienterorder/createOrder', data }),
    pay: (data: Ask<Business['POST vaxienterorder/payEnterOrder']>) =>
      requsetFrs({ url: 'vaxienterorder/payEnterOrder', data }),
  },
  dvq: {
    create: (data: Ask<Business['POST dvq/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'dvq/EnterOrder/createOrder', data }),
    pay: (data: Ask<Business['POST dvq/EnterOrder/payEnterOrder']>) =>
      requsetFrs({ url: 'dvq/EnterOrder/payEnterOrder', data }),
  },
  zvra: {
    create: (data: Ask<Business['POST zvra/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'zvra/EnterOrder/createOrder', data }),
    pay: (data: Ask<Business['POST zvra/EnterOrder/payEnterOrder']>) =>
      requsetFrs({ url: 'zvra/EnterOrder/payEnterOrder', data }),
  },
}
type Till = keyof typeof tills
/** What is bought. `money` is what the page shows: the backend sets the price, and refuses when this is another. */
type OrderOf<Area extends Till> = Parameters<(typeof tills)[Area]['create']>[0]

/** The ways of paying that lead through the platform; the other codes differ from area to area. */
export const WECHAT_PAY = 2
export const ALIPAY = 3
const providers: Record<number, PaymentProvider> = { [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/** The platform's way of paying as an order names it. */
export const wayOf = (payType: number) => String(payType) as '2' | '3'

/** How a payment ended, which has been told. With a new price nothing was charged: the page shows it before it asks again. */
export type Outcome = 'paid' | 'failed' | { newPrice: string }

/** What the platform's payment takes, or a field that holds it. The other ways of paying have paid with the answer. */
type PaymentInfo = string | { payinfo?: string | object } | null

/** Orders without a known end. Paying once more for the same thing goes on with them, so that nobody pays twice. */
const begun = new Map<string, string>()
onSessionEnd(() => begun.clear())

async function demand<T>(answer: Promise<Body<T>>): Promise<Body<T>> {
  const body = await answer
  if (!succeeded(body)) throw body
  return body
}

/** Gives the number of the new order. */
const createOrder = async <Area extends Till>(area: Area, order: OrderOf<Area>) =>
  (await demand<string | null>(tills[area].create(order as never))).data ?? ''

/** What some ways of paying need: the pay password for a balance, pictures that prove a transfer. */
interface Proof {
  password?: string
  prove?: string
}
const getPayParams = (area: Till, orderNumber: string, payType: number, proof: Proof) =>
  demand<PaymentInfo>(tills[area].pay({ payType: String(payType), orderNumber, ...proof } as never))

/** Runs the platform's payment and says how it went; true when it was paid. */
async function startPay(provider: PaymentProvider, info: string | object): Promise<boolean> {
  const isPaid = await requestPayment(provider, info)
    .then(() => true)
    .catch(() => false)
  if (isPaid) void toast('支付成功')
  else void toast('支付失败,请稍候再试', { icon: 'fail' })
  return isPaid
}

async function finish(answer: Promise<Body<PaymentInfo>>, payType: number): Promise<Outcome> {
  const { data, msg, message } = await answer
  const provider = providers[payType]
  const info = (typeof data === 'object' && data?.payinfo) || data
  if (provider) return (await startPay(provider, info ?? '')) ? 'paid' : 'failed'
  void toast(msg || message || '支付成功')
  return 'paid'
}
/** Tells why nothing was paid. */
export function explain(refusal: unknown): Outcome {
  const { msg, message, map } = refusal as Partial<Body>
  tellFailure(refusal)
  if (map?.money) return { newPrice: String(map.money) }
  // The payment had gone through before, only its answer was lost.
  return (msg || message)?.includes('已支付') ? 'paid' : 'failed'
}

/** Pays what a path of its own takes the money for. Every failure has been told when it settles. */
export const payBy = (payType: number, ask: () => Promise<Body<PaymentInfo>>): Promise<Outcome> =>
  finish(demand(ask()), payType).catch(explain)

/** From an order to its outcome. Every failure has been told when it settles. */
export async function payOrder<Area extends Till>(
  area: Area,
  order: OrderOf<Area>,
  payType: number,
  proof: Proof = {},
): Promise<Outcome> {
  const thing = JSON.stringify([area, order])
  try {
    const number = begun.get(thing) ?? (await createOrder(area, order))
    begun.set(thing, number)
    const outcome = await finish(getPayParams(area, number, payType, proof), payType)
    if (outcome === 'paid') begun.delete(thing)
    return outcome
  } catch (refusal) {
    if ((refusal as Partial<Body>).code !== undefined) begun.delete(thing)
    return explain(refusal)
  }
}
