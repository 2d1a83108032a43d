import type { Texts } from '.'

export default {
  /** Stands around the number of friends. */
  more: ['再邀请', '再邀請', 'Invite'],
  unlock: ['个好友解锁身份', '個好友解鎖身份', 'more to unlock the next title'],
  hurry: ['快去邀请好友升级身份吧！', '快去邀請好友升級身份吧！', 'Bring your friends along!'],
  code: ['邀请二维码', '邀請二維碼', 'Invitation code'],
} satisfies Texts
