import type { PayType } from 'contract/vq/payments'
import { dataOf } from '@/common/answers'
import { ALIPAY, payBy, type Charge } from '@/utils/payService'
import { orderOnce, type AskPassword } from '@/utils/purchases'
import { requset } from '@/utils/requset'

const charge = (outTradeNo: string, payType: number, { password: paypassword, ...numbers }: Charge) =>
  requset({ url: 'zgorder/zhiFuZsOrder', data: { outTradeNo, payType: payType as PayType, paypassword }, ...numbers })

/** Orders recruiting days for a kind of position, at the price that is shown, and gives the order's number. */
export function orderRecruiting(pId: string, plId: string, days: string, oAmount: string): Promise<string> {
  const data = { oAmount, pId, startTime: '', endTime: '', plId } as const
  return orderOnce({
    area: 'vq',
    thing: `recruiting ${pId}`,
    terms: { plId, money: oAmount },
    words: `${days} ¥${oAmount}`,
    make: async () => dataOf(await requset({ url: 'zgorder/createZgOrder', data })).orderId,
    ask: async (order, numbers) => dataOf(await charge(order, ALIPAY, numbers)),
  })
}
/** Pays such an order. */
export const payRecruiting = (order: string, payType: number, askPassword?: AskPassword) =>
  payBy('vq', order, payType, (...call) => charge(order, ...call), { askPassword })
