import type { Id } from '../values'

export type FamilyCharset = 'Chiness' | 'Traditional' | 'English'

/** The user's own card, with what the menu beside it needs. */
export interface FamilyHome {
  name: string
  /** Address of the avatar. */
  touxiang: string
  /** The title that the user earned by inviting friends. */
  nameRole: string
  /** The account, a phone number. */
  zhanghao: string
  /** In how many memorial and in how many ancestral halls of the family the user has a place. */
  qinyouhuanen: number
  qinyoujiazu: number
  /** Whoever has one of these (neither empty nor 0) sees the voucher records. */
  ppgVqdaili?: number | string | null
  ppgUserRole?: number | string | null
}

/** A set of backgrounds and banners for the tabs. Every picture is an address. */
export interface FamilyStyle {
  id: Id
  name: string
  /** The preview. */
  switchPageImage: string
  /** Behind the home and the surname tab. */
  homeBackground?: string | null
  /** Behind the user's own tab. */
  myBackground?: string | null
  /** Banner of the merits. */
  meritListImage?: string | null
  /** Banner of the family books. */
  zupu?: string | null
}

/** A title that is earned by inviting friends. */
export interface MeritBadge {
  name: string
  /** 1 earned. */
  faGuang: 0 | 1
  /** The large picture. */
  popupImageUrl: string
}

declare module 'contract' {
  /** Stored keys of the mini-app's look. */
  interface Stored {
    /** Simplified Chinese, traditional Chinese or English. */
    lang: 'zh' | 'ft' | 'en'
    /** Everything is drawn in grey. */
    kai: boolean
  }
  interface Services {
    /** The user's invitation: the code in its links, and the text of its QR code. */
    'GET member/myQrcode': { answer: { qrcode: string; qrcontent: string } }
  }
  interface FamilyRoots {
    'POST user/userHome': { ask: { id: Id }; answer: FamilyHome }

    /** Guests have no id. */
    'GET user/queryUserCharset': { ask: { userId?: Id }; answer: { charset: FamilyCharset } | null }
    /** `msg` is shown. */
    'GET user/saveUserCharset': { ask: { userId: Id; charset: FamilyCharset }; answer: null }
    /** 1 simplified Chinese, 2 traditional Chinese, 3 English. */
    'POST yincang/setLanguage': { ask: { id: Id; language: 1 | 2 | 3 }; answer: null }

    'GET yincang/list': { ask: { id: Id }; answer: Pick<FamilyStyle, 'id' | 'name' | 'switchPageImage'>[] }
    /** The style that the user chose. Guests have no id. */
    'GET yincang/one': { ask: { id?: Id }; answer: FamilyStyle | null }
    /** Chooses a style. The answer is a text to show, also when the choice is refused. */
    'POST yincang/user/check/image/properties': { ask: { id: Id; imagePropertiesId: Id }; answer: string }

    /** How many friends the next title still takes, and how many the user has invited. */
    'GET userTask/requiredInvitesCount': {
      ask: { userId: Id }
      answer: { requiredInvites: number; userAgentCount: number }
    }
    /** In the order in which they are earned. */
    'GET userTask/getUserBadges': { ask: { userId: Id }; answer: MeritBadge[] | null }
  }
}
