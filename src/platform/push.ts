import { showMessage } from './messages'
import { storage } from './storage'
import { deviceId } from './system'

export interface PushEvent {
  payload: Record<string, unknown>
}

const SWITCH = 'pushOff'
export const pushClientId = deviceId
export const pushEnabled = () => storage.get(SWITCH) !== true
export const setPushEnabled = (on: boolean) => (on ? storage.remove(SWITCH) : storage.set(SWITCH, true))

let subscriber: ((event: PushEvent) => void) | undefined
/** The handler gets each message once: at once while the app is in front, else when the user taps it. */
export const subscribePush = (handler: (event: PushEvent) => void) => void (subscriber = handler)

export function receivePush({ title, text, payload }: { title: string; text: string } & PushEvent) {
  if (!subscriber || !pushEnabled()) return
  let waiting = true
  const open = () => {
    if (waiting) subscriber?.({ payload })
    waiting = false
  }
  if (document.visibilityState === 'visible') open()
  void showMessage({ title, text, hint: '现在', open })
}

/** The number on the app's icon. */
export function setBadge(count: number) {
  void (navigator as { setAppBadge?: (count: number) => Promise<void> }).setAppBadge?.(count).catch(() => undefined)
}
