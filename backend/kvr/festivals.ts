import { SolarDay, SolarTerm } from 'tyme4ts'
import { dayText } from '../shared/time/times'

/** The days on which families remember their dead. */
interface Festival {
  id: string
  /** As the calendar calls it. */
  name: string
  /** By the moon's calendar. */
  date: string
  /** The solar term whose day it is: its date differs from year to year. */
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
/** Behind the days that a family has chosen itself. */
export const OWN_DAY = picture('own-day')

const solarDay = (day: string) => {
  const [year, month, date] = day.split('-').map(Number)
  return SolarDay.fromYmd(year, month, date)
}
function nameOf(day: SolarDay): string | undefined {
  const lunar = day.getLunarDay()
  const month = lunar.getLunarMonth()
  // The calendar has no name for the day on which warm clothes are sent.
  if (month.getMonthWithLeap() === 10 && lunar.getDay() === 1) return '寒衣节'
  return lunar.getFestival()?.getName()
}

export const festivalOn = (day = dayText(Date.now())): Festival | undefined => {
  const name = nameOf(solarDay(day))
  return festivals.find((festival) => festival.name === name)
}

/** In words; one that moves with the sun has the date on which it comes next. */
export function dateOf({ date, term }: Festival): string {
  if (!term) return date
  const today = dayText(Date.now())
  const year = Number(today.slice(0, 4))
  // A year of terms begins with the winter solstice before it.
  const [next] = [year, year + 1, year + 2]
    .map((each) => SolarTerm.fromName(each, term).getSolarDay())
    .filter((day) => !day.isBefore(solarDay(today)))
  return `${next.getMonth()}月${next.getDay()}日`
}
