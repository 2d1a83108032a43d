import type { BabyProfile } from 'contract/pmz/babies'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** The value in a page's query that marks the reader as a relative. */
export const AS_RELATIVE = '0'

/** A parent's children, the default one first. */
export const loadBabies = async (userId: string): Promise<BabyProfile[]> =>
  (await request(pmzApi.BabyInormation, { userId }, 'POST')).data ?? []
