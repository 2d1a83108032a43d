import type { Flag } from '@/store/switches'
import { ALIPAY, WECHAT_PAY } from '@/utils/payService'

export interface PayMethod {
  code: number
  text: string
  icon: string
  /** The backend's switch that can hide this method. */
  hiddenBy?: Flag
  /** Pays from the balance of the services mini-app, which needs the pay password. */
  fromBalance?: boolean
  /** The price in another currency, such as "80积分". */
  price?: string
  /** The button's text, if this method has a further step. */
  button?: string
}

const icon = (name: string) => `/pages-qf/static/xunyi/${name}.png`

/** Payment apps, with the codes that most backends use. */
export const alipay: PayMethod = { code: ALIPAY, text: '支付宝', icon: icon('zfb') }
export const wechatPay: PayMethod = { code: WECHAT_PAY, text: '微信支付', icon: icon('wx'), hiddenBy: 'weixinYinCang' }

/** A transfer outside the app, proven with pictures. */
export const transfer: PayMethod = { code: 4, text: '账户转账', icon: '/static/my/zhuanzhang.png' }

/** The balance of the services mini-app, with that backend's code. */
export const balance: PayMethod = {
  code: 1,
  text: '余额支付',
  icon: '/pages-vq/static/article/yue.png',
  fromBalance: true,
}
