import type { OrderType, PaymentMode } from 'contract/pmz/payments'
import { askPayPassword } from '@/components/pay/askPayPassword'
import type { PayMethod } from '@/components/pay/methods'
import { toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import {
  digitsOf,
  explain,
  isFromApp,
  orderOnce,
  payOnce,
  settledBy,
  type AskPassword,
  type Correction,
  type Outcome,
  type Way,
} from '@/utils/purchases'
import type { Numbers } from '@/utils/client'
import { request } from '@/utils/request-pmz'
import { APPLE, productFor } from './apple'
import { AD_TOP_UP, isTold, keepPaid, tellPaid, TOP_UP, type Order } from './paid'

export const [WECHAT_PAY, ALIPAY, WALLET] = [1, 2, 3] as const
/** The ways to pay, as the children's backend counts them. */
export const methods: PayMethod[] = [
  { code: WALLET, text: '钱包', icon: '/pages-vq/static/article/yue.png' },
  { code: WECHAT_PAY, text: '微信', icon: '/pages-pmz/static/weixin.png' },
  { code: ALIPAY, text: '支付宝', icon: '/pages-pmz/static/zhifubao.png' },
]

/** The same ways, and beside the wallet what is in it: an empty text until that is known. */
export const methodsWith = (balance: string): PayMethod[] =>
  methods.map((method) =>
    method.code === WALLET ? { ...method, text: `${method.text}\u00a0\u00a0${balance}` } : method,
  )
/** Nothing when it can't be told now. */
export async function readWallet(): Promise<string | undefined> {
  const answer = await request(pmzApi.GetUser, {}, 'GET', { quiet: true }).catch(() => undefined)
  return answer && String(answer.data.balance ?? 0)
}

const [TOO_LITTLE, WRONG_PASSWORD] = ['91003', '91004']

const quiet = { quiet: true }

export interface Purchase {
  type: OrderType
  /** What is bought, as a payment that got no answer is found by it again. */
  thing: string
  /** In yuan. */
  money: string
  /** How many coins are bought. */
  coinNum?: string
  /** What of it can be changed between two tries, if anything, and the same in words. */
  terms?: object
  words?: string
  correction?: Correction<string>
  makeOrder(): Promise<string>
  /** The wallet didn't reach. */
  dropOrder?(id: string): Promise<unknown>
}

/** Opens the wallet when there is enough in it. */
async function askWallet(money: string) {
  const { data: user } = await request(pmzApi.GetUser, {})
  if (Number(user.balance) < Number(money)) return (toast('当前余额不足!'), null)
  return askPayPassword({ isSet: Boolean(user.paymentCode), amount: money })
}

const signed = (order: Order, numbers: Numbers) =>
  request(pmzApi.getModelOrderInfoSign, { ...order, paymentMode: ALIPAY }, 'POST', { ...quiet, ...numbers })
const prepared = async (order: Order, numbers: Numbers) => {
  const payment = { ...order, paymentMode: WECHAT_PAY }
  const { data } = await request(pmzApi.pmzUserOrdergotoAppPay, payment, 'POST', { ...quiet, ...numbers })
  return {
    appid: data.appId,
    partnerid: data.partnerId,
    prepayid: data.prepayId,
    package: 'Sign=WXPay',
    noncestr: data.nonceStr,
    timestamp: data.timeStamp,
    sign: data.paySign,
  }
}
function wayOf(payType: number, order: Order, askPassword: AskPassword, { dropOrder }: Purchase): Way {
  if (payType === WECHAT_PAY) return { provider: 'wxpay', charge: (numbers) => prepared(order, numbers) }
  if (payType === ALIPAY)
    return { provider: 'alipay', charge: async (numbers) => (await signed(order, numbers)).data.orderStr }
  if (payType === APPLE) {
    keepPaid({ ...order, paymentMode: APPLE })
    return { provider: 'appleiap', charge: async () => productFor(order.money, order.orderId) }
  }
  async function charge(numbers: Numbers, payPassword = '') {
    const payment = { ...order, paymentMode: WALLET, payPassword }
    const { data } = await request(pmzApi.pmzUserOrderbalancePay, payment, 'POST', { ...quiet, ...numbers })
    const code = String(data?.code)
    if (code === TOO_LITTLE) await dropOrder?.(order.orderId)
    if (code === TOO_LITTLE || code === WRONG_PASSWORD) throw data
    return ''
  }
  return { askPassword, charge }
}

/**
 * Pays for something in the chosen way, by the order that was begun for it or by a new one. Every failure has been told
 * when it settles. `paid` hears which order it was.
 */
export async function payChildren(
  purchase: Purchase,
  payType: number,
  paid?: (orderId: string) => void,
): Promise<Outcome> {
  const { type, thing, money, coinNum, terms, words: what = '', correction, makeOrder } = purchase
  const known = { area: 'pmz', thing } as const
  const orderOf = (orderId: string): Order => ({ money, orderId, type, coinNum })
  let order = orderOf('')
  let digits: string | null | undefined
  const askPassword = async () => (digits ??= await askWallet(money))
  /** Nothing is ordered for a wallet that stays closed. */
  async function make() {
    if (payType === WALLET) await digitsOf(askPassword)
    return makeOrder()
  }
  let words = payType === APPLE || type === TOP_UP || type === AD_TOP_UP ? '充值成功' : '支付成功!'
  await tellPaid()
  try {
    const ask = (id: string, numbers: Numbers) => signed(orderOf(id), numbers)
    const wanted = { terms: { ...terms, money }, words: what && `${what} ¥${money}`, correction }
    order = orderOf(await orderOnce({ ...known, ...wanted, make, ask }))
    await payOnce({ ...known, thing: order.orderId, ask }, wayOf(payType, order, askPassword, purchase))
    if (payType === WALLET) {
      toast('购买成功')
      paid?.(order.orderId)
      return 'paid'
    }
  } catch (failure) {
    const settled = settledBy(failure)
    if (isFromApp(failure)) {
      toast((failure as { errMsg: string }).errMsg.includes('cancel') ? '取消支付' : '支付失败')
      return 'failed'
    }
    if (!settled) return explain(failure)
    words = settled.message
    order = orderOf(String(settled.order ?? order.orderId))
  }
  paid?.(order.orderId)
  // It is paid by now, whatever becomes of this call.
  const paymentMode = payType === WALLET ? ALIPAY : (payType as Exclude<PaymentMode, 3>)
  keepPaid({ ...order, paymentMode })
  await tellPaid()
  toast(isTold(order) ? words : payType === APPLE ? '付款成功，稍后自动到账' : '支付结果确认中，请稍后查看')
  return 'paid'
}
