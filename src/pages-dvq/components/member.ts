import { userId } from '@/common/session'
import { navigateTo } from '@/platform/navigation'

export const isMember = () => Boolean(userId('dvq').trim())

/** Leads a guest to the login. */
export function asMember(): boolean {
  if (!isMember()) void navigateTo('/pages/login/login')
  return isMember()
}
