import type { ProviderProfile } from 'contract/zvra/providers'
import { CONSULTATION, FOLK_CONSULTATION } from 'records/zvra/care'
import { dataOf } from '@/common/answers'
import { forgetDraft } from '@/components/form/formDraftMixin'
import { navigateTo, redirectTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'

/** Names what a patient has written to a doctor, until the consultation begins. */
export const draftOf = (userId: string, orderType: number) => `consultation ${userId} ${orderType}`

/** Goes on with the consultation that runs with a doctor, `inPlace` of the page that is open. False when there is none. */
export async function resumeConsultation(
  { userId: author, isFolk }: Pick<ProviderProfile, 'userId' | 'isFolk'>,
  { inPlace = false } = {},
): Promise<boolean> {
  const [type, toshenfen, orderType] = Number(isFolk)
    ? ([3, 3, FOLK_CONSULTATION] as const)
    : ([1, 2, CONSULTATION] as const)
  const data = { serverUserId: author, type }
  if (!dataOf(await requsetFrs({ url: 'zvra/upservice/record/onlineInService', method: 'GET', data }))) return false
  forgetDraft(draftOf(author, orderType))
  const query = { author, shenfen: 1, toshenfen }
  await (inPlace ? redirectTo('/pages-qf/doctor/liaotian', query) : navigateTo('/pages-qf/doctor/liaotian', query))
  return true
}
