import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { askPayPassword } from '@/components/pay/askPayPassword'
import type { PayMethod } from '@/components/pay/methods'
import { reasonOf, tellFailure } from '@/common/answers'
import { toast } from '@/platform/dialogs'
import { requestPayment } from '@/platform/payment'
import { pmzApi } from '@/utils/api-pmz'
import type { Outcome } from '@/utils/purchases'
import { request } from '@/utils/request-pmz'
import { APPLE, payApple } from './apple'
import { AD_TOP_UP, settle, TOP_UP, type Order } from './paid'

export const [WECHAT_PAY, ALIPAY, WALLET] = [1, 2, 3] as const
/** The ways to pay, as the children's backend counts them. */
export const methods: PayMethod[] = [
  { code: WALLET, text: '钱包', icon: '/pages-vq/static/article/yue.png' },
  { code: WECHAT_PAY, text: '微信', icon: '/pages-pmz/static/weixin.png' },
  { code: ALIPAY, text: '支付宝', icon: '/pages-pmz/static/zhifubao.png' },
]

const [TOO_LITTLE, WRONG_PASSWORD] = ['91003', '91004']

/** The order is made when nothing else is missing. */
async function payFromWallet(money: string, makeOrder: () => Promise<Order>): Promise<Outcome | void> {
  const { data: user } = await request(pmzApi.GetUser, {})
  if (Number(user.balance) < Number(money)) return void toast('当前余额不足!')
  const payPassword = await askPayPassword({ isSet: Boolean(user.paymentCode), amount: money })
  if (!payPassword) return
  const order = await makeOrder()
  const { data } = await request(pmzApi.pmzUserOrderbalancePay, { ...order, paymentMode: WALLET, payPassword }, 'POST')
  if ([TOO_LITTLE, WRONG_PASSWORD].includes(String(data?.code))) return void toast(data.msg)
  void toast('购买成功')
  return 'paid'
}

/**
 * Makes one order for each way and price: who got no answer and pays again goes on with the same one, and never pays
 * twice.
 */
export function oncePerPrice(makeOrder: (payType: number, money: string) => Promise<string>) {
  const made = new Map<string, string>()
  return async (payType: number, money: string) => {
    const key = `${payType} ${money}`
    const id = made.get(key) ?? (await makeOrder(payType, money))
    made.set(key, id)
    return id
  }
}

/** Makes an order and pays it in the chosen way. Every failure has been told when it settles. */
export async function payChildren(
  type: OrderType,
  payType: number,
  money: string,
  makeOrder: () => Promise<string>,
  coinNum?: string,
): Promise<Outcome | void> {
  try {
    const placeOrder = async () => ({ money, orderId: await makeOrder(), type, coinNum })
    if (payType === WALLET) return await payFromWallet(money, placeOrder)
    const order = await placeOrder()
    const isTopUp = type === TOP_UP || type === AD_TOP_UP
    if (payType === APPLE) {
      const receipt = await payApple(money)
      const isKnown = await settle({ order: { ...order, paymentMode: APPLE }, receipt })
      void toast(isKnown ? '充值成功' : '付款成功，稍后自动到账')
      return 'paid'
    }
    const paymentMode = payType as Extract<PaymentMode, 1 | 2>
    if (paymentMode === WECHAT_PAY) {
      const { data } = await request(pmzApi.pmzUserOrdergotoAppPay, { ...order, paymentMode }, 'POST')
      await requestPayment('wxpay', {
        appid: data.appId,
        partnerid: data.partnerId,
        prepayid: data.prepayId,
        package: 'Sign=WXPay',
        noncestr: data.nonceStr,
        timestamp: data.timeStamp,
        sign: data.paySign,
      })
    } else {
      const { data } = await request(pmzApi.getModelOrderInfoSign, { ...order, paymentMode }, 'POST')
      await requestPayment('alipay', data.orderStr)
    }
    // It is paid by now, whatever becomes of this call.
    const isSettled = await settle({ order: { ...order, paymentMode } })
    void toast(isSettled ? (isTopUp ? '充值成功' : '支付成功!') : '支付结果确认中，请稍后查看')
    return 'paid'
  } catch (failure) {
    const { errMsg } = failure as { errMsg?: string }
    if (errMsg?.startsWith('requestPayment')) void toast(errMsg.includes('cancel') ? '取消支付' : '支付失败')
    else tellFailure(failure)
    // The payment had gone through before, only its answer was lost.
    if (reasonOf(failure).includes('已支付')) return 'paid'
    const newPrice = /价格已变为([\d.]+)元/.exec(reasonOf(failure))?.[1]
    return newPrice ? { newPrice } : 'failed'
  }
}
