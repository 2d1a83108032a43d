/*
 * Words the payment settings: setting or changing the password and linking an account.
 */
import type { Texts } from '.'

export default {
  title: ['支付设置', '支付設置', 'Payment Settings'],
  shezhi: ['设置支付密码', '設置支付密碼', 'Set Payment Password'],
  xiugai: ['修改支付密码', '修改支付密碼', 'Change Payment Password'],
  bangding: ['绑定支付账号', '綁定支付賬號', 'Link Payment Account'],
} satisfies Texts
