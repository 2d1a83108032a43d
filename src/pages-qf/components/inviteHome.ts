import type { DoctorListing, ProviderType } from 'contract/zvra/providers'
import { userId } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'

/** Returns whether the provider is the user. Shows a message in that case, as users can't request their own help. */
export function isSelf({ userId: id }: Pick<DoctorListing, 'userId'>): boolean {
  const isOwn = id === userId('zvra')
  if (isOwn) toast('当前信息为自己')
  return isOwn
}

interface VisitType {
  /** The kind of provider, the kind of visit, and the type of the order. */
  type: ProviderType
  isUpPatient: 1 | 2
  identity: number
}
/** Opens a provider of home visits. */
export function inviteHome(provider: DoctorListing, visitType: VisitType) {
  if (!isSelf(provider)) void navigateTo('/pages-qf/visit/doordetails', { userId: provider.userId, ...visitType })
}
