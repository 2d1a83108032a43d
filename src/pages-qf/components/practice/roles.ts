import type { EarningsRole } from 'contract/zvra/earnings'
import { requsetFrs } from '@/utils/requset'

/** 1 doctor, 2 nurse, 3 folk doctor, 4 the user's own balance. */
const earningsRoles: Record<string, EarningsRole> = { hushi: 2, minjian: 3, user: 4 }
export const roleTypeOf = (type: unknown) => earningsRoles[String(type)] ?? 1

export type Role = keyof typeof ownRecord
/** The responses are empty if the user has no record in the role. */
export const ownRecord = {
  doctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 1, isFolk: 0 } }),
  nurse: () => requsetFrs({ url: 'zvra/nurse/detail', method: 'GET' }),
  folkDoctor: () => requsetFrs({ url: 'zvra/doctor/detail', method: 'GET', data: { type: 3, isFolk: 1 } }),
}
