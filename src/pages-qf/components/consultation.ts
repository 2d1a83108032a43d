import type { ProviderProfile } from 'contract/zvra/providers'
import { dataOf } from '@/common/answers'
import { navigateTo, redirectTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'

/** Names what a patient has written to a doctor, until the consultation begins. */
export const draftOf = (userId: string, orderType: number) => `consultation ${userId} ${orderType}`

/**
 * Goes on with the consultation that runs with a doctor, `inPlace` of the page that is open. False when there is none. It may
 * have begun on another phone, about something else: what was typed here stays.
 */
export async function resumeConsultation(
  { userId: author, isFolk }: Pick<ProviderProfile, 'userId' | 'isFolk'>,
  { inPlace = false } = {},
): Promise<boolean> {
  const [type, toshenfen] = Number(isFolk) ? ([3, 3] as const) : ([1, 2] as const)
  const data = { serverUserId: author, type }
  if (!dataOf(await requsetFrs({ url: 'zvra/upservice/record/onlineInService', method: 'GET', data }))) return false
  const query = { author, shenfen: 1, toshenfen }
  await (inPlace ? redirectTo('/pages-qf/doctor/liaotian', query) : navigateTo('/pages-qf/doctor/liaotian', query))
  return true
}
