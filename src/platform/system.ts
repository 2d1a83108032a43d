import { toast } from './dialogs'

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

/** Whether the app was opened from the home screen. */
export const isInstalled = () =>
  Boolean(
    (navigator as { standalone?: boolean }).standalone || window.matchMedia?.('(display-mode: standalone)').matches,
  )

export const prefersReducedMotion = () => Boolean(window.matchMedia?.('(prefers-reduced-motion: reduce)').matches)

let wakeLock: Promise<WakeLockSentinel | undefined> | undefined
/** Keeps the screen on until this is called with `false`, which a page must do when it closes. */
export function keepScreenOn(on: boolean) {
  void wakeLock?.then((lock) => lock?.release())
  wakeLock = on ? navigator.wakeLock?.request('screen').catch(() => undefined) : undefined
}

/** The phone's id, by which the simulated phone network delivers SMS and push messages. */
export function deviceId(): string {
  const newId = () =>
    Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0'))
  const id = /(?:^|; )device=([\w-]+)/.exec(document.cookie)?.[1] ?? newId().join('')
  // Save it each time: iPhones delete the cookie a week later.
  document.cookie = `device=${id}; path=/; max-age=31536000; SameSite=Strict`
  return id
}

export const isWifi = () => (navigator as { connection?: { type?: string } }).connection?.type !== 'cellular'
export function makeCall(number: string) {
  if (number) window.open(`tel:${encodeURIComponent(number)}`, '_self')
  else toast('暂无联系方式')
}
export const composeSms = (text: string, number = '') =>
  window.open(`sms:${encodeURIComponent(number)}?body=${encodeURIComponent(text)}`, '_self')
export async function copyText(text: string, done = '已复制') {
  // Over plain http, there is no clipboard.
  const isCopied = await navigator.clipboard?.writeText(text).then(
    () => true,
    () => false,
  )
  toast(isCopied ? done : '复制失败，请长按文字复制')
}
