const two = (number: number) => String(number).padStart(2, '0')
const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000]

/**
 * Converts a time to ms. Accepts all formats of the backends; texts without a time zone are in China's. Returns 0 for
 * an invalid time.
 */
export function timeOf(sendTime?: string | number | null): number {
  if (Number(sendTime)) return Number(sendTime)
  const text = String(sendTime ?? '')
  return new Date(/^[\d-]+ [\d:]+$/.test(text) ? text.replace(' ', 'T') + '+08:00' : text).getTime() || 0
}

/** Returns the parts of a date in China's time zone. */
function parts(time: number) {
  const date = new Date(time + 8 * HOUR)
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    clock: `${two(date.getUTCHours())}:${two(date.getUTCMinutes())}`,
  }
}
const daysSince = (time: number) => Math.floor((Date.now() + 8 * HOUR) / DAY) - Math.floor((time + 8 * HOUR) / DAY)

/** The time above a message: "3月7日09:05" */
export function momentOf(time: number): string {
  const { month, day, clock } = parts(time)
  return `${month}月${day}日${clock}`
}

/** The time in a list: "09:05" for today, "昨天", "3月7日"; empty for 0. */
export function dayOf(time: number): string {
  if (!time) return ''
  const [{ month, day, clock }, days] = [parts(time), daysSince(time)]
  return days < 1 ? clock : days === 1 ? '昨天' : `${month}月${day}日`
}

/** The time since then: "刚刚", "5分钟前", "昨天", "3天前", later the date; empty for 0. */
export function agoOf(time: number): string {
  if (!time) return ''
  const passed = Date.now() - time
  if (passed < MINUTE) return '刚刚'
  if (passed < HOUR) return `${Math.floor(passed / MINUTE)}分钟前`
  if (passed < DAY) return `${Math.floor(passed / HOUR)}小时前`
  const days = Math.floor(passed / DAY)
  if (days < 7) return days === 1 ? '昨天' : `${days}天前`
  const { year, month, day } = parts(time)
  const date = `${two(month)}-${two(day)}`
  return year === parts(Date.now()).year ? date : `${year}-${date}`
}
