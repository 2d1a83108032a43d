/*
 * Takes a payment from choosing a method to showing its outcome. The wallet is charged through the
 * backend after a password, while WeChat Pay, Alipay and Apple are paid in their apps. App
 * payments are stored before the app gets its data and stay stored until the backend has credited
 * them. For this reason payChildren reports stored payments both before a new payment and after a
 * successful one.
 */
import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { askPayPassword } from '@/components/pay/askPayPassword'
import type { PayMethod } from '@/components/pay/methods'
import { toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import {
  isCancelled,
  isPaymentAppError,
  requirePassword,
  payOnce,
  toastOutcome,
  type Method,
  type PaymentResult,
  type Purchase,
} from '@/utils/purchases'
import { request } from '@/utils/request-pmz'
import { APPLE, appleProductFor } from './apple'
import { AD_TOP_UP, isCredited, reportPayments, storePayment, TOP_UP, type PaidOrder } from './stored-payments'

/**
 * These codes serve as the payType argument, as paymentMode in requests and as keys of
 * appPayments.
 */
export const [WECHAT_PAY, ALIPAY, WALLET] = [1, 2, 3] as const
export const methods: PayMethod[] = [
  { code: WALLET, text: '钱包', icon: '/pages-vq/static/article/yue.png' },
  { code: WECHAT_PAY, text: '微信', icon: '/pages-pmz/static/weixin.png' },
  { code: ALIPAY, text: '支付宝', icon: '/pages-pmz/static/zhifubao.png' },
]

/**
 * Copies the wallet's entry instead of changing it, so the shared methods list keeps its plain
 * text.
 */
export const methodsWithBalance = (balance: string): PayMethod[] =>
  methods.map((method) =>
    method.code === WALLET ? { ...method, text: `${method.text}\u00a0\u00a0${balance}` } : method,
  )
/** Returns `undefined` if the request fails. */
export async function loadWalletBalance(): Promise<string | undefined> {
  const response = await request(pmzApi.GetUser, {}, 'GET', { quiet: true }).catch(() => undefined)
  // An account without a balance gives "0", which differs from the undefined of a failed request.
  return response && String(response.data.balance ?? 0)
}

const BALANCE_TOO_LOW = '91003'

export interface ChildrenPurchase extends Pick<Purchase, 'thing' | 'choice' | 'label' | 'isBill'> {
  type: OrderType
  /** In yuan. */
  money: string
  coinNum?: string
  /**
   * Must resolve to the order's id. With the wallet it is called only after the password has been
   * entered.
   */
  makeOrder(): Promise<string>
  /** Deletes an order for which the balance is too low. */
  dropOrder?(id: string): Promise<unknown>
}

/** Returns `null` if the balance is too low or the user enters no pay password. */
async function askWalletPassword(money: string) {
  const { data: user } = await request(pmzApi.GetUser, {})
  // Compared as numbers because text would sort "9.5" after "10". A balance equal to the price is
  // enough.
  if (Number(user.balance) < Number(money)) return (toast('当前余额不足!'), null)
  return askPayPassword({ isSet: Boolean(user.paymentCode), amount: money })
}

const quiet = { quiet: true }
async function wechatBill(order: PaidOrder) {
  const payment = { ...order, paymentMode: WECHAT_PAY }
  const { data } = await request(pmzApi.pmzUserOrdergotoAppPay, payment, 'POST', quiet)
  const bill = {
    appid: data.appId,
    partnerid: data.partnerId,
    prepayid: data.prepayId,
    package: 'Sign=WXPay',
    noncestr: data.nonceStr,
    timestamp: data.timeStamp,
    sign: data.paySign,
  }
  // Stored before the data is returned, so a payment whose outcome gets lost can still be
  // reported. The bill lets reportPayment ask whether it was paid at all.
  storePayment(order, bill)
  return bill
}
async function alipayBill(order: PaidOrder) {
  const payment = { ...order, paymentMode: ALIPAY }
  const { orderStr } = (await request(pmzApi.getModelOrderInfoSign, payment, 'POST', quiet)).data
  storePayment(order, orderStr)
  return orderStr
}
/**
 * Needs no backend request. It is stored without a bill, so reportPayment looks for Apple's
 * receipt instead.
 */
function appleBill(order: PaidOrder) {
  storePayment(order)
  return Promise.resolve(appleProductFor(order.money, order.orderId))
}

/** Pays and shows the outcome. Calls `onPaid` before the success message. */
export async function payChildren(
  { type, money, coinNum, makeOrder, dropOrder, ...purchase }: ChildrenPurchase,
  payType: number,
  onPaid?: (orderId: string) => void,
): Promise<PaymentResult> {
  // Set by createOrder and read by charge, so an order must be created in this call before the
  // wallet can be charged.
  let password: string | undefined
  async function createOrder(): Promise<PaidOrder> {
    // Ask for the password before creating the order, as the user may cancel.
    if (payType === WALLET) password = await requirePassword(() => askWalletPassword(money))
    return { money, orderId: await makeOrder(), type, coinNum, paymentMode: payType as PaymentMode }
  }
  async function charge(order: PaidOrder, key: string) {
    const payment = { ...order, paymentMode: WALLET, payPassword: password! }
    const response = await request(pmzApi.pmzUserOrderbalancePay, payment, 'POST', { ...quiet, idempotencyKey: key })
    // The balance was checked before the password, but may have dropped since. The response is
    // returned in either case, so payOnce still sees the code.
    if (String(response.data?.code) === BALANCE_TOO_LOW) await dropOrder?.(order.orderId)
    return response
  }
  // A payType without an entry here, such as WALLET, falls back to charge.
  const appPayments: Record<number, Method<PaidOrder>> = {
    [WECHAT_PAY]: { provider: 'wxpay', loadPaymentData: wechatBill },
    [ALIPAY]: { provider: 'alipay', loadPaymentData: alipayBill },
    [APPLE]: { provider: 'appleiap', loadPaymentData: appleBill },
  }
  async function showSuccess(order: PaidOrder) {
    onPaid?.(order.orderId)
    // Wallet payments are never stored, so there is nothing to report.
    if (order.paymentMode === WALLET) return toast('购买成功')
    // Replaces the stored entry with one that has no bill. Having succeeded, the payment then
    // skips the check for unpaid bills and goes straight to being credited.
    storePayment(order)
    await reportPayments()
    const isTopUp = order.paymentMode === APPLE || type === TOP_UP || type === AD_TOP_UP
    // Failed reports don't throw, so the outcome is read from storage: once credited, the order is
    // no longer there.
    if (isCredited(order)) toast(isTopUp ? '充值成功' : '支付成功!')
    else toast(order.paymentMode === APPLE ? '付款成功，稍后自动到账' : '支付结果确认中，请稍后查看')
  }
  await reportPayments()
  try {
    await payOnce({ area: 'pmz', ...purchase }, createOrder, appPayments[payType] ?? { charge }, showSuccess)
    return 'paid'
  } catch (error) {
    // Errors from outside the payment app get their message and result from toastOutcome. A
    // cancelled app payment returns "failed" too, and its stored entry is left for a later
    // reportPayments to settle.
    if (!isPaymentAppError(error)) return toastOutcome(error)
    toast(isCancelled(error) ? '取消支付' : '支付失败')
    return 'failed'
  }
}
