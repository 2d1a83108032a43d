import type { DoctorListing, ProviderType } from 'contract/zvra/providers'
import { userId } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'

/** Nobody asks themselves for help. */
export function isSelf({ userId: id }: Pick<DoctorListing, 'userId'>): boolean {
  const isOwn = id === userId('zvra')
  if (isOwn) toast('当前信息为自己')
  return isOwn
}

interface Need {
  /** Who comes, for which need of the list, and what is paid for. */
  type: ProviderType
  isUpPatient: 1 | 2
  identity: number
}
/** Shows a doctor or nurse who could come home. */
export function inviteHome(provider: DoctorListing, need: Need) {
  if (!isSelf(provider)) void navigateTo('/pages-qf/visit/doordetails', { userId: provider.userId, ...need })
}
