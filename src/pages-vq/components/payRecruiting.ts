import { succeeded, tellFailure } from '@/common/answers'
import { payBy } from '@/utils/payService'
import { requset } from '@/utils/requset'

/** Orders recruiting days for a kind of position and gives the order's number, or says why not. */
export async function orderRecruiting(pId: string, plId: string | number): Promise<string | undefined> {
  const data = { oAmount: 0, pId, startTime: '', endTime: '', plId }
  const answer = await requset<{ orderId: string }>({ url: 'zgorder/createZgOrder', data }).catch(() => undefined)
  return answer && succeeded(answer) ? answer.data.orderId : tellFailure(answer)
}
/** Pays such an order. */
export const payRecruiting = (outTradeNo: string, payType: number, paypassword = '') =>
  payBy(payType, () => requset({ url: 'zgorder/zhiFuZsOrder', data: { outTradeNo, payType, paypassword } }))
