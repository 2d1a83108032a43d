import type { OwnProfile } from './profiles'

export type ProtocolCode =
  'RECHARGE_PROTOCOL' | 'SERVICE_ITEM' | 'PRIVATE_POLICY' | 'MATCHMAKER_PROTOCOL' | 'LUNET_CONVENTION' | 'COPYRIGHT'

/** Terms or a policy. */
export interface Protocol {
  proCode: ProtocolCode
  name: string
  /** HTML */
  content: string
  /** Both as they are shown. */
  updateTime?: string | null
  createTime?: string | null
}

/** An account used on this phone: `multiAccounts` holds at most ten as JSON text, the latest login first. */
export interface SavedAccount {
  /** The same as `userId`. */
  id: string
  userId: string
  name: string | null
  phone: string
  wechatNickname: string
  gender: string | number
  avatar: string
  /** This and `refreshToken`: encrypted; older entries have them plain. */
  token: string
  refreshToken: string
  /** Unix ms, as `loginTime`. */
  tokenExpireTime: number | null
  userInfo: OwnProfile
  loginTime: number
}

declare module 'contract' {
  interface Dating {
    /** An SMS with a code goes to the number at the end. */
    'POST /sys/code/:tel': { answer: null }
    'POST /user/bindTel': { query: { tel: string; code: string }; answer: null }
    /** The first password: 8 to 20 characters, two of letters, digits and symbols. */
    'POST /user/setPassword': { query: { password: string }; answer: null }
    'POST /user/updatePassword': { query: { oldPassword: string; newPassword: string }; answer: null }
    'POST /sys/forgetPassword': { ask: { tel: string; code: string; password: string }; answer: null }
    /** `code`: what WeChat gave for the user's consent. */
    'POST /user/bindWeChat': { query: { userAppId: string; code: string }; answer: null }
    'POST /user/unbindWeChat': { query: { userAppId: string }; answer: null }
    'POST /user/logout': { answer: null }

    'GET /protocol/getProtocolByCode': { ask: { proCode: ProtocolCode }; answer: Protocol | null }
  }
}
