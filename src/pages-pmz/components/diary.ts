import type { BabyPeriod, DiaryEntry } from 'contract/pmz/diary'
import { toastError } from '@/common/responses'
import { toast, withLoading } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { AS_RELATIVE } from './family'

const twoDigits = (number: number) => String(number).padStart(2, '0')
/** Returns request parameters for a month. Its number is in `standby02`. */
export const monthOf = (date: Date) => ({ year: String(date.getFullYear()), standby02: twoDigits(date.getMonth() + 1) })
export const dayOf = (date: Date) => ({ ...monthOf(date), day: twoDigits(date.getDate()) })

export interface Reader {
  babyId: string
  /** "0" for relatives. */
  lookbbxx?: string
  /** The parent's id, only set for relatives. */
  babyuserId?: string
}

const PRIVATE = 2
/** Loads the entries of a month or a day. Relatives don't get private ones. */
export async function loadDiary(
  { babyId, lookbbxx, babyuserId = '' }: Reader,
  period: Omit<BabyPeriod, 'babyId'>,
): Promise<DiaryEntry[]> {
  const query = { ...period, babyId, flag: period.day ? ('1' as const) : ('0' as const), userId: babyuserId }
  const rows = (await request(pmzApi.BabyselectList, query, 'POST', { quiet: true })).data ?? []
  const entries = [...new Map(rows.map((entry) => [entry.id, entry])).values()]
  return lookbbxx === AS_RELATIVE ? entries.filter(({ state }) => Number(state) !== PRIVATE) : entries
}

export const UNKNOWN_SIZE = { heigth: '–', weight: '–' }
export async function loadSize(babyId: string, period: Omit<BabyPeriod, 'babyId'>) {
  const pending = request(pmzApi.pmzBabyGaoDiaryById, { ...period, babyId }, 'POST', { quiet: true })
  const response = await pending.catch(() => undefined)
  if (!response) return UNKNOWN_SIZE
  const [measurement] = response.data ?? []
  return { heigth: measurement?.heigth || '0', weight: measurement?.weight || '0' }
}

/** Loads the latest measurement and diary entry from this month or the previous one. */
export async function loadLatest(reader: Reader) {
  const now = new Date()
  const months = [now, new Date(now.getFullYear(), now.getMonth() - 1)].map(monthOf)
  const [sizes, diaries] = await Promise.all([
    Promise.all(months.map((month) => loadSize(reader.babyId, month))),
    Promise.all(months.map((month) => loadDiary(reader, month).catch(() => []))),
  ])
  return {
    size: sizes.find(({ heigth }) => Number(heigth)),
    day: diaries.map((entries) => entries.at(-1)).find(Boolean),
  }
}

/** Opens the diary entry from the same day a year earlier. */
export async function openYearAgo(reader: Reader, day: Date) {
  const [{ year, ...rest }, { babyId, lookbbxx }] = [dayOf(day), reader]
  try {
    const [entry] = await withLoading(loadDiary(reader, { ...rest, year: String(Number(year) - 1) }))
    if (!entry) return toast('暂无往年今日记录')
    void navigateTo('/pages-pmz/aboutPerson/keepadiary2', { babyId, type: 'edit', id: entry.id, lookbbxx })
  } catch (error) {
    toastError(error)
  }
}
