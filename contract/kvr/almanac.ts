import type { Id } from '../values'

/** A day of the traditional almanac. All values are formatted for display. */
export interface AlmanacDay {
  /** Lunar month and day. */
  monthInChinese: string
  dayInChinese: string
  /** Stem and branch of the year, the month and the day. */
  yearInGanZhi: string
  monthInGanZhi: string
  dayInGanZhi: string
  weekInChinese: string
  /** Day of the year. */
  indexInYear: string
  /** Recommended activities. */
  dayYi: string[]
  /** Discouraged activities. */
  dayJi: string[]
  dayNaYin: string
  dayChongDescSha: string
  dayTianShen: string
  /** Luck of the twelve double hours. */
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
  /** Formatted for display. */
  date: string
  /** URL of the small picture for the home tab. */
  img1: string
  /** URL of the banner for the list of solar terms. */
  img2: string
  /** URL of the picture above the text. */
  img3: string
  /** Introduction, as HTML. */
  content: string
  /** Historical origins, as HTML. */
  lishi: string
  /** Weather, as HTML. */
  qixiang: string
  /** Natural signs of this time of year, as HTML. */
  xianxiang: string
  /** Customs, as HTML. */
  wensu: string
  /** 1 for the current term. */
  isCurrentTerm?: 0 | 1
}

/** A reminder of the rites that are due today in one of the user's halls. */
export interface RiteReminder {
  content: string
  /** URL of the picture above the text. */
  img: string
  /** 0 memorial hall, 1 ancestral hall. */
  type: 0 | 1
  /** Id of the memorial or ancestral hall. */
  ji_si_tang_id: Id
}

declare module 'contract' {
  interface FamilyRoots {
    /** `date` has no leading zeros, such as "2026-4-5". */
    'GET article/queryLaoHuangLi': { request: { date: string }; response: AlmanacDay | null }
    /** In display order. */
    'GET JieQi/queryJieQi': { response: SolarTerm[] | null }
    /** Today's reminders for the caller. Halls in which they have already held a rite today are left out. */
    'GET JieRi/Remind': { response: RiteReminder[] | null }
  }
}
