/** Backends send the URLs of pictures as a list, as a comma-separated string, or not at all. */
export const urlsIn = (urls?: string | string[] | null): string[] =>
  (Array.isArray(urls) ? urls : (urls ?? '').split(',')).map((url) => url.trim()).filter(Boolean)

export const textIn = (html: string) => new DOMParser().parseFromString(html, 'text/html').body.textContent

/** Converts an id for backends that need a number. Ids that are too large for a number stay strings. */
export const asNumber = (id: string) => (Number.isSafeInteger(Number(id)) ? Number(id) : id)

const twoDigits = (value: number) => String(value).padStart(2, '0')
const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Formats a time in ms as "03-07 9:05", in China's time zone. */
export function formatDate(time: unknown) {
  // Some backends send the milliseconds as text.
  const date = new Date(String(time).length > 10 ? Number(time) + 8 * HOUR : NaN)
  if (Number.isNaN(date.getTime())) return '--:--'
  return `${twoDigits(date.getUTCMonth() + 1)}-${twoDigits(date.getUTCDate())} ${date.getUTCHours()}:${twoDigits(date.getUTCMinutes())}`
}

/** Formats a time in ms for requests, as "2026-03-07 09:05:00" in China's time zone. */
export const timeText = (time: number) => new Date(time + 8 * HOUR).toISOString().slice(0, 19).replace('T', ' ')

/** Formats "2026-12-23 09:05:00" as "今天 09:05", "昨天 09:05" or "前天 09:05". Older times keep their date. */
export function recentTime(time: string) {
  const [day, clock = ''] = time.split(' ')
  const name = ['今天', '昨天', '前天'].find(
    (_, ago) => day === new Date(Date.now() + 8 * HOUR - ago * DAY).toISOString().slice(0, 10),
  )
  return name ? `${name} ${clock.slice(0, 5)}` : time.slice(0, 16)
}

/** Returns the time that has passed since `time` (in ms), in the largest unit: "3天". */
export function formateTime(time: number) {
  const passed = Math.max(0, Date.now() - time)
  const [size, unit] = (
    [
      [DAY, '天'],
      [HOUR, '小时'],
      [MINUTE, '分钟'],
      [SECOND, '秒'],
    ] as const
  ).find(([size]) => passed >= size) ?? [SECOND, '秒']
  return Math.floor(passed / size) + unit
}

/** "03-07" for a date, "10:30" for the time of day "10:30:00". */
export function timestampToMonthDay(time: number | string) {
  if (Number(time)) return formatDate(time).slice(0, 5)
  const date = new Date(time)
  if (!Number.isNaN(date.getTime())) return `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
  return String(time).includes(':') ? String(time).slice(0, 5) : ''
}

/** "03-07" for "2026-03-07 09:05:00"; with the year if it isn't the current one. */
export const dayOf = (time?: string | null) =>
  time?.slice(Number(time.slice(0, 4)) === new Date().getFullYear() ? 5 : 0, 10) ?? ''

/** Formats a date as "2026-03-07". Returns an empty string if it is missing or invalid. */
export function dateymd(time?: string | number | Date | null) {
  // `new Date('2026-03-07')` would be midnight in UTC, not in local time.
  const isDay = typeof time === 'string' && /^\d{4}-\d+-\d+$/.test(time)
  const date = new Date(isDay ? time.replace(/-/g, '/') : (time ?? NaN))
  if (Number.isNaN(date.getTime())) return ''
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}
