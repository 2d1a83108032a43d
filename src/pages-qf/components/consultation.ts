import type { ProviderProfile } from 'contract/zvra/providers'
import { dataOf } from '@/common/responses'
import { currentPage, navigateTo, redirectTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'

/** Returns the key for the draft of a consultation that hasn't started. */
export const draftKeyOf = (userId: string, orderType: number) => `consultation ${userId} ${orderType}`

/** Opens the running consultation with a doctor. Returns false if there is none. */
export async function resumeConsultation(
  { userId: author, isFolk }: Pick<ProviderProfile, 'userId' | 'isFolk'>,
  { replacesPage = false } = {},
): Promise<boolean> {
  const [type, toshenfen] = Number(isFolk) ? ([3, 3] as const) : ([1, 2] as const)
  const data = { serverUserId: author, type }
  const page = currentPage()
  const isRunning = dataOf(await requsetFrs({ url: 'zvra/upservice/record/onlineInService', method: 'GET', data }))
  // The user has gone back in the meantime.
  if (currentPage() !== page) return true
  if (!isRunning) return false
  const query = { author, shenfen: 1, toshenfen }
  await (replacesPage ? redirectTo('/pages-qf/doctor/liaotian', query) : navigateTo('/pages-qf/doctor/liaotian', query))
  return true
}
