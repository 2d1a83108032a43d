import type { EarningsRole } from 'contract/zvra/earnings'
import { requsetFrs } from '@/utils/requset'

/** Whose money a page is about: 1 a doctor's, 2 a nurse's, 3 a folk doctor's, 4 the user's own. */
const earningsRoles: Record<string, EarningsRole> = { hushi: 2, minjian: 3, user: 4 }
export const roleTypeOf = (type: unknown) => earningsRoles[String(type)] ?? 1

export type Role = keyof typeof ownRecord
/** What the user has told of themselves in each role; nothing when they don't practise in it. */
export const ownRecord = {
  doctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 1, isFolk: 0 } }),
  nurse: () => requsetFrs({ url: 'zvra/nurse/detail', method: 'GET' }),
  folkDoctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 3, isFolk: 1 } }),
}
