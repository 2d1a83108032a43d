import type { PayReply, PayType } from 'contract/lnq/orders'
import { markReported } from '@/common/answers'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import type { PaymentProvider, Prepared } from '@/platform/payment'
import { getOrderById, goPay, refreshOrderStatus } from '@/utils/api-lnq'
import { isCancelled, isFromApp, payOnce, type Method, type Purchase } from '@/utils/purchases'

/** Payment methods in orders. */
export const ALIPAY: PayType = 1
export const WECHAT_PAY: PayType = 2
export const COINS: PayType = 4
export const COINS_AND_ALIPAY: PayType = 5
export const COINS_AND_WECHAT: PayType = 6
/** Error codes of a payment: not enough coins, and coins not allowed. */
export const [TOO_FEW, NO_COINS] = [5000, 9999]

const providers: Partial<Record<PayType, PaymentProvider>> = {
  [ALIPAY]: 'alipay',
  [COINS_AND_ALIPAY]: 'alipay',
  [WECHAT_PAY]: 'wxpay',
  [COINS_AND_WECHAT]: 'wxpay',
}
/** Returns what the payment app needs. Throws if something is missing. */
function billIn({ payType, ...reply }: PayReply): Prepared {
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

/** Pays an order, and gives the backend time to confirm it before `showSuccess`. Rejects with the backend's refusal. */
export async function payDatingOrder(
  purchase: Purchase,
  makeOrder: () => Promise<string>,
  payType: PayType,
  showSuccess: (order: string) => unknown,
): Promise<void> {
  const provider = providers[payType]
  async function bill(order: string) {
    const { data, message } = await goPay(order, payType)
    if (!data) throw { message }
    return billIn({ ...data, payType: data.payType ?? payType })
  }
  const charge = (order: string, key: string) => goPay(order, payType, { idempotencyKey: key })
  const method: Method<string> = provider ? { provider, bill } : { charge }
  try {
    await payOnce(purchase, makeOrder, method, async (order) => {
      await awaitPayment(order)
      await showSuccess(order)
    })
  } catch (error) {
    if (!isFromApp(error)) throw error
    toast(isCancelled(error) ? '已取消支付' : '支付失败')
    throw markReported({})
  }
}

const PAID = 2
/**
 * Returns whether an order is paid. If the backend hasn't heard from the payment service yet, it is asked to check
 * there.
 */
export async function isOrderPaid(orderId: string): Promise<boolean> {
  const { status, payStatus } = (await getOrderById(orderId)).data
  if (Number(payStatus) !== PAID) return Number(status) === PAID
  return Number((await refreshOrderStatus(orderId)).data?.status) === PAID
}

const [TRIES, PAUSE] = [10, 2000]
/** Waits until the backend has noticed a payment, for about 20 s. */
async function awaitPayment(orderId: string) {
  showLoading('验证支付状态...')
  await refreshOrderStatus(orderId).catch(() => undefined)
  for (let tries = 1; tries <= TRIES; tries++) {
    if (await isOrderPaid(orderId).catch(() => false)) break
    await new Promise((resolve) => setTimeout(resolve, PAUSE))
  }
  hideLoading()
}

/**
 * Opens the page that confirms a payment. All other pages are closed, so users can't return to the finished payment.
 */
export const celebratePayment = () => reLaunch('/pages-lnq/mine/authentication/success')
