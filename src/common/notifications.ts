import { subscribeToNotifications } from '@/platform/notifications'
import { askPermission, permissionState } from '@/platform/permissions'
import { pushEnabled } from '@/platform/push'
import { privacyConsent } from '@/platform/runtime'
import { isInstalled } from '@/platform/system'
import { isGuest, userId } from './session'

/** Lets the phone show push messages while the app is closed. An installed app asks for the permission once. */
export async function allowNotifications() {
  if (isGuest() || !pushEnabled(userId('vq')) || !(await privacyConsent())) return
  if (isInstalled() && permissionState('notifications') === 'unasked') await askPermission('notifications')
  if (permissionState('notifications') === 'granted') await subscribeToNotifications()
}
