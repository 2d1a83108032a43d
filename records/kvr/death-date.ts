/** Offset of the earliest time zone (UTC+14) in ms. The date may already be a day ahead there. */
const MAX_TIME_DIFFERENCE = 14 * 3600_000

/** Joins the known parts of a date, such as "1998-7-3", "1912--" or "--". */
export const joinDate = (parts: (string | number)[]) =>
  parts.map((part) => String(part).trim().replace(/^0+/, '')).join('-')

export const splitDate = (date?: string | null): [year: string, month: string, day: string] => {
  const [year = '', month = '', day = ''] = (date ?? '').split('-')
  return [year, month, day]
}

/** Whether this can be a date of death. Rejects future dates, impossible ones and days without a month. */
export function isPossibleDeathDate(date: string): boolean {
  if (!/^\d{0,4}-\d{0,2}-\d{0,2}$/.test(date)) return false
  const [year, month, day] = date.split('-').map(Number)
  // Without a year, allow 29 February.
  const days = new Date(Date.UTC(year ? 2000 + (year % 400) : 2000, month, 0)).getUTCDate()
  if (month > 12 || (day && !month) || day > days) return false
  const today = new Date(Date.now() + MAX_TIME_DIFFERENCE)
  const now = [today.getUTCFullYear(), today.getUTCMonth() + 1, today.getUTCDate()]
  return year * 10000 + month * 100 + day <= now[0] * 10000 + now[1] * 100 + now[2]
}
