const two = (number: number) => String(number).padStart(2, '0')
const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000]

/** "09:05" */
const clockOf = (date: Date) => `${two(date.getHours())}:${two(date.getMinutes())}`

/** Over what is said after a while: "3月7日09:05" */
export function momentOf(time: number): string {
  const date = new Date(time)
  return `${date.getMonth() + 1}月${date.getDate()}日${clockOf(date)}`
}

/** In a list: "09:05" of today, "昨天", "3月7日"; nothing for 0. */
export function dayOf(time: number): string {
  if (!time) return ''
  const [then, now] = [new Date(time), new Date()]
  if (then.toDateString() === now.toDateString()) return clockOf(then)
  now.setDate(now.getDate() - 1)
  return then.toDateString() === now.toDateString() ? '昨天' : `${then.getMonth() + 1}月${then.getDate()}日`
}

/** How long ago: "刚刚", "5分钟前", "昨天", "3天前", then the date; nothing for 0. */
export function agoOf(time: number): string {
  if (!time) return ''
  const passed = Date.now() - time
  if (passed < MINUTE) return '刚刚'
  if (passed < HOUR) return `${Math.floor(passed / MINUTE)}分钟前`
  if (passed < DAY) return `${Math.floor(passed / HOUR)}小时前`
  const days = Math.floor(passed / DAY)
  if (days < 7) return days === 1 ? '昨天' : `${days}天前`
  const date = new Date(time)
  const day = `${two(date.getMonth() + 1)}-${two(date.getDate())}`
  return date.getFullYear() === new Date().getFullYear() ? day : `${date.getFullYear()}-${day}`
}
