import type { PayWord } from 'contract/vq/purchases'
import { balance } from '@/components/pay/methods'
import { ALIPAY, payBy, WECHAT_PAY } from '@/utils/payService'
import type { AskPassword } from '@/utils/purchases'
import { requset } from '@/utils/requset'

/** How these paths call the ways to pay. */
const words: Record<number, PayWord> = { [balance.code]: 'yue', [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/** Pays the deposit or the end of an order, as much as is shown; from the balance with the pay password. */
export const payDemand = (
  url: 'member/fuwudingjin' | 'member/payWaiterOrder',
  order: { orderid: string; userid: string; wxcode: '' } | { worderid: string },
  paymoney: number | string,
  payType: number,
  askPassword?: AskPassword,
) => {
  const id = 'orderid' in order ? order.orderid : order.worderid
  const data = { ...order, paymoney, paytype: words[payType] }
  const charge = (paypassword = '') => requset({ url, data: { ...data, paypassword } })
  return payBy('vq', `${url} ${id}`, payType, charge, askPassword)
}
