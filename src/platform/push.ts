import { onPush } from './inbox'
import { storage } from './storage'
import { deviceId } from './system'

export interface PushEvent {
  payload: Record<string, unknown>
}

const SWITCH = 'pushOff'
export const pushClientId = deviceId
export const pushEnabled = () => storage.get(SWITCH) !== true
export const setPushEnabled = (on: boolean) => (on ? storage.remove(SWITCH) : storage.set(SWITCH, true))

export function subscribePush(handler: (event: PushEvent) => void) {
  onPush((payload) => pushEnabled() && handler({ payload }))
}

/** The number on the app's icon. */
export function setBadge(count: number) {
  void (navigator as { setAppBadge?: (count: number) => Promise<void> }).setAppBadge?.(count).catch(() => undefined)
}
