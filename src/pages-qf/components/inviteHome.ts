import type { DoctorListing, ProviderType } from 'contract/zvra/providers'
import { userId } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'

/** Returns whether this doctor or nurse is the current user. If so, also shows a message. */
export function isSelf({ userId: id }: Pick<DoctorListing, 'userId'>): boolean {
  const isOwn = id === userId('zvra')
  if (isOwn) toast('当前信息为自己')
  return isOwn
}

interface VisitType {
  type: ProviderType
  isUpPatient: 1 | 2
  identity: number
}
export function inviteHome(provider: DoctorListing, visitType: VisitType) {
  if (!isSelf(provider)) void navigateTo('/pages-qf/visit/doordetails', { userId: provider.userId, ...visitType })
}
