import type { Id } from '../values'

export type FamilyCharset = 'Chiness' | 'Traditional' | 'English'

/** The user's profile in the family roots mini-app. */
export interface FamilyHome {
  name: string
  /** URL of the profile picture. */
  touxiang: string
  /** Title that depends on the number of invited friends. */
  nameRole: string
  /** Phone number. */
  zhanghao: string
  /** Number of the user's memorial halls. */
  qinyouhuanen: number
  /** Number of the user's ancestral halls. */
  qinyoujiazu: number
  /** The app shows the voucher history if this or the next field is neither empty nor 0. */
  ppgVqdaili?: number | string | null
  ppgUserRole?: number | string | null
}

/** A theme for the mini-app, with URLs of backgrounds and banners. */
export interface FamilyStyle {
  id: Id
  name: string
  /** URL of the preview. */
  switchPageImage: string
  /** Background of the home tab and the surname tab. */
  homeBackground?: string | null
  /** Background of the profile tab. */
  myBackground?: string | null
  /** Banner for the titles that users earn by inviting friends. */
  meritListImage?: string | null
  /** Banner for the user's family trees. */
  zupu?: string | null
}

/** A title that users earn by inviting friends. */
export interface MeritBadge {
  name: string
  /** 1 if the user has earned the title. */
  faGuang: 0 | 1
  /** URL of the large picture of the title's badge. */
  popupImageUrl: string
}

declare module 'contract' {
  interface Stored {
    /** Simplified Chinese, traditional Chinese or English. */
    lang: 'zh' | 'ft' | 'en'
    /** Whether the mini-app is shown in greyscale. */
    kai: boolean
  }
  interface Services {
    /** The user's invitation code for links, and the content of their QR code. */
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
    /** Selects a theme. Returns a message to show. */
    'POST yincang/user/check/image/properties': { request: { id: Id; imagePropertiesId: Id }; response: string }

    /**
     * `requiredInvites` is the number of friends to invite until the next title, `userAgentCount` the number invited so
     * far.
     */
    'GET userTask/requiredInvitesCount': {
      request: { userId: Id }
      response: { requiredInvites: number; userAgentCount: number }
    }
    /** Titles that users earn by inviting friends, lowest first. */
    'GET userTask/getUserBadges': { request: { userId: Id }; response: MeritBadge[] | null }
  }
}
