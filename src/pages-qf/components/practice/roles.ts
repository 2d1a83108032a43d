import type { EarningsRole } from 'contract/zvra/earnings'
import { requsetFrs } from '@/utils/requset'

/** Role codes in requests for earnings, by the page's `type`. Doctors have code 1. */
const earningsRoles: Record<string, EarningsRole> = { hushi: 2, minjian: 3, user: 4 }
export const roleTypeOf = (type: unknown) => earningsRoles[String(type)] ?? 1

export type Role = keyof typeof ownRecord
/** Loads the user's data as a doctor, nurse or folk doctor. */
export const ownRecord = {
  doctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 1, isFolk: 0 } }),
  nurse: () => requsetFrs({ url: 'zvra/nurse/detail', method: 'GET' }),
  folkDoctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 3, isFolk: 1 } }),
}
