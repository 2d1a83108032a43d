import { closeOverlays } from './overlays'
import { showMessage } from './messages'
import { subscribeToNotifications, unsubscribeFromNotifications } from './notifications'
import { permissionState } from './permissions'
import { speak } from './sound'
import { storage } from './storage'
import { deviceId } from './system'

/** `payload` contains the backend's data for the app, such as the type of the message. */
export interface PushEvent<Payload = unknown> {
  payload: Payload
}

export const pushClientId = deviceId

declare module './storage' {
  interface Stored {
    [user: `pushOff:${string}`]: true
  }
}
/** The storage key of the setting that turns off push messages for a user. */
const disabledKey = (user: string) => `pushOff:${user}` as const
export const pushEnabled = (user: string) => storage.get(disabledKey(user)) !== true
export function setPushEnabled(user: string, on: boolean) {
  if (on) storage.remove(disabledKey(user))
  else storage.set(disabledKey(user), true)
  const isWanted = on && permissionState('notifications') === 'granted'
  void (isWanted ? subscribeToNotifications() : unsubscribeFromNotifications())
}

interface Subscriber<Payload = unknown> {
  /** Whether the user wants push messages. */
  isEnabled(): boolean
  /** Called once for each message, when the user taps it. */
  open(event: PushEvent<Payload>): void
  /** Whether the current page already shows what the message is about. */
  isShown(event: PushEvent<Payload>): boolean
}
let subscriber: Subscriber | undefined
/** Set if the user has tapped a notification while the app was starting. */
let earlyTap: PushEvent | undefined
export function subscribePush<Payload>(handlers: Subscriber<Payload>) {
  subscriber = handlers as Subscriber
  if (earlyTap) openPush(earlyTap)
  earlyTap = undefined
}
// The service worker tells the open app which notification the user has tapped.
navigator.serviceWorker?.addEventListener?.('message', ({ data }) => {
  if (!data?.payload) return
  if (subscriber) openPush({ payload: data.payload })
  else earlyTap = { payload: data.payload }
})
function openPush(event: PushEvent) {
  closeOverlays()
  subscriber?.open(event)
}

export interface PushMessage extends PushEvent {
  title: string
  text: string
  /** The text that is read aloud when the message arrives. */
  aloud?: string
  /** The subject, such as the id of an order. The newest message about it replaces the earlier one. */
  about?: string
  /** In ms. */
  sentAt?: number
}
/**
 * Shows a message. While the app is hidden, only reads it aloud, as the phone may end the app before the user returns.
 * Returns what it has done, or `undefined` if the message has to come again.
 */
export function receivePush(message: PushMessage): 'received' | 'heard' | undefined {
  const { title, text, payload, aloud, about, sentAt } = message
  if (!subscriber) return undefined
  if (!subscriber.isEnabled()) return 'received'
  if (aloud) speak(aloud)
  if (document.hidden) return aloud ? 'heard' : undefined
  if (subscriber.isShown({ payload })) return 'received'
  let isWaiting = true
  const open = () => {
    if (!isWaiting) return
    isWaiting = false
    openPush({ payload })
  }
  showMessage({ title, text, about, sentAt, personal: true, open })
  return 'received'
}

export function setBadge(count: number) {
  void (navigator as { setAppBadge?: (count: number) => Promise<void> }).setAppBadge?.(count).catch(() => undefined)
}
