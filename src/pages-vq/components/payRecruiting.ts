import { payBy } from '@/utils/payService'
import { requset } from '@/utils/requset'

/** Pays an order for recruiting days. */
export const payRecruiting = (outTradeNo: string, payType: number, paypassword = '') =>
  payBy(payType, () => requset({ url: 'zgorder/zhiFuZsOrder', data: { outTradeNo, payType, paypassword } }))
