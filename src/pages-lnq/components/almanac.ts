/*
 * Turns a date into the texts of an almanac page. `almanacOf` derives the solar, lunar and
 * sixty-cycle day from the same `SolarDay`, so its entries agree with each other, and adds the
 * luck of the day's two-hour periods. Only the local calendar date counts, apart from the current
 * period, which comes from the clock.
 */
import { SolarDay } from 'tyme4ts'

export interface HourLuck {
  tiangan: string
  dizhi: string
  jixiong: string
  sha: string
  isCurrentHour: boolean
}

const namesOf = (items: { getName(): string }[]) => items.map((item) => item.getName())
const DAY = 86_400_000

/** Weeks begin on Sunday. Week 1 contains January 1st. */
function weekOf(date: Date) {
  // Local midnight, like the day it is subtracted from below. Mixing in UTC could shift the result
  // by a day.
  const newYear = new Date(date.getFullYear(), 0, 1)
  // Rounded, as a clock change makes a day shorter or longer.
  const days = Math.round((new Date(date).setHours(0, 0, 0, 0) - newYear.getTime()) / DAY)
  // Adding the weekday of January 1st fills up the first week. In 2027 that is a Friday (5):
  // January 2nd gives (1 + 5 + 1) / 7 = 1, and Sunday the 3rd gives 8 / 7, rounded up to 2.
  return Math.ceil((days + newYear.getDay() + 1) / 7)
}

export function almanacOf(date: Date) {
  const solar = SolarDay.fromYmd(date.getFullYear(), date.getMonth() + 1, date.getDate())
  const lunar = solar.getLunarDay()
  const day = solar.getSixtyCycleDay()
  const cycle = day.getSixtyCycle()
  const [stem, branch] = [cycle.getHeavenStem(), cycle.getEarthBranch()]
  const [star, mansion] = [day.getTwelveStar(), day.getTwentyEightStar()]
  const gods = (luck: string) => namesOf(day.getGods().filter((god) => god.getLuck().getName() === luck))
  const now = new Date()
  // A period lasts two hours, and the first one begins at 23:00: 23 gives 24 / 2 % 12 = 0, 0 also
  // gives 0, and 13 gives 7. On days other than today, -1 matches no index, so no period is
  // marked.
  const currentHour = now.toDateString() === date.toDateString() ? Math.floor((now.getHours() + 1) / 2) % 12 : -1
  return {
    solarDate: `${solar.getYear()}年${solar.getMonth()}月${solar.getDay()}日`,
    lunarDate: `农历${lunar.getLunarMonth().getName()}${lunar.getName()}`,
    ganzhi: `${day.getYear().getName()}年 ${day.getMonth().getName()}月 ${cycle.getName()}日`,
    zodiac: `属${day.getYear().getEarthBranch().getZodiac().getName()}`,
    weekday: `周${solar.getWeek().getName()}`,
    weekNum: weekOf(date),
    yi: namesOf(day.getRecommends()),
    ji: namesOf(day.getAvoids()),
    nayin: cycle.getSound().getName(),
    chong: `冲${branch.getOpposite().getZodiac().getName()}煞${branch.getOminous().getName()}`,
    zhishen: `${star.getName()}(${star.getEcliptic().getLuck().getName()})`,
    caishen: stem.getWealthDirection().getName(),
    xishen: stem.getJoyDirection().getName(),
    fushen: stem.getMascotDirection().getName(),
    jishen: gods('吉'),
    xiongshen: gods('凶'),
    taishen: day.getFetusDay().getName(),
    jianchu: day.getDuty().getName(),
    xingsu: `${mansion.getName()}${mansion.getAnimal().getName()}(${mansion.getLuck().getName()})`,
    pengzuGan: stem.getPengZuHeavenStem().getName(),
    pengzuZhi: branch.getPengZuEarthBranch().getName(),
    shichen: day.getHours().map((hour, index): HourLuck => {
      // The name has two characters, one for the stem and one for the branch, and is taken apart
      // like an array.
      const [tiangan, dizhi] = hour.getSixtyCycle().getName()
      const jixiong = hour.getTwelveStar().getEcliptic().getLuck().getName()
      const sha = `煞${hour.getSixtyCycle().getEarthBranch().getOminous().getName()}`
      return { tiangan, dizhi, jixiong, sha, isCurrentHour: index === currentHour }
    }),
  }
}
