import { toast } from './dialogs'

/** The phone itself: what kind it is, and small things that it does for the app. */
export const system = {
  get platform(): 'Android' | 'iOS' {
    return /iPhone|iPad|Mac OS/.test(navigator.userAgent) ? 'iOS' : 'Android'
  },
  get windowWidth() {
    return document.body.clientWidth
  },
  get windowHeight() {
    return document.body.clientHeight
  },
}

/** Its owner wants nothing on the screen to move. */
export const wantsStill = () => Boolean(window.matchMedia?.('(prefers-reduced-motion: reduce)').matches)

let awake: Promise<WakeLockSentinel | undefined> | undefined
/** For a page that is looked at without being touched. It has to let go when it is left. */
export function keepScreenOn(on: boolean) {
  void awake?.then((lock) => lock?.release())
  awake = on ? navigator.wakeLock?.request('screen').catch(() => undefined) : undefined
}

/** This phone towards its network: text messages, push and payments find it by this id. */
export function deviceId(): string {
  const known = /(?:^|; )device=([\w-]+)/.exec(document.cookie)?.[1]
  if (known) return known
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  )
  document.cookie = `device=${id}; path=/; max-age=31536000; SameSite=Strict`
  return id
}

export const isWifi = () => (navigator as { connection?: { type?: string } }).connection?.type !== 'cellular'
export const makeCall = (number: string) => window.open(`tel:${encodeURIComponent(number)}`, '_self')
/** Opens the phone's text messages with a text to send, to a number when one is given. */
export const composeSms = (text: string, number = '') =>
  window.open(`sms:${encodeURIComponent(number)}?body=${encodeURIComponent(text)}`, '_self')
/** Says itself how that went: over plain http there is no clipboard. */
export async function copyText(text: string, done = '已复制') {
  const isCopied = await navigator.clipboard?.writeText(text).then(
    () => true,
    () => false,
  )
  toast(isCopied ? done : '复制失败，请长按文字复制')
}
