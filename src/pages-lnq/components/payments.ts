import type { PayReply, PayType } from 'contract/lnq/orders'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import type { PaymentProvider, Prepared } from '@/platform/payment'
import { getOrderById, goPay, refreshOrderStatus } from '@/utils/api-lnq'
import type { Numbers } from '@/utils/client'
import { explain, isFromApp, isSettled, orderOnce, payOnce, settledBy, type Wanted } from '@/utils/purchases'

/** Ways to pay, as orders name them. */
export const ALIPAY: PayType = 1
export const WECHAT_PAY: PayType = 2
export const COINS: PayType = 4
export const COINS_AND_ALIPAY: PayType = 5
export const COINS_AND_WECHAT: PayType = 6
/** Of a refused payment: too few coins; coins can't be used. */
export const [TOO_FEW, NO_COINS] = [5000, 9999]

const providers: Partial<Record<PayType, PaymentProvider>> = {
  [ALIPAY]: 'alipay',
  [COINS_AND_ALIPAY]: 'alipay',
  [WECHAT_PAY]: 'wxpay',
  [COINS_AND_WECHAT]: 'wxpay',
}
/** What the payment app takes, of what the backend has prepared. Throws what is missing there. */
function orderIn({ payType, ...reply }: PayReply): Prepared {
  const provider = providers[Number(payType) as PayType]
  if (!provider) throw { message: '不支持的支付方式' }
  if (!(provider === 'alipay' ? reply.alipayString : reply.prepayId)) throw { message: '支付参数错误' }
  if (provider === 'alipay') return reply.alipayString!
  const paySign = reply.paySign || reply.sign
  if (!paySign) throw { message: '支付参数不完整，请联系客服' }
  return {
    timeStamp: String(reply.timeStamp || Math.floor(Date.now() / 1000)),
    nonceStr: reply.nonceStr || Math.random().toString(36).slice(2),
    package: reply.package || reply.packageValue || `prepay_id=${reply.prepayId}`,
    signType: reply.signType || 'RSA',
    paySign,
  }
}

const ask = (order: string, numbers: Numbers) => goPay(order, ALIPAY, numbers)
/** The order for something, made once: a payment that got no answer is asked about before. Rejects like `payDatingOrder`. */
export const datingOrder = (thing: string, wanted: Wanted<string>, make: () => Promise<string>): Promise<string> =>
  orderOnce({ area: 'lnq', thing, ...wanted, make, ask })
/** Asked before anyone transfers money for an order: true, and told, when it has been paid in the meantime. */
export const isDatingPaid = (orderId: string): Promise<boolean> => isSettled({ area: 'lnq', thing: orderId, ask })

/** Charges an order; true when it is paid, now or by an earlier try. Rejects with what the backend refused. */
export async function payDatingOrder(orderId: string, payType: PayType): Promise<boolean> {
  async function charge(numbers: Numbers) {
    const { data, message } = await goPay(orderId, payType, numbers)
    if (payType === COINS) return ''
    if (!data) throw { message }
    return orderIn({ ...data, payType: data.payType ?? payType })
  }
  try {
    await payOnce({ area: 'lnq', thing: orderId, ask }, { provider: providers[payType], charge })
    return true
  } catch (failure) {
    if (settledBy(failure)) return explain(failure) === 'paid'
    if (!isFromApp(failure)) throw failure
    toast(/cancel|取消/.test((failure as { errMsg: string }).errMsg) ? '已取消支付' : '支付失败')
    return false
  }
}

const PAID = 2
/** Whether the backend knows of the payment. Where it waits for the payment service, it is made to ask there. */
export async function isOrderPaid(orderId: string): Promise<boolean> {
  const { status, payStatus } = (await getOrderById(orderId)).data
  if (Number(payStatus) !== PAID) return Number(status) === PAID
  return Number((await refreshOrderStatus(orderId)).data?.status) === PAID
}

const [TRIES, PAUSE] = [10, 2000]
/** Waits until the backend has heard of a payment, but not for ever. */
export async function awaitPayment(orderId: string) {
  showLoading('验证支付状态...')
  await refreshOrderStatus(orderId).catch(() => undefined)
  for (let tries = 1; tries <= TRIES; tries++) {
    if (await isOrderPaid(orderId).catch(() => false)) break
    await new Promise((resolve) => setTimeout(resolve, PAUSE))
  }
  hideLoading()
}

/** Nobody comes back to a cashier that has done its work. */
export const celebratePayment = () => reLaunch('/pages-lnq/mine/authentication/success')
