import type { Teacher } from 'contract/lnq/teachers'
import { getVipUserPermission } from '@/utils/api-lnq'

export type Level = '1' | '2'
export const GOLD = '2'

/** Whether the user's membership includes teachers of this level. */
export async function canConsult(level: string | number): Promise<boolean> {
  const { data: rights } = await getVipUserPermission()
  const permission = { '1': 'teacher' as const, [GOLD]: 'goldTeacher' as const }[String(level)]
  // Teachers of other levels are available to everyone.
  return !permission || Number(rights?.[permission]) === 1
}

export const portraitOf = ({ photo, headImage, avatar, gender }: Partial<Teacher>) =>
  [photo, headImage, avatar].find((picture) => picture?.trim()) ??
  `/pages-lnq/static/user/${Number(gender) === 1 ? 'male' : 'female'}.png`

/** Some backends send lists as a string with "|". */
export const entriesOf = (list?: string | string[] | null) =>
  (Array.isArray(list) ? list : (list ?? '').split('|')).filter((entry) => entry.trim())
