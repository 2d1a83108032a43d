import type { Id } from '../values'

/** An entry of a baby's growth diary: a decorated card with one picture. */
export interface DiaryEntry {
  id: Id
  babyId: Id
  /** The day that the entry tells of: "2024-05-12" or "2024-5-12". */
  recordDate: string
  /** The style of the card. Only style 2 shows `messageContent`. */
  type: 1 | 2 | 3
  /** Empty when there is no picture. */
  image: string
  /** At most 20 characters. */
  title: string
  /** What stands beside the picture, at most 200 characters. */
  messageContent: string
  /** What stands below the picture, at most 200 characters. */
  diaryText: string
  /** Who may see it: 0 everyone, 1 the family group, 2 only the owner. */
  state: 0 | 1 | 2
}

/** A month of a baby's diary or measurements, or one day of it. */
export interface BabyPeriod {
  babyId: Id
  year: number | string
  /** The month, with two digits. */
  standby02: string
  /** With two digits. */
  day?: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyDiary/selectList': {
      ask: BabyPeriod & {
        /** "0" a month's entries, "1" those of a day; missing on the page that shows single days. */
        flag?: '0' | '1'
        /** The baby's parent when a relative looks, else empty. */
        userId?: Id
      }
      answer: DiaryEntry[]
    }
    /** Asked with the entry's id as bare text. */
    'POST /pmzBabyDiary/selectById': { ask: string; answer: DiaryEntry }
    'POST /pmzBabyDiary/save': { ask: Omit<DiaryEntry, 'id'>; answer: null }
    'POST /pmzBabyDiary/update': { ask: DiaryEntry; answer: null }
    /** Asked with the entry's id as bare text. */
    'POST /pmzBabyDiary/delete': { ask: string; answer: null }
  }
}
