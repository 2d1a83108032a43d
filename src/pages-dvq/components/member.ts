import { userId } from '@/common/session'
import { navigateTo } from '@/platform/navigation'

export const isMember = () => Boolean(userId('dvq').trim())

/** Returns whether the user is logged in. Guests see the login page. */
export function asMember(): boolean {
  if (!isMember()) void navigateTo('/pages/login/login')
  return isMember()
}
