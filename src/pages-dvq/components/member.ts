import { userId } from '@/common/session'
import { navigateTo } from '@/platform/navigation'

export const isMember = () => Boolean(userId('dvq').trim())

/** Opens the login page for guests. */
export function asMember(): boolean {
  if (!isMember()) void navigateTo('/pages/login/login')
  return isMember()
}
