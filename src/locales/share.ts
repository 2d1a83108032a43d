/*
 * Names the channels through which content can be shared.
 */
import type { Texts } from '.'

export default {
  channel: {
    wechat: ['微信', '微信', 'WeChat'],
    moments: ['微信朋友圈', '微信朋友圈', 'Moments'],
    qq: ['QQ', 'QQ', 'QQ'],
    sms: ['短信', '簡訊', 'SMS'],
  },
} satisfies Texts
