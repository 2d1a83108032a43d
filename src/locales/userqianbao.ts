/*
 * Words setting a payment password, which the user enters twice before confirming.
 */
import type { Texts } from '.'

export default {
  title: ['支付密码', '支付密碼', 'Payment Password'],
  shezhi: ['设置支付密码', '設置支付密碼', 'Set Payment Password'],
  shuru: ['请输入支付密码', '請輸入支付密碼', 'Enter payment password'],
  zaishu: ['请再次输入支付密码', '請再次輸入支付密碼', 'Enter payment password again'],
  button: ['确认', '確認', 'Confirm'],
} satisfies Texts
