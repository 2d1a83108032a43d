import type { Texts } from '.'

export default {
  /** Texts before and after the number of friends. */
  more: ['再邀请', '再邀請', 'Invite'],
  unlock: ['个好友解锁身份', '個好友解鎖身份', 'more to unlock the next title'],
  hurry: ['快去邀请好友升级身份吧！', '快去邀請好友升級身份吧！', 'Bring your friends along!'],
  /** Texts before and after the number of friends. */
  invited: ['已邀请', '已邀請', 'You have invited'],
  friends: ['位好友', '位好友', 'friends'],
  next: ['下一个称号', '下一個稱號', 'Next title'],
  all: ['您已获得全部称号', '您已獲得全部稱號', 'You have earned every title'],
  none: [
    '每邀请一位好友，莲花便多开一分',
    '每邀請一位好友，蓮花便多開一分',
    'With each friend you invite, the lotus opens',
  ],
  code: ['邀请二维码', '邀請二維碼', 'Invitation code'],
} satisfies Texts
