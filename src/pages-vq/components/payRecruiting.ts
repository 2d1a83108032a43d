import type { PayType } from 'contract/vq/payments'
import { dataOf } from '@/common/answers'
import { payBy } from '@/utils/payService'
import { requset } from '@/utils/requset'

/** Orders recruiting days for a kind of position, at the price that is shown, and gives the order's number. */
export async function orderRecruiting(pId: string, plId: string, oAmount: string): Promise<string> {
  const data = { oAmount, pId, startTime: '', endTime: '', plId } as const
  return dataOf(await requset({ url: 'zgorder/createZgOrder', data })).orderId
}
/** Pays such an order. */
export const payRecruiting = (outTradeNo: string, payType: number, paypassword?: string) =>
  payBy(payType, () =>
    requset({ url: 'zgorder/zhiFuZsOrder', data: { outTradeNo, payType: payType as PayType, paypassword } }),
  )
