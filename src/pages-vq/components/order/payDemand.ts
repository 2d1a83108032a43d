import type { DemandForm } from 'contract/vq/orders'
import type { PayWord } from 'contract/vq/purchases'
import { dataOf } from '@/common/answers'
import { userId } from '@/common/session'
import { balance } from '@/components/pay/methods'
import { toast } from '@/platform/dialogs'
import { ALIPAY, payBy, WECHAT_PAY, type Charge } from '@/utils/payService'
import { explain, orderOnce, type AskPassword, type Outcome } from '@/utils/purchases'
import { requset } from '@/utils/requset'

/** How these paths call the ways to pay. */
const words: Record<number, PayWord> = { [balance.code]: 'yue', [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/**
 * Pays the deposit of an order, as much as is shown. Whoever wants another time or place by now has another order, and may
 * cancel the one that was paid.
 */
export function payDeposit(
  { typeid, appointmentTime, address, pickerText }: DemandForm,
  orderid: string,
  paymoney: number | string,
  payType: number,
  askPassword?: AskPassword,
): Promise<Outcome> {
  const charge = (orderid: string, payType: number, { password: paypassword = '', ...numbers }: Charge) => {
    const order = { orderid, userid: userId('vq'), wxcode: '' } as const
    const data = { ...order, paymoney, paytype: words[payType], paypassword }
    return requset({ url: 'member/fuwudingjin', data, ...numbers })
  }
  const cancel = async (orderId = '') => {
    const answer = await requset({ url: 'waiterOrder/deleteWaiterOrder', data: { orderId, cancelType: 1 } })
    dataOf(answer)
    // It says what becomes of the deposit.
    toast(answer.msg)
    return false
  }
  return orderOnce({
    area: 'vq',
    thing: `deposit ${typeid}`,
    terms: { appointmentTime, address, pickerText },
    words: `${appointmentTime} ${address}${pickerText}`,
    order: orderid,
    make: async () => orderid,
    ask: async (order, numbers) => dataOf(await charge(order, ALIPAY, numbers)),
    correction: { text: '改约：先取消上次的预约', make: cancel },
  }).then((order) => payBy('vq', order, payType, (...call) => charge(order, ...call), { askPassword }), explain)
}

/** Pays for what was done, as much as is shown. */
export const payWork = (worderid: string, paymoney: number | string, payType: number, askPassword?: AskPassword) => {
  const charge = (payType: number, { password: paypassword = '', ...numbers }: Charge) => {
    const data = { worderid, paymoney, paytype: words[payType], paypassword }
    return requset({ url: 'member/payWaiterOrder', data, ...numbers })
  }
  return payBy('vq', `work ${worderid}`, payType, charge, { askPassword })
}
