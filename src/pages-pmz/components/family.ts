import type { BabyProfile } from 'contract/pmz/babies'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** If `lookbbxx` in a page's query has this value, the user is a relative, not the parent. */
export const AS_RELATIVE = '0'

/** Returns a parent's children, the default one first. */
export const loadBabies = async (userId: string): Promise<BabyProfile[]> =>
  (await request(pmzApi.BabyInormation, { userId }, 'POST')).data ?? []
