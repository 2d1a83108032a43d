/** In China's time zone, wherever the backend runs. */
const inChina = (ms: number) => new Date(ms + 8 * 3600_000).toISOString()

/** "2026-12-22 14:05:30" */
export const timeText = (ms: number) => inChina(ms).slice(0, 19).replace('T', ' ')
/** "2026-12-22" */
export const dayText = (ms: number) => inChina(ms).slice(0, 10)

/** The first and the last moment of a month such as "2026-04". */
export function monthOf(month: string): [number, number] {
  const [year, number] = month.split('-').map(Number)
  const start = (months: number) => Date.UTC(year, number - 1 + months) - 8 * 3600_000
  return [start(0), start(1) - 1]
}

export function countdown(ms: number) {
  const left = Math.max(0, Math.floor(ms / 1000))
  const [minutes, hours, days] = [60, 3600, 86_400].map((seconds) => Math.floor(left / seconds))
  return { days, hours: hours % 24, minutes: minutes % 60, seconds: left % 60 }
}

/** Formats a time for lists: "14:05", "昨天", "12-20", "2025-12-20". */
export function recentText(ms: number): string {
  const [day, today] = [dayText(ms), dayText(Date.now())]
  if (day === today) return inChina(ms).slice(11, 16)
  if (day === dayText(Date.now() - 24 * 3600_000)) return '昨天'
  return day.slice(0, 4) === today.slice(0, 4) ? day.slice(5) : day
}
