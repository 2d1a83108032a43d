/*
 * Words the payment of a balance due, from choosing wallet, WeChat Pay or Alipay to confirming.
 */
import type { Texts } from '.'

export default {
  weikuan: ['尾款', '尾款', 'Balance Due'],
  xufuweikuan: ['需付尾款', '需付尾款', 'Balance to Pay'],
  xuanze: ['请选择支付方式', '請選擇支付方式', 'Select Payment Method'],
  qianbao: ['钱包支付', '錢包支付', 'Wallet'],
  weixin: ['微信支付', '微信支付', 'WeChat Pay'],
  zhifubao: ['支付宝支付', '支付寶支付', 'Alipay'],
  queren: ['确认支付', '確認支付', 'Confirm Payment'],
} satisfies Texts
