const twoDigits = (number: number) => String(number).padStart(2, '0')
const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000]

/** Accepts ms, an ISO date or "2026-03-07 09:05:00" in China's time zone. Returns 0 for an invalid time. */
export function toMs(sendTime?: string | number | null): number {
  if (Number(sendTime)) return Number(sendTime)
  const text = String(sendTime ?? '')
  return new Date(/^[\d-]+ [\d:]+$/.test(text) ? text.replace(' ', 'T') + '+08:00' : text).getTime() || 0
}

/** In China's time zone. */
function dateParts(time: number) {
  const date = new Date(time + 8 * HOUR)
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    clock: `${twoDigits(date.getUTCHours())}:${twoDigits(date.getUTCMinutes())}`,
  }
}
const daysSince = (time: number) => Math.floor((Date.now() + 8 * HOUR) / DAY) - Math.floor((time + 8 * HOUR) / DAY)

/** Returns "3月7日09:05". */
export function dateAndTime(time: number): string {
  const { month, day, clock } = dateParts(time)
  return `${month}月${day}日${clock}`
}

/** Returns "09:05" for today, "昨天" or "3月7日"; an empty string for 0. */
export function timeOrDate(time: number): string {
  if (!time) return ''
  const [{ month, day, clock }, days] = [dateParts(time), daysSince(time)]
  return days < 1 ? clock : days === 1 ? '昨天' : `${month}月${day}日`
}

/** Returns a relative time such as "5分钟前" or "3天前", after a week the date; an empty string for 0. */
export function timeAgo(time: number): string {
  if (!time) return ''
  const passed = Date.now() - time
  if (passed < MINUTE) return '刚刚'
  if (passed < HOUR) return `${Math.floor(passed / MINUTE)}分钟前`
  if (passed < DAY) return `${Math.floor(passed / HOUR)}小时前`
  const days = Math.floor(passed / DAY)
  if (days < 7) return days === 1 ? '昨天' : `${days}天前`
  const { year, month, day } = dateParts(time)
  const date = `${twoDigits(month)}-${twoDigits(day)}`
  return year === dateParts(Date.now()).year ? date : `${year}-${date}`
}
