/*
 * Reports whether a payment succeeded or is still incomplete, in three languages.
 */
import type { Texts } from '.'

export default {
  incomplete: {
    title: ['支付未完成', '支付未完成', 'Payment Incomplete'],
    message: ['尚未完成支付！', '尚未完成支付！', 'Payment has not been completed!'],
  },
  success: ['支付成功', '付款成功', 'Payment successful'],
} satisfies Texts
