import type { Account, Ask, Business, Services } from 'contract'
import type { Area } from 'records/mini-apps'
import { succeeded } from '@/common/answers'
import { toast } from '@/platform/dialogs'
import type { PaymentProvider } from '@/platform/payment'
import type { Body, Numbers } from './client'
import { explain, isFromApp, isSettled, orderOnce, payOnce, type Outcome, type Wanted, type Way } from './purchases'
import { requset, requsetFrs, requsetVj } from './requset'

/** Where each area takes its orders, and by which path they are paid. */
const tills = {
  vj: {
    create: (data: Ask<Account['POST enterorder/createOrder']>) => requsetVj({ url: 'enterorder/createOrder', data }),
    pay: (data: Ask<Account['POST enterorder/payEnterOrder']>, numbers: Numbers) =>
      requsetVj({ url: 'enterorder/payEnterOrder', data, ...numbers }),
  },
  vq: {
    create: (data: Ask<Services['POST enterOrder/createOrder']>) => requset({ url: 'enterOrder/createOrder', data }),
    pay: (data: Ask<Services['POST enterOrder/payWaiterOrder']>, numbers: Numbers) =>
      requset({ url: 'enterOrder/payWaiterOrder', data, ...numbers }),
  },
  frs: {
    create: (data: Ask<Business['POST vaxienterorder/createOrder']>) =>
      requsetFrs({ url: 'vaxienterorder/createOrder', data }),
    pay: (data: Ask<Business['POST vaxienterorder/payEnterOrder']>, numbers: Numbers) =>
      requsetFrs({ url: 'vaxienterorder/payEnterOrder', data, ...numbers }),
  },
  dvq: {
    create: (data: Ask<Business['POST dvq/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'dvq/EnterOrder/createOrder', data }),
    pay: (data: Ask<Business['POST dvq/EnterOrder/payEnterOrder']>, numbers: Numbers) =>
      requsetFrs({ url: 'dvq/EnterOrder/payEnterOrder', data, ...numbers }),
  },
  zvra: {
    create: (data: Ask<Business['POST zvra/EnterOrder/createOrder']>) =>
      requsetFrs({ url: 'zvra/EnterOrder/createOrder', data }),
    pay: (data: Ask<Business['POST zvra/EnterOrder/payEnterOrder']>, numbers: Numbers) =>
      requsetFrs({ url: 'zvra/EnterOrder/payEnterOrder', data, ...numbers }),
  },
}
type Till = keyof typeof tills
/** What is bought. `money` is what the page shows: the backend sets the price, and refuses when this is another. */
type OrderOf<T extends Till> = Parameters<(typeof tills)[T]['create']>[0]

/** The ways of paying that lead through the platform; the other codes differ from area to area. */
export const WECHAT_PAY = 2
export const ALIPAY = 3
const providers: Record<number, PaymentProvider> = { [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/** The platform's way of paying as an order names it. */
export const wayOf = (payType: number) => String(payType) as '2' | '3'

/** What the platform's payment takes, or a field that holds it. The other ways of paying have paid with the answer. */
type PaymentInfo = string | { payinfo?: string | object } | null
/** Pictures that prove a transfer, and the digits for a balance. */
interface Proof {
  prove?: string
  password?: string
}

async function demand<T>(answer: Promise<Body<T>>): Promise<Body<T>> {
  const body = await answer
  if (!succeeded(body)) throw body
  return body
}
const getPayParams = (area: Till, orderNumber: string, payType: number, proof: Proof, numbers: Numbers) =>
  tills[area].pay({ payType: String(payType), orderNumber, ...proof } as never, numbers) as Promise<Body<PaymentInfo>>

/** What is ordered is known by its ids. */
const nameOf = ({ type, params = {} }: { type: string; params?: object }) =>
  JSON.stringify([type, ...Object.entries(params).filter(([field]) => /id$/i.test(field))])
/** An order says how it is paid, too, and when the page was opened: neither makes it another one. */
function termsOf({ params, ...order }: { params?: { payMethod?: string; startTime?: string; endTime?: string } }) {
  const { payMethod: _way, startTime = '', endTime: _end, ...terms } = params ?? {}
  return { ...order, ...terms, startTime: Date.parse(startTime.replace(' ', 'T')) > Date.now() && startTime }
}

/** `words` say what can be chosen of it, such as "3天". */
type More = Pick<Wanted, 'words' | 'isOwed'>
const wishFor = <T extends Till>(area: T, order: OrderOf<T>, { words = '', isOwed }: More = {}) => ({
  area,
  thing: nameOf(order),
  terms: termsOf(order as object),
  words: words && `${words} ¥${order.money}`,
  isOwed,
  ask: (order: string, numbers: Numbers) => demand(getPayParams(area, order, ALIPAY, {}, numbers)),
})

/** The number of the order for something: the one that was begun, or a new one. What it throws is for `explain`. */
export const orderAt = <T extends Till>(area: T, order: OrderOf<T>, more?: More): Promise<string> =>
  orderOnce({
    ...wishFor(area, order, more),
    make: async () => (await demand<string | null>(tills[area].create(order as never))).data ?? '',
  })

/** Asked before anyone transfers money for something: true, and told, when it has been paid in the meantime. */
export const isPaidFor = <T extends Till>(area: T, order: OrderOf<T>, more?: More) =>
  isSettled(wishFor(area, order, more))

/** How a backend is asked for a payment, with what opens the payer's balance. */
export type Charge = Numbers & Pick<Proof, 'password'>

/**
 * Pays what a path of its own takes the money for: a `thing` that can be paid once, or the number of its order. Every
 * failure has been told when it settles.
 */
export async function payBy(
  area: Area,
  thing: string,
  payType: number,
  ask: (payType: number, charge: Charge) => Promise<Body<PaymentInfo>>,
  { askPassword, isTransfer, ...wanted }: Pick<Way, 'askPassword' | 'isTransfer'> & Wanted = {},
): Promise<Outcome> {
  let words = ''
  const provider = providers[payType]
  async function charge(numbers: Numbers, password?: string) {
    const { data, msg, message } = await demand(ask(payType, { ...numbers, password }))
    words = msg || message
    return (typeof data === 'object' && data?.payinfo) || data || ''
  }
  try {
    const question = (_order: unknown, numbers: Numbers) => demand(ask(ALIPAY, numbers))
    await payOnce({ area, thing, ...wanted, ask: question }, { provider, askPassword, isTransfer, charge })
    toast((!provider && words) || '支付成功')
    return 'paid'
  } catch (failure) {
    if (!isFromApp(failure)) return explain(failure)
    toast('支付失败,请稍候再试', { icon: 'fail' })
    return 'failed'
  }
}

/** Pays an order that is there already. `prove` has pictures of a transfer. */
export function payAt(
  area: Till,
  order: string,
  payType: number,
  { prove, askPassword }: { prove?: string } & Pick<Way, 'askPassword'> = {},
): Promise<Outcome> {
  const charge = (payType: number, { password, ...numbers }: Charge) =>
    getPayParams(area, order, payType, { prove: prove && providers[payType] ? '' : prove, password }, numbers)
  return payBy(area, order, payType, charge, { askPassword, isTransfer: Boolean(prove) })
}

/** From an order to its outcome. Every failure has been told when it settles. */
export const payOrder = <T extends Till>(
  area: T,
  order: OrderOf<T>,
  payType: number,
  { prove, askPassword, ...more }: More & { prove?: string } & Pick<Way, 'askPassword'> = {},
): Promise<Outcome> =>
  orderAt(area, order, more).then((number) => payAt(area, number, payType, { prove, askPassword }), explain)
