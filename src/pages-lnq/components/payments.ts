/*
 * Pays orders through a payment app or with coins, and asks the backend whether an order has been
 * paid. The pay type decides the way: types with a provider get payment data from `goPay`, which
 * `paymentDataOf` checks and converts, while the others are charged by the `goPay` request itself.
 * `payOnce` receives the chosen method and a callback that polls the order through
 * `waitForPayment`, unless a response came along, and then hands the outcome to `showResult`.
 */
import type { PaymentParameters, PayType } from 'contract/lnq/orders'
import { markReported } from '@/common/responses'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import type { PaymentProvider, PaymentData } from '@/platform/payment'
import { getOrderById, goPay, refreshOrderStatus } from '@/utils/api-lnq'
import { isCancelled, isPaymentAppError, payOnce, UNCONFIRMED, type Method, type Purchase } from '@/utils/purchases'

/** The backend's codes for payment methods. */
export const ALIPAY: PayType = 1
export const WECHAT_PAY: PayType = 2
export const COINS: PayType = 4
export const COINS_AND_ALIPAY: PayType = 5
export const COINS_AND_WECHAT: PayType = 6
/** The backend's error codes for payments with coins. */
export const [NOT_ENOUGH_COINS, COINS_NOT_ALLOWED] = [5000, 9999]

/**
 * `COINS` has no entry, and `payDatingOrder` charges types without a provider directly.
 */
const providers: Partial<Record<PayType, PaymentProvider>> = {
  [ALIPAY]: 'alipay',
  [COINS_AND_ALIPAY]: 'alipay',
  [WECHAT_PAY]: 'wxpay',
  [COINS_AND_WECHAT]: 'wxpay',
}
function paymentDataOf({ payType, ...response }: PaymentParameters): PaymentData {
  const provider = providers[Number(payType) as PayType]
  // Without this check, an unknown type would fall through to the WeChat branch below.
  if (!provider) throw { message: '不支持的支付方式' }
  if (!(provider === 'alipay' ? response.alipayString : response.prepayId)) throw { message: '支付参数错误' }
  if (provider === 'alipay') return response.alipayString!
  const paySign = response.paySign || response.sign
  if (!paySign) throw { message: '支付参数不完整，请联系客服' }
  return {
    timeStamp: String(response.timeStamp || Math.floor(Date.now() / 1000)),
    nonceStr: response.nonceStr || Math.random().toString(36).slice(2),
    package: response.package || response.packageValue || `prepay_id=${response.prepayId}`,
    signType: response.signType || 'RSA',
    paySign,
  }
}

/** Pays an order. Calls `showResult` once the backend confirms the payment, or after about 20 s. */
export async function payDatingOrder(
  purchase: Purchase,
  makeOrder: () => Promise<string>,
  payType: PayType,
  showResult: (order: string, isConfirmed: boolean) => unknown,
): Promise<void> {
  const provider = providers[payType]
  async function loadPaymentData(order: string) {
    const { data, message } = await goPay(order, payType)
    if (!data) throw { message }
    // An answer without a pay type falls back to the requested one, or `paymentDataOf` would find
    // no provider.
    return paymentDataOf({ ...data, payType: data.payType ?? payType })
  }
  const charge = (order: string, key: string) => goPay(order, payType, { idempotencyKey: key })
  const method: Method<string> = provider ? { provider, loadPaymentData } : { charge }
  try {
    await payOnce(purchase, makeOrder, method, async (order, response) => {
      // If the user pays only with coins, the backend's response is the confirmation.
      const isConfirmed = Boolean(response) || (await waitForPayment(order))
      await showResult(order, isConfirmed)
      return isConfirmed || UNCONFIRMED
    })
  } catch (error) {
    // Only errors from the payment app get a toast here. Both kinds still reject the promise, so
    // callers can't mistake a cancelled payment for a finished one.
    if (!isPaymentAppError(error)) throw error
    toast(isCancelled(error) ? '已取消支付' : '支付失败')
    throw markReported({})
  }
}

const PAID = 2
/** If `payStatus` is 2, the backend has to check the payment with the payment service first. */
export async function isOrderPaid(orderId: string): Promise<boolean> {
  const { status, payStatus } = (await getOrderById(orderId)).data
  // With `payStatus` 1 and `status` 2, the order counts as paid without a further request. A
  // missing value becomes NaN and counts as unpaid.
  if (Number(payStatus) !== PAID) return Number(status) === PAID
  return Number((await refreshOrderStatus(orderId)).data?.status) === PAID
}

const [MAX_CHECKS, CHECK_INTERVAL_MS] = [10, 2000]
async function waitForPayment(orderId: string): Promise<boolean> {
  showLoading('验证支付状态...')
  try {
    await refreshOrderStatus(orderId).catch(() => undefined)
    for (let checks = 1; checks <= MAX_CHECKS; checks++) {
      // A failed request counts as not paid yet, so a short loss of connection doesn't end the
      // polling. Ten waits of 2000 ms make up the 20 s.
      if (await isOrderPaid(orderId).catch(() => false)) return true
      await new Promise((resolve) => setTimeout(resolve, CHECK_INTERVAL_MS))
    }
    return false
  } finally {
    hideLoading()
  }
}

/** Closes all other pages, so that users can't return to the finished payment. */
export const openPaymentResult = (orderId: string, isConfirmed: boolean) =>
  reLaunch('/pages-lnq/mine/authentication/success', isConfirmed ? {} : { orderId })
