import type { PayType } from 'contract/vq/payments'
import { dataOf } from '@/common/answers'
import { ALIPAY, payBy } from '@/utils/payService'
import { orderOnce, type AskPassword } from '@/utils/purchases'
import { requset } from '@/utils/requset'

const charge = (outTradeNo: string, payType: number, paypassword?: string) =>
  requset({ url: 'zgorder/zhiFuZsOrder', data: { outTradeNo, payType: payType as PayType, paypassword } })

/** Orders recruiting days for a kind of position, at the price that is shown, and gives the order's number. */
export function orderRecruiting(pId: string, plId: string, days: string, oAmount: string): Promise<string> {
  const data = { oAmount, pId, startTime: '', endTime: '', plId } as const
  return orderOnce({
    area: 'vq',
    thing: `recruiting ${pId}`,
    terms: data,
    words: `${days} ¥${oAmount}`,
    make: async () => dataOf(await requset({ url: 'zgorder/createZgOrder', data })).orderId,
    ask: async (order) => dataOf(await charge(order, ALIPAY)),
  })
}
/** Pays such an order. */
export const payRecruiting = (order: string, payType: number, askPassword?: AskPassword) =>
  payBy('vq', order, payType, (password) => charge(order, payType, password), { askPassword })
