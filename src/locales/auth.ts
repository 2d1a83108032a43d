/*
 * Tells users how a change of account ended: switched, login expired, or account deleted.
 */
import type { Texts } from '.'

export default {
  switchSuccess: ['切换成功', '切換成功', 'Account switched'],
  reverifyRequired: [
    '登录已过期，请重新验证',
    '登錄已過期，請重新驗證',
    'Your login has expired. Please verify again.',
  ],
  accountDeactivated: ['该账号已注销', '該賬號已註銷', 'This account has been deleted'],
} satisfies Texts
