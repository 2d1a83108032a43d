import { uncover } from './covers'
import { showMessage } from './messages'
import { speak } from './sound'
import { storage } from './storage'
import { deviceId } from './system'

/** What `payload` holds is between the app and its backends. */
export interface PushEvent<Payload = unknown> {
  payload: Payload
}

export const pushClientId = deviceId

declare module './storage' {
  interface Stored {
    [user: `pushOff:${string}`]: true
  }
}
/** Each user of the phone decides for themselves; who sends the messages has to ask, too. */
const offFor = (user: string) => `pushOff:${user}` as const
export const pushEnabled = (user: string) => storage.get(offFor(user)) !== true
export const setPushEnabled = (user: string, on: boolean) =>
  on ? storage.remove(offFor(user)) : storage.set(offFor(user), true)

let subscriber: ((event: PushEvent) => void) | undefined
/** The handler gets each message once, when the user taps it: nobody is taken away from what they are doing. */
export const subscribePush = <Payload>(handler: (event: PushEvent<Payload>) => void) =>
  void (subscriber = handler as typeof subscriber)

export interface PushNote extends PushEvent {
  title: string
  text: string
  /** Said when it arrives. */
  aloud?: string
  /** The id of what it tells of, if that may be over before it is read. */
  about?: string
}
export function receivePush({ title, text, payload, aloud, about }: PushNote) {
  if (!subscriber) return
  if (aloud) speak(aloud)
  let waiting = true
  const open = () => {
    if (!waiting) return
    waiting = false
    uncover()
    subscriber?.({ payload })
  }
  showMessage({ title, text, hint: '现在', about, personal: true, open })
}

/** The number on the app's icon. */
export function setBadge(count: number) {
  void (navigator as { setAppBadge?: (count: number) => Promise<void> }).setAppBadge?.(count).catch(() => undefined)
}
