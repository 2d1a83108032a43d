import { userId } from '@/common/session'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** What the user advertises as; nothing when they never applied. */
export async function ownAdvertiser() {
  const { data } = await request(pmzApi.pmzAdvertiserEnter, { mid: userId('pmz') }, 'POST')
  return data?.[0]
}
