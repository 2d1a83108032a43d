import { succeeded, tellFailure } from '@/common/answers'
import { onSessionEnd } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { requestPayment, type PaymentProvider } from '@/platform/payment'
import type { Body } from './client'
import { requset, requsetFrs, requsetVj } from './requset'

/** What is bought, as each mini-app's own table of `type` tells. */
interface EnterOrder {
  /** What the page shows. The backend sets the price, and refuses when this is another. */
  money: number | string
  role: string
  type: string
  params: object
}

/** Where each area takes its orders. */
const tills = {
  vj: { request: requsetVj, path: 'enterorder/', pay: 'payEnterOrder' },
  vq: { request: requset, path: 'enterOrder/', pay: 'payWaiterOrder' },
  frs: { request: requsetFrs, path: 'vaxienterorder/', pay: 'payEnterOrder' },
  dvq: { request: requsetFrs, path: 'dvq/EnterOrder/', pay: 'payEnterOrder' },
  zvra: { request: requsetFrs, path: 'zvra/EnterOrder/', pay: 'payEnterOrder' },
}
type Till = keyof typeof tills

/** The ways of paying that lead through the platform; the other codes differ from area to area. */
export const WECHAT_PAY = 2
export const ALIPAY = 3
const providers: Record<number, PaymentProvider> = { [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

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
const createOrder = async (area: Till, order: EnterOrder) =>
  (await demand(tills[area].request<string>({ url: tills[area].path + 'createOrder', data: order }))).data

/** What some ways of paying need: the pay password for a balance, pictures that prove a transfer. */
interface Proof {
  password?: string
  prove?: string
}
const getPayParams = (area: Till, orderNumber: string, payType: number, proof: Proof) =>
  demand(
    tills[area].request<PaymentInfo>({
      url: tills[area].path + tills[area].pay,
      data: { payType: String(payType), orderNumber, ...proof },
    }),
  )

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
  tellFailure(refusal as Partial<Body>)
  if (map?.money) return { newPrice: String(map.money) }
  // The payment had gone through before, only its answer was lost.
  return (msg || message)?.includes('已支付') ? 'paid' : 'failed'
}

/** Pays what a path of its own takes the money for. Every failure has been told when it settles. */
export const payBy = (payType: number, ask: () => Promise<Body<PaymentInfo>>): Promise<Outcome> =>
  finish(demand(ask()), payType).catch(explain)

/** From an order to its outcome. Every failure has been told when it settles. */
export async function payOrder(area: Till, order: EnterOrder, payType: number, proof: Proof = {}): Promise<Outcome> {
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
