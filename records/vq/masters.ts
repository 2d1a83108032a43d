import type { ServiceCategory } from './categories'

/** A master as lists show them. */
export interface MasterRow {
  waiterId: string
  waiterMemberId: string
  waiterName: string
  waiterHeader: string
  waiterPhone: string
  waiterAge?: number
  waiterExperience: string
  waiterXueli: string
  waiterProvince: string
  waiterCity: string
  waiterCounty: string
  waiterKeyWords: string[]
}

/** A master as their own centre shows them. */
export interface MasterCard {
  wHeader: string
  wRealname: string
  wPhone: string
}

/** What a master writes to settle in. */
export interface MasterForm {
  id?: string
  header: string
  name: string
  phone: string
  sex: string
  identity: string
  /** Province, city and district joined by "-". */
  pickerText: string
  shengCode?: string
  shiCode?: string
  xianCode: string
  xueli: string
  experience: string
  positiveldentity: string
  negativeldentity: string
}
/** The own record, as it comes back. */
export interface OwnMaster extends MasterForm {
  id: string
  isSpecial: 0 | 1
  /** 1: the staff is looking at it. */
  isChecked: 0 | 1
  visitingCategoryList: Pick<ServiceCategory, 'id' | 'nickname'>[]
  skillIntro: string
  skillIntroImgs: string
}

/** A master as customers read of them. */
export interface MasterProfile {
  wid: string
  mid: string
  wrealname: string
  wheader: string
  wphone: string
  waiterTypes: string[]
  age?: number
  wexperience: string
  wxueli: string
  skillIntro: string
  skillIntroImgs: string
  isCollection: 0 | 1
}
