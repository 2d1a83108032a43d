import type { Id } from '../values'

export type FamilyCharset = 'Chiness' | 'Traditional' | 'English'

/** The user's profile in the family roots mini-app. */
export interface FamilyHome {
  name: string
  /** URL of the profile picture. */
  touxiang: string
  /** Title earned by inviting friends. */
  nameRole: string
  /** Phone number. */
  zhanghao: string
  /** Number of the user's memorial halls. */
  qinyouhuanen: number
  /** Number of the user's ancestral halls. */
  qinyoujiazu: number
  /** The user can see the voucher history if one of these fields is neither empty nor 0. */
  ppgVqdaili?: number | string | null
  ppgUserRole?: number | string | null
}

/** A theme: URLs of backgrounds and banners for the tabs. */
export interface FamilyStyle {
  id: Id
  name: string
  /** URL of the preview. */
  switchPageImage: string
  /** Background of the home tab and the surname tab. */
  homeBackground?: string | null
  /** Background of the profile tab. */
  myBackground?: string | null
  /** Banner that opens the merits. */
  meritListImage?: string | null
  /** Banner that opens the family books. */
  zupu?: string | null
}

/** A title that users earn by inviting friends. */
export interface MeritBadge {
  name: string
  /** 1 if earned. */
  faGuang: 0 | 1
  /** URL of the large picture. */
  popupImageUrl: string
}

declare module 'contract' {
  /** Storage keys for the appearance of the mini-app. */
  interface Stored {
    /** Simplified Chinese, traditional Chinese or English. */
    lang: 'zh' | 'ft' | 'en'
    /** Whether the mini-app is shown in greyscale. */
    kai: boolean
  }
  interface Services {
    /** The user's invitation: the code for links and the content of the QR code. */
    'GET member/myQrcode': { response: { qrcode: string; qrcontent: string } }
  }
  interface FamilyRoots {
    'POST user/userHome': { request: { id: Id }; response: FamilyHome }

    /** `userId` is empty for guests. */
    'GET user/queryUserCharset': { request: { userId?: Id }; response: { charset: FamilyCharset } | null }
    'GET user/saveUserCharset': { request: { userId: Id; charset: FamilyCharset }; response: null }
    /** 1 simplified Chinese, 2 traditional Chinese, 3 English. */
    'POST yincang/setLanguage': { request: { id: Id; language: 1 | 2 | 3 }; response: null }

    'GET yincang/list': { request: { id: Id }; response: Pick<FamilyStyle, 'id' | 'name' | 'switchPageImage'>[] }
    /** Returns the user's theme. `id` is empty for guests. */
    'GET yincang/one': { request: { id?: Id }; response: FamilyStyle | null }
    /** Selects a theme. `data` is a message for the user, which can also be the reason for a refusal. */
    'POST yincang/user/check/image/properties': { request: { id: Id; imagePropertiesId: Id }; response: string }

    /** Returns how many more friends the user has to invite for the next title, and how many they have invited. */
    'GET userTask/requiredInvitesCount': {
      request: { userId: Id }
      response: { requiredInvites: number; userAgentCount: number }
    }
    /** In the order in which they are earned. */
    'GET userTask/getUserBadges': { request: { userId: Id }; response: MeritBadge[] | null }
  }
}
