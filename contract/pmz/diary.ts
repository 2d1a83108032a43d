import type { Id } from '../values'

/** An entry in a baby's diary, shown as a decorated card. */
export interface DiaryEntry {
  id: Id
  babyId: Id
  /** Day of the entry, such as "2024-05-12". */
  recordDate: string
  /** Style of the card. Only style 2 shows `messageContent`. */
  type: 1 | 2 | 3
  /** URL of the picture, or empty. */
  image: string
  /** Up to 20 characters. */
  title: string
  /** Text next to the picture, up to 200 characters. */
  messageContent: string
  /** Text below the picture, up to 200 characters. */
  diaryText: string
  /**
   * Who can see the entry besides the parent: 0 the parent's family group and users whose group the parent has joined,
   * 1 only the parent's family group, 2 nobody.
   */
  state: 0 | 1 | 2
}

export interface BabyPeriod {
  babyId: Id
  year: number | string
  /** Month, two digits. */
  standby02: string
  /** Two digits. */
  day?: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyDiary/selectList': {
      request: BabyPeriod & {
        /** "0" for a month, "1" for a day. */
        flag?: '0' | '1'
        /** User id of the baby's parent if a relative views the diary, otherwise empty. */
        userId?: Id
      }
      response: DiaryEntry[]
    }
    /** The request body is the id of the entry as a plain string. */
    'POST /pmzBabyDiary/selectById': { request: string; response: DiaryEntry }
    'POST /pmzBabyDiary/save': { request: Omit<DiaryEntry, 'id'>; response: null }
    'POST /pmzBabyDiary/update': { request: DiaryEntry; response: null }
    /** The request body is the id of the entry as a plain string. */
    'POST /pmzBabyDiary/delete': { request: string; response: null }
  }
}
