import type { Id } from '../values'

/** One day of the traditional almanac, every value as it is shown. */
export interface AlmanacDay {
  /** The lunar month and day. */
  monthInChinese: string
  dayInChinese: string
  /** Stem and branch of year, month and day. */
  yearInGanZhi: string
  monthInGanZhi: string
  dayInGanZhi: string
  weekInChinese: string
  /** The day's place in the year. */
  indexInYear: string
  /** What suits the day and what doesn't. */
  dayYi: string[]
  dayJi: string[]
  dayNaYin: string
  dayChongDescSha: string
  dayTianShen: string
  /** The luck of the twelve double hours. */
  timeTianShenLuck: string[]
  zhiXing: string
  dayJiShen: string[]
  dayPositionTai: string
  dayXiongSha: string[]
  pengZuGan: string
  pengZuZhi: string
  xingXiu: string
}

/** One of the 24 solar terms. */
export interface SolarTerm {
  id: Id
  title: string
  /** Shown as it is. */
  date: string
  /** Addresses: the small card, the banner in the list, the picture above the text. */
  img1: string
  img2: string
  img3: string
  /** Rich text: introduction, origins, weather, nature, customs. */
  content: string
  lishi: string
  qixiang: string
  xianxiang: string
  wensu: string
  /** 1 for the term of today. */
  isCurrentTerm?: 0 | 1
}

/** A rite that is due in one of the user's halls. */
export interface RiteReminder {
  content: string
  /** Address of the picture behind the text. */
  img: string
  /** 0 in a memorial hall, 1 in an ancestral hall. */
  type: 0 | 1
  /** The hall, also an ancestral one. */
  ji_si_tang_id: Id
}

declare module 'contract' {
  interface FamilyRoots {
    /** "2026-4-5", without leading zeros. */
    'GET article/queryLaoHuangLi': { ask: { date: string }; answer: AlmanacDay | null }
    /** In the order to show. */
    'GET JieQi/queryJieQi': { answer: SolarTerm[] | null }
    /** What is due today for the user whom the token names. */
    'GET JieRi/Remind': { answer: RiteReminder[] | null }
  }
}
