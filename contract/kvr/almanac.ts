import type { Id } from '../values'

/** Texts about a day in the traditional Chinese almanac. */
export interface AlmanacDay {
  /** Lunar month and day. */
  monthInChinese: string
  dayInChinese: string
  /** Names of the year, month and day in the traditional 60-part cycle. */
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
  /** "吉" (lucky) or "凶" (unlucky) for each two-hour period of the day. */
  timeTianShenLuck: string[]
  zhiXing: string
  dayJiShen: string[]
  dayPositionTai: string
  dayXiongSha: string[]
  pengZuGan: string
  pengZuZhi: string
  xingXiu: string
}

/** One of the 24 solar terms, which divide the year in the Chinese calendar. */
export interface SolarTerm {
  id: Id
  title: string
  /** Formatted for display. */
  date: string
  /** URL of the small picture for the home tab. */
  img1: string
  /** URL of the banner for the list of solar terms. */
  img2: string
  /** URL of the large picture for the solar term's page. */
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

/** A reminder that a memorial ceremony is due today. */
export interface RiteReminder {
  content: string
  /** URL of the reminder's picture. */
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
    /** Today's reminders, except for halls in which the caller has already held a ceremony today. */
    'GET JieRi/Remind': { response: RiteReminder[] | null }
  }
}
