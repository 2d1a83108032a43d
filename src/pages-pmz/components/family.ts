import type { BabyProfile } from 'contract/pmz/babies'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** What a relative may see of someone's baby comes with this in a page's address. */
export const AS_RELATIVE = '0'

/** Somebody's children, the one that is shown first before the others. */
export const loadBabies = async (userId: string): Promise<BabyProfile[]> =>
  (await request(pmzApi.BabyInormation, { userId }, 'POST')).data ?? []
