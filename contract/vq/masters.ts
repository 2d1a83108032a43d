import type { Code, Id } from '../values'
import type { ServiceCategory } from './categories'
import type { MasterKind } from './orders'

export interface MasterForm {
  /** URL of the profile picture. */
  header: string
  /** Up to 7 characters. */
  name: string
  phone: string
  sex: '男' | '女'
  /** Number of the identity card. */
  identity: string
  /** URL of a picture of the identity card's front. */
  positiveldentity: string
  /** URL of a picture of the identity card's back. */
  negativeldentity: string
  /** Province, city and district joined by "-". */
  pickerText: string
  /** Six-digit code of the province. */
  shengCode: string
  /** Six-digit code of the city. */
  shiCode: string
  /** Six-digit code of the district. */
  xianCode: string
  xueli: '初中及以下' | '中专/中技' | '高中' | '大专' | '本科' | '硕士' | '博士'
  experience: string
  isSpecial: MasterKind
  /** Offered services: up to five for repairs, one for housekeeping. */
  wtSidList: ServiceCategory[]
}

/** The caller's profile as a master (tradesperson). Empty texts may be the string "null". */
export interface OwnMaster extends Omit<MasterForm, 'wtSidList'> {
  id: Id
  /** 0 if the profile can be edited, 1 while it is under review. */
  isChecked: number
  visitingCategoryList?: ServiceCategory[] | null
  /** Up to 200 characters. */
  skillIntro?: string | null
  /** Up to 6 comma-separated URLs of certificates. */
  skillIntroImgs?: string | null
}

/** Summary of the caller's profile as a master (tradesperson). */
export interface MasterCard {
  /** URL of the profile picture. */
  wHeader?: string | null
  wRealname: string
  wPhone: string
}

/** Profile of a master (tradesperson), as customers see it. */
export interface MasterProfile {
  wid: Id
  /** Member id of the master. */
  mid: Id
  wrealname: string
  wheader?: string | null
  wphone?: string | null
  /** Names of the offered services. */
  waiterTypes?: string[] | null
  /** In years. 0 or missing if unknown. */
  age?: number | null
  wexperience: string
  wxueli: string
  skillIntro?: string | null
  /** Comma-separated URLs of certificates. */
  skillIntroImgs?: string | null
  /** 1 if the caller has favourited the master. */
  isCollection?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET waiter/search': { request: { isSpecial: MasterKind }; response: OwnMaster | null }
    /** Applies as a master. Returns the registration fee in yuan, and the order number for paying it. */
    'POST shifurenzheng/addShenfenzheng': {
      request: MasterForm
      response: { orderNumber: string; money: number | string } | null
    }
    /** Send all fields that were loaded, not only the changed ones. */
    'POST waiter/update': { request: OwnMaster & Pick<MasterForm, 'wtSidList'>; response: null }
    /** Saves the description of the caller's skills as a repair master (`isSpecial` 0) or housekeeping master (1). */
    'POST waiter/addOrUpdSkillIntro': {
      request: { skillIntro: string; skillIntroImgs: string; isSpecial?: MasterKind }
      response: null
    }
    /** `message14`: 1 to have new orders read aloud. `message16`: 1 to allow push messages. */
    'POST member/updateYinTiShi': { request: { message14: 0 | 1 } | { message16: 0 | 1 }; response: null }

    'GET waiter/waiterIntro': { request: { wId: Id }; response: MasterProfile | null }
    /** Adds the master with this id to the caller's favourites. */
    'POST waiterCollection/addCollection/:id': { response: null }
    'POST waiterCollection/removeCollection/:id': { response: null }
  }
}
