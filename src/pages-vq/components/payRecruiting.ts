/*
 * Creates an order for recruiting access and pays for it. `payRecruiting` hands `makeOrder` to
 * `payWithRequest`, and `charge` then takes the order's id from the request it is given.
 */
import type { PayType } from 'contract/vq/payments'
import { dataOf } from '@/common/responses'
import { payWithRequest, type PaymentRequest } from '@/utils/payService'
import type { AskPassword } from '@/utils/purchases'
import { requset } from '@/utils/requset'

/** Creates an order for access to job seekers. Returns its id. */
export async function orderRecruiting(pId: string, plId: string, oAmount: string): Promise<string> {
  const data = { oAmount, pId, startTime: '', endTime: '', plId } as const
  return dataOf(await requset({ url: 'zgorder/createZgOrder', data })).orderId
}
export function payRecruiting(
  { pId, days, price }: Record<'pId' | 'days' | 'price', string>,
  makeOrder: () => Promise<string>,
  payType: number,
  askPassword?: AskPassword,
) {
  // Describes the purchase by plan, days and price, so 30 days at 99 are labelled "30 ¥99".
  const purchase = { area: 'vq', thing: `recruiting ${pId}`, choice: days, label: `${days} ¥${price}` } as const
  const charge = (payType: number, { order: outTradeNo, password: paypassword, key }: PaymentRequest) => {
    const data = { outTradeNo, payType: payType as PayType, paypassword }
    // The key goes along with the request so that a repeated charge can be recognised as the same
    // one.
    return requset({ url: 'zgorder/zhiFuZsOrder', data, idempotencyKey: key })
  }
  return payWithRequest(purchase, payType, charge, { makeOrder, askPassword })
}
