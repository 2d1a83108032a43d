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
  /** Offered services: up to five for repair masters, one for housekeeping masters. */
  wtSidList: ServiceCategory[]
}

/** The caller's own record as a master. Empty texts may be "null". */
export interface OwnMaster extends Omit<MasterForm, 'wtSidList'> {
  id: Id
  /** 0 can be edited and submitted, 1 under review. */
  isChecked: number
  visitingCategoryList?: ServiceCategory[] | null
  /** Up to 200 characters. */
  skillIntro?: string | null
  /** Up to 6 comma-separated URLs of certificates. */
  skillIntroImgs?: string | null
}

/** Summary of the caller as a master. */
export interface MasterCard {
  /** URL of the profile picture. */
  wHeader?: string | null
  wRealname: string
  wPhone: string
}

/** A master, as customers see them. */
export interface MasterProfile {
  wid: Id
  /** Member id of the master, needed to write to them. */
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
  /** Comma-separated URLs. */
  skillIntroImgs?: string | null
  /** 1 if the caller has favourited the master. */
  isCollection?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET waiter/search': { request: { isSpecial: MasterKind }; response: OwnMaster | null }
    /** Applies as a master. Returns the registration fee in yuan and the number of its order. */
    'POST shifurenzheng/addShenfenzheng': {
      request: MasterForm
      response: { orderNumber: string; money: number | string } | null
    }
    /** Send all fields that were loaded, not only the changed ones. */
    'POST waiter/update': { request: OwnMaster & Pick<MasterForm, 'wtSidList'>; response: null }
    /** `isSpecial` selects the profile if the caller is both a repair and a housekeeping master. */
    'POST waiter/addOrUpdSkillIntro': {
      request: { skillIntro: string; skillIntroImgs: string; isSpecial?: MasterKind }
      response: null
    }
    /** 1 turns on a setting. `message14`: new orders are read aloud. `message16`: push messages are allowed. */
    'POST member/updateYinTiShi': { request: { message14: 0 | 1 } | { message16: 0 | 1 }; response: null }

    'GET waiter/waiterIntro': { request: { wId: Id }; response: MasterProfile | null }
    /** The path ends with the id of the master. */
    'POST waiterCollection/addCollection/:id': { response: null }
    'POST waiterCollection/removeCollection/:id': { response: null }
  }
}
