import type { OwnProfile } from './profiles'

export type ProtocolCode =
  'RECHARGE_PROTOCOL' | 'SERVICE_ITEM' | 'PRIVATE_POLICY' | 'MATCHMAKER_PROTOCOL' | 'LUNET_CONVENTION' | 'COPYRIGHT'

export interface Protocol {
  proCode: ProtocolCode
  name: string
  /** HTML. */
  content: string
  /** Formatted for display. */
  updateTime?: string | null
  createTime?: string | null
}

/** An account that was used on this phone. */
export interface SavedAccount {
  /** Same as `userId`. */
  id: string
  userId: string
  name: string | null
  phone: string
  wechatNickname: string
  gender: string | number
  avatar: string
  /** Encrypted. Older entries have it as plain text. */
  token: string
  /** Only set in old entries. */
  refreshToken: string
  /** Unix time in ms, like `loginTime`. */
  tokenExpireTime: number | null
  userInfo: OwnProfile
  loginTime: number
}

declare module 'contract' {
  interface Dating {
    /** Sends an SMS code to this phone number. */
    'POST /sys/code/:tel': { response: null }
    'POST /user/bindTel': { query: { tel: string; code: string }; response: null }
    /** Sets the first password. It has 8 to 20 characters of at least two kinds: letters, digits and symbols. */
    'POST /user/setPassword': { query: { password: string }; response: null }
    'POST /user/updatePassword': { query: { oldPassword: string; newPassword: string }; response: null }
    'POST /sys/forgetPassword': { request: { tel: string; code: string; password: string }; response: null }
    /** `code` is the authorisation code from WeChat. */
    'POST /user/bindWeChat': { query: { userAppId: string; code: string }; response: null }
    'POST /user/unbindWeChat': { query: { userAppId: string }; response: null }
    'POST /user/logout': { response: null }

    'GET /protocol/getProtocolByCode': { request: { proCode: ProtocolCode }; response: Protocol | null }
  }
}
