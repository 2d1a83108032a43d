import type { PayReply, PayType } from 'contract/lnq/orders'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import { requestPayment, type PaymentProvider } from '@/platform/payment'
import { getOrderById, goPay, refreshOrderStatus } from '@/utils/api-lnq'

/** Ways to pay, as orders name them. */
export const ALIPAY: PayType = 1
export const WECHAT_PAY: PayType = 2
export const COINS: PayType = 4
export const COINS_AND_ALIPAY: PayType = 5
export const COINS_AND_WECHAT: PayType = 6
/** Of a refused payment: too few coins; coins can't be used. */
export const [TOO_FEW, NO_COINS] = [5000, 9999]

/** What the payment app takes, of what the backend has prepared. Throws what is missing there. */
function orderIn({ payType, ...reply }: PayReply): { provider: PaymentProvider; order: string | object } {
  if (Number(payType) === ALIPAY || Number(payType) === COINS_AND_ALIPAY) {
    if (!reply.alipayString) throw { message: '支付参数错误' }
    return { provider: 'alipay', order: reply.alipayString }
  }
  if (Number(payType) !== WECHAT_PAY && Number(payType) !== COINS_AND_WECHAT) throw { message: '不支持的支付方式' }
  if (!reply.prepayId) throw { message: '支付参数错误' }
  const paySign = reply.paySign || reply.sign
  if (!paySign) throw { message: '支付参数不完整，请联系客服' }
  const order = {
    timeStamp: String(reply.timeStamp || Math.floor(Date.now() / 1000)),
    nonceStr: reply.nonceStr || Math.random().toString(36).slice(2),
    package: reply.package || reply.packageValue || `prepay_id=${reply.prepayId}`,
    signType: reply.signType || 'RSA',
    paySign,
  }
  return { provider: 'wxpay', order }
}

/** Charges an order; true when it was paid. Rejects with what the backend refused. */
export async function payDatingOrder(orderId: string, payType: PayType): Promise<boolean> {
  const { data, message } = await goPay(orderId, payType)
  if (payType === COINS) return true
  if (!data) throw { message }
  const { provider, order } = orderIn({ ...data, payType: data.payType ?? payType })
  try {
    await requestPayment(provider, order)
    return true
  } catch (failure) {
    const { errMsg = '' } = failure as { errMsg?: string }
    void toast(/cancel|取消/.test(errMsg) ? '已取消支付' : '支付失败')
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
