import type { DemandForm } from 'contract/vq/orders'
import type { PayWord } from 'contract/vq/purchases'
import { userId } from '@/common/session'
import { balance } from '@/components/pay/methods'
import { ALIPAY, payWithRequest, WECHAT_PAY, type PaymentRequest } from '@/utils/payService'
import type { AskPassword } from '@/utils/purchases'
import { requset } from '@/utils/requset'

/** Names of the payment methods in requests. */
const payWords: Record<number, PayWord> = { [balance.code]: 'yue', [WECHAT_PAY]: 'wxpay', [ALIPAY]: 'alipay' }

/** Pays the deposit for a home service. `paymoney` is the amount that the page shows. */
export function payDeposit(
  { typeid, appointmentTime, address }: DemandForm,
  orderid: string,
  paymoney: number | string,
  payType: number,
  askPassword?: AskPassword,
) {
  const label = `${appointmentTime} ${address} ¥${paymoney}`
  const purchase = { area: 'vq', thing: `deposit ${typeid}`, choice: orderid, label } as const
  const charge = (payType: number, { password: paypassword = '', key }: PaymentRequest) => {
    const order = { orderid, userid: userId('vq'), wxcode: '' } as const
    const data = { ...order, paymoney, paytype: payWords[payType], paypassword }
    return requset({ url: 'member/fuwudingjin', data, idempotencyKey: key })
  }
  return payWithRequest(purchase, payType, charge, { askPassword })
}

/** Pays for the work of an order. `paymoney` is the price that the page shows. */
export function payWork(worderid: string, paymoney: number | string, payType: number, askPassword?: AskPassword) {
  const purchase = { area: 'vq', thing: `work ${worderid}`, label: `¥${paymoney}`, isBill: true } as const
  const charge = (payType: number, { password: paypassword = '', key }: PaymentRequest) => {
    const data = { worderid, paymoney, paytype: payWords[payType], paypassword }
    return requset({ url: 'member/payWaiterOrder', data, idempotencyKey: key })
  }
  return payWithRequest(purchase, payType, charge, { askPassword })
}
