/*
 * Answers two public requests about the traditional Chinese calendar: the almanac entry of one
 * day, and 24 solar terms with their texts and pictures. Both first turn a date into a `SolarDay`
 * through `dayOf`, so a date the calendar library can't handle ends in the same refusal.
 * Everything else is read from that day's library objects, except the descriptions of the terms,
 * which are looked up in `termTexts` by the term's name.
 */
import type { SolarTerm as Term } from 'contract/kvr/almanac'
import { SolarDay, SolarTerm, SolarYear } from 'tyme4ts'
import { area, Refusal } from '../shared/request/area'
import { html } from '../shared/text/html'
import { dayText } from '../shared/time/times'
import { termTexts } from './solar-terms'

const { publicRoute } = area('kvr')

const names = (all: { getName(): string }[]) => all.map((one) => one.getName())
/**
 * An empty list becomes a single entry "无" (none), so the lists of advice and of gods have at
 * least one entry.
 */
const orNoneText = (all: string[]) => (all.length ? all : ['无'])

/**
 * Expects text such as "2026-3-5", which becomes the numbers 2026, 3 and 5. Errors thrown by the
 * library inside the `try` become one refusal for the user.
 */
function dayOf(date: unknown): SolarDay {
  const [year, month, day] = String(date).split('-').map(Number)
  try {
    // Refuse the years 1 and 9999, because the calendar library can't calculate all of their days.
    for (const near of [year - 1, year + 1]) SolarYear.fromYear(near)
    // The library throws for days that don't exist, such as 30 February.
    return SolarDay.fromYmd(year, month, day)
  } catch {
    throw new Refusal('没有这一天的黄历')
  }
}

publicRoute('GET article/queryLaoHuangLi', ({ data }) => {
  const day = dayOf(data.date)
  const lunar = day.getLunarDay()
  const almanac = day.getSixtyCycleDay()
  const cycle = almanac.getSixtyCycle()
  const [stem, branch] = [cycle.getHeavenStem(), cycle.getEarthBranch()]
  // Picks the day's gods by their luck: "吉" for the good ones, "凶" for the bad ones.
  const gods = (luck: string) => orNoneText(names(almanac.getGods().filter((god) => god.getLuck().getName() === luck)))
  const mansion = almanac.getTwentyEightStar()
  return {
    monthInChinese: lunar.getLunarMonth().getName(),
    dayInChinese: lunar.getName(),
    yearInGanZhi: `${almanac.getYear().getName()}年`,
    monthInGanZhi: `${almanac.getMonth().getName()}月`,
    dayInGanZhi: `${cycle.getName()}日`,
    weekInChinese: `星期${day.getWeek().getName()}`,
    indexInYear: `第${day.getIndexInYear() + 1}天`,
    dayYi: orNoneText(names(almanac.getRecommends())),
    dayJi: orNoneText(names(almanac.getAvoids())),
    dayNaYin: cycle.getSound().getName(),
    dayChongDescSha: `冲${branch.getOpposite().getZodiac().getName()} 煞${branch.getOminous().getName()}`,
    dayTianShen: almanac.getTwelveStar().getName(),
    timeTianShenLuck: almanac.getHours().map((hour) => hour.getTwelveStar().getEcliptic().getLuck().getName()),
    zhiXing: almanac.getDuty().getName(),
    dayJiShen: gods('吉'),
    dayPositionTai: almanac.getFetusDay().getName(),
    dayXiongSha: gods('凶'),
    pengZuGan: stem.getPengZuHeavenStem().getName(),
    pengZuZhi: branch.getPengZuEarthBranch().getName(),
    xingXiu: mansion.getName() + mansion.getSevenStar().getName() + mansion.getAnimal().getName(),
  }
})

const TERMS = 24
/** The next 24 solar terms, starting with the current one. */
publicRoute('GET JieQi/queryJieQi', () => {
  // Today's date makes the round trip through text so that `dayOf` can parse it like a requested
  // date.
  const current = dayOf(dayText(Date.now())).getTerm()
  return Array.from({ length: TERMS }, (_, index) => termOf(current.next(index), index))
})

/**
 * `index` is the distance from the current term, so only index 0 gets `isCurrentTerm: 1`. The
 * term's name must be a key of `termTexts`, or taking its texts apart below throws.
 */
function termOf(term: SolarTerm, index: number): Term {
  const title = term.getName()
  const day = term.getSolarDay()
  // Pictures are numbered from the first term of spring.
  const number = Object.keys(termTexts).indexOf(title) + 1
  // The first term's card is "/seed/terms/01-card.jpg": numbers below 10 get a leading zero.
  const picture = (kind: string) => `/seed/terms/${String(number).padStart(2, '0')}-${kind}.jpg`
  const { introduction, origins, weather, nature, customs } = termTexts[title]
  // Three natural signs, one for each of the three parts (候) of a term.
  const [first, second, third] = nature
  return {
    id: String(number),
    title,
    date: `${day.getMonth()}月${day.getDay()}日`,
    img1: picture('card'),
    img2: picture('banner'),
    img3: picture('scene'),
    content: html(introduction),
    lishi: html(origins),
    qixiang: html(weather),
    xianxiang: html(`一候${first}，二候${second}，三候${third}。`),
    wensu: html(customs),
    isCurrentTerm: index ? 0 : 1,
  }
}
