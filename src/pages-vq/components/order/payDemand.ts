import type { DemandForm } from 'contract/vq/orders'
import type { PayWord } from 'contract/vq/purchases'
import { dataOf } from '@/common/answers'
import { userId } from '@/common/session'
import { balance } from '@/components/pay/methods'
import { ALIPAY, payBy, WECHAT_PAY } from '@/utils/payService'
import { explain, orderOnce, type AskPassword, type Outcome } from '@/utils/purchases'
import { requset } from '@/utils/requset'

/** How these paths call the ways to pay. */
const words: Record<number, PayWord> = { [balance.code]: 'yue', [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/** Pays the deposit of an order, as much as is shown. Whoever corrects the form in between may have got another order. */
export async function payDeposit(
  { typeid, appointmentTime, xianc }: DemandForm,
  orderid: string,
  paymoney: number | string,
  payType: number,
  askPassword?: AskPassword,
): Promise<Outcome> {
  const thing = JSON.stringify(['deposit', typeid, appointmentTime, xianc])
  const charge = (orderid: string, payType: number, paypassword = '') => {
    const order = { orderid, userid: userId('vq'), wxcode: '' } as const
    return requset({ url: 'member/fuwudingjin', data: { ...order, paymoney, paytype: words[payType], paypassword } })
  }
  const ask = async (order: string) => dataOf(await charge(order, ALIPAY))
  return orderOnce({ area: 'vq', thing, terms: orderid, make: async () => orderid, ask }).then(
    () => payBy('vq', thing, payType, (password) => charge(orderid, payType, password), { askPassword }),
    explain,
  )
}

/** Pays for what was done, as much as is shown. */
export const payWork = (worderid: string, paymoney: number | string, payType: number, askPassword?: AskPassword) => {
  const data = { worderid, paymoney, paytype: words[payType] }
  const charge = (paypassword = '') => requset({ url: 'member/payWaiterOrder', data: { ...data, paypassword } })
  return payBy('vq', `work ${worderid}`, payType, charge, { askPassword })
}
