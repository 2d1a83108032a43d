import type { Flag } from '@/store/switches'
import { ALIPAY, WECHAT_PAY } from '@/utils/payService'

/** A way to pay, with the code by which the mini-app's backend knows it. */
export interface PayMethod {
  code: number
  text: string
  icon: string
  /** Not offered while this switch is on, nor before its answer. */
  hiddenBy?: Flag
  /** Takes it from the services' balance: the user is asked for the pay password first. */
  fromBalance?: boolean
  /** What it costs in another money, such as "80积分". */
  price?: string
  /** What the button says, when this way takes another step. */
  button?: string
}

const icon = (name: string) => `/pages-qf/static/xunyi/${name}.png`

/** The two ways through the platform, as the host, services, business, education and medicine count them. */
export const alipay: PayMethod = { code: ALIPAY, text: '支付宝', icon: icon('zfb') }
export const wechatPay: PayMethod = { code: WECHAT_PAY, text: '微信支付', icon: icon('wx'), hiddenBy: 'weixinYinCang' }

/** Outside the app, proved with pictures. */
export const transfer: PayMethod = { code: 4, text: '账户转账', icon: '/static/my/zhuanzhang.png' }

/** Members' money in the services, as that backend counts the ways to pay. */
export const balance: PayMethod = {
  code: 1,
  text: '余额支付',
  icon: '/pages-vq/static/article/yue.png',
  fromBalance: true,
}
