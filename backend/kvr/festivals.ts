import { SolarDay, SolarTerm } from 'tyme4ts'
import { dayText } from '../shared/time/times'

interface Festival {
  id: string
  name: string
  /** Date in the lunar calendar. Empty if `term` is set. */
  date: string
  /** Name of the solar term on which the festival is, if it has no lunar date. */
  term?: string
  picture: string
}
const picture = (name: string) => `/seed/rites/${name}.jpg`
export const festivals: Festival[] = [
  { id: '1', name: '除夕', date: '腊月最后一天', picture: picture('new-year') },
  { id: '2', name: '清明节', date: '', term: '清明', picture: picture('clear-bright') },
  { id: '3', name: '中元节', date: '七月十五', picture: picture('lanterns') },
  { id: '4', name: '重阳节', date: '九月初九', picture: picture('double-ninth') },
  { id: '5', name: '寒衣节', date: '十月初一', picture: picture('winter-clothes') },
  { id: '6', name: '冬至节', date: '', term: '冬至', picture: picture('solstice') },
]
export const OWN_DAY = picture('own-day')

const solarDay = (day: string) => {
  const [year, month, date] = day.split('-').map(Number)
  return SolarDay.fromYmd(year, month, date)
}
function lunarFestivalOn(day: SolarDay): string | undefined {
  const lunar = day.getLunarDay()
  const month = lunar.getLunarMonth()
  // The calendar library has no name for this festival.
  if (month.getMonthWithLeap() === 10 && lunar.getDay() === 1) return '寒衣节'
  return lunar.getFestival()?.getName()
}

export const festivalOn = (day = dayText(Date.now())): Festival | undefined => {
  const date = solarDay(day)
  const [termDay, lunarFestival] = [date.getTermDay(), lunarFestivalOn(date)]
  const termToday = termDay.getDayIndex() ? undefined : termDay.getSolarTerm().getName()
  // The calendar library names only one festival a day, so 清明 would be missing when it is also 上巳节.
  return festivals.find(({ name, term }) => (term ? term === termToday : name === lunarFestival))
}

/** Returns the lunar date of a festival, or its next calendar date if it depends on the sun. */
export function festivalDate({ date, term }: Festival): string {
  if (!term) return date
  const today = dayText(Date.now())
  const year = Number(today.slice(0, 4))
  // The calendar library begins each year of solar terms with the previous winter solstice, so look at several years.
  const [nextDate] = [year, year + 1, year + 2]
    .map((termYear) => SolarTerm.fromName(termYear, term).getSolarDay())
    .filter((day) => !day.isBefore(solarDay(today)))
  return `${nextDate.getMonth()}月${nextDate.getDay()}日`
}
