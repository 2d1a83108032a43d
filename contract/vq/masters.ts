import type { Code, Id } from '../values'
import type { ServiceCategory } from './categories'
import type { MasterKind } from './orders'

/** What someone writes to become a master. */
export interface MasterForm {
  /** Address of the picture. */
  header: string
  /** At most 7 characters. */
  name: string
  phone: string
  sex: '男' | '女'
  /** The number of the identity card, and photos of its front and back. */
  identity: string
  positiveldentity: string
  negativeldentity: string
  /** Province, city and district joined by "-", and their codes of 6 digits. */
  pickerText: string
  shengCode: string
  shiCode: string
  xianCode: string
  xueli: '初中及以下' | '中专/中技' | '高中' | '大专' | '本科' | '硕士' | '博士'
  experience: string
  isSpecial: MasterKind
  /** What they offer: a repair master up to five, a housekeeping master one. */
  wtSidList: ServiceCategory[]
}

/** A master's own record. Any text of it may be "null", which means empty. */
export interface OwnMaster extends Omit<MasterForm, 'wtSidList'> {
  id: Id
  /** 0: may be changed and sent; 1: is being looked at and can't be changed. With any other it can't be sent. */
  isChecked: number
  visitingCategoryList?: ServiceCategory[] | null
  /** At most 200 characters. */
  skillIntro?: string | null
  /** Certificates, up to 6 addresses joined by ",". */
  skillIntroImgs?: string | null
}

/** A master as their own centre shows them. */
export interface MasterCard {
  /** Address of the picture. */
  wHeader?: string | null
  wRealname: string
  wPhone: string
}

/** A master as customers read of them. */
export interface MasterProfile {
  wid: Id
  /** The master as a member: whom to write to. */
  mid: Id
  wrealname: string
  wheader?: string | null
  wphone?: string | null
  /** What they do, in short words. */
  waiterTypes?: string[] | null
  /** In years; 0 while unknown. */
  age?: number | null
  wexperience: string
  wxueli: string
  skillIntro?: string | null
  /** Addresses joined by ",". */
  skillIntroImgs?: string | null
  /** 1: among the reader's favourites. */
  isCollection?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET waiter/search': { ask: { isSpecial: MasterKind }; answer: OwnMaster | null }
    /** The answer is the fee that a new master pays, in yuan, and the number of its order. */
    'POST shifurenzheng/addShenfenzheng': {
      ask: MasterForm
      answer: { orderNumber: string; money: number | string } | null
    }
    /** The whole record, with the fields that the form doesn't show. */
    'POST waiter/update': { ask: OwnMaster & Pick<MasterForm, 'wtSidList'>; answer: null }
    /** `isSpecial`: for whoever is a master of both kinds. */
    'POST waiter/addOrUpdSkillIntro': {
      ask: { skillIntro: string; skillIntroImgs: string; isSpecial?: MasterKind }
      answer: null
    }
    /** 1 on: `message14` reads new orders out to masters, `message16` allows pushes to any member. */
    'POST member/updateYinTiShi': { ask: { message14: 0 | 1 } | { message16: 0 | 1 }; answer: null }

    'GET waiter/waiterIntro': { ask: { wId: Id }; answer: MasterProfile | null }
    /** The path ends with the master's id. */
    'POST waiterCollection/addCollection/:id': { answer: null }
    'POST waiterCollection/removeCollection/:id': { answer: null }
  }
}
