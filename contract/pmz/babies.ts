import type { Id } from '../values'

export type ChineseZodiac = '鼠' | '牛' | '虎' | '兔' | '龙' | '蛇' | '马' | '羊' | '猴' | '鸡' | '狗' | '猪'

/** A child's profile. */
export interface BabyProfile {
  id: Id
  /** The parent. */
  userId: Id
  /** At most 8 characters. */
  babyName: string
  sex: '男' | '女'
  /** "2021-05-16" */
  dateOfBirth: string
  /** Of the calendar year of birth. */
  chineseZodiac: ChineseZodiac
  headPhoto: string
  hobbies?: string | null
  /** 1: the one that is shown first. */
  isDefault?: number | null
}

declare module 'contract' {
  interface Stored {
    /** The child that the baby pages work on. */
    badyId: Id
  }
  interface Children {
    /** The children of one user, the user's own or a relative's. */
    'POST /pmzBabyInormation/selectList': { ask: { userId: Id }; answer: BabyProfile[] }
    'POST /pmzBabyInormation/save': { ask: Omit<BabyProfile, 'id' | 'isDefault'>; answer: null }
    /** The whole record as it was listed, with what changed. */
    'POST /pmzBabyInormation/update': { ask: BabyProfile; answer: null }
  }
}
