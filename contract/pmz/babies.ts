import type { Id } from '../values'

export type ChineseZodiac = '鼠' | '牛' | '虎' | '兔' | '龙' | '蛇' | '马' | '羊' | '猴' | '鸡' | '狗' | '猪'

export interface BabyProfile {
  id: Id
  /** User id of the parent. */
  userId: Id
  /** Up to 8 characters. */
  babyName: string
  sex: '男' | '女'
  /** Such as "2021-05-16". */
  dateOfBirth: string
  /** Sign of the calendar year of birth, not of the lunar year. */
  chineseZodiac: ChineseZodiac
  headPhoto: string
  hobbies?: string | null
  /** 1 for the profile that is shown first. */
  isDefault?: number | null
}

declare module 'contract' {
  interface Stored {
    /** Id of the user's child that the baby pages show. */
    badyId: Id
  }
  interface Children {
    /** Children of the caller or of a relative. */
    'POST /pmzBabyInormation/selectList': { request: { userId: Id }; response: BabyProfile[] }
    'POST /pmzBabyInormation/save': { request: Omit<BabyProfile, 'id' | 'isDefault'>; response: null }
    /** Replaces the whole profile, so send all its fields. */
    'POST /pmzBabyInormation/update': { request: BabyProfile; response: null }
  }
}
