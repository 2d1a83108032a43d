import type { Teacher } from 'contract/lnq/teachers'
import { getVipUserPermission } from '@/utils/api-lnq'

export type Level = '1' | '2'
export const GOLD = '2'

/** Whether the user's membership reaches so far; rejects when that can't be told. */
export async function mayConsult(level: string | number): Promise<boolean> {
  const { data: rights } = await getVipUserPermission()
  const needed = { '1': 'teacher' as const, [GOLD]: 'goldTeacher' as const }[String(level)]
  // Teachers of other levels are there for everybody.
  return !needed || Number(rights?.[needed]) === 1
}

export const portraitOf = ({ photo, headImage, avatar, gender }: Partial<Teacher>) =>
  [photo, headImage, avatar].find((picture) => picture?.trim()) ??
  `/pages-lnq/static/user/${Number(gender) === 1 ? 'male' : 'female'}.png`

/** Qualifications and fields come as a list, or as a text with "|" between them. */
export const entriesOf = (told?: string | string[] | null) =>
  (Array.isArray(told) ? told : (told ?? '').split('|')).filter((entry) => entry.trim())
