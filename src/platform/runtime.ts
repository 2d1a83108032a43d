import { removeFile, savedFile } from './files'
import HomeScreen from './HomeScreen.vue'
import { openSheet } from './sheets'
import { storage } from './storage'

export const APP_VERSION = '1.0.0'
const PACKAGE_KEY: string = import.meta.env.VITE_PACKAGE_KEY ?? ''

/** The query of the link that has opened the app, starting with "?", or an empty string. */
export const launchArguments = () => location.search
/** Handles a shared link when the app starts. Posts open as a web page. */
export function takeSharedLink() {
  const [page, query = ''] = location.hash.split('?')
  if (page !== '#/pages/loginFenxiang') return
  if (new URLSearchParams(query).has('squareId')) location.replace(`/hybrid/html/post/index.html?${query}`)
  else history.replaceState(history.state, '', `/?${query}`)
}
export const clearLaunchArguments = () => history.replaceState(history.state, '', location.pathname + location.hash)

declare module './storage' {
  interface Stored {
    privacyAgreed: true
  }
}
const CONSENT = 'privacyAgreed'
let resolveConsent: (agreed: boolean) => void
const consentGiven = new Promise<boolean>((resolve) => (resolveConsent = resolve))

/** Resolves with whether the user agrees to the privacy policy, once they have answered. */
export const privacyConsent = () =>
  storage.get(CONSENT) === '' ? consentGiven : Promise.resolve(storage.get(CONSENT) === true)
export const hasPrivacyConsent = () => storage.get(CONSENT) !== ''
export function answerPrivacy(agreed: boolean) {
  // If the user refuses, the app asks again at the next start.
  if (agreed) storage.set(CONSENT, true)
  resolveConsent(agreed)
}

const appEvents = new EventTarget()
export const onAppShow = (listener: () => void) => appEvents.addEventListener('visible', listener)
export const onAppHide = (listener: () => void) => appEvents.addEventListener('hidden', listener)
const dispatchAppEvent = (to: DocumentVisibilityState) => appEvents.dispatchEvent(new Event(to))
document.addEventListener('visibilitychange', () => dispatchAppEvent(document.visibilityState))

/** A page can't close the browser window, so a simulated home screen covers it. */
async function coverWithHomeScreen(note: string) {
  dispatchAppEvent('hidden')
  await openSheet(HomeScreen, { note }, { from: 'full', zIndex: 10000 })
}
export async function toBackground() {
  await coverWithHomeScreen('应用在后台运行，点按图标返回')
  dispatchAppEvent('visible')
}
export async function quit() {
  await coverWithHomeScreen('应用已退出，点按图标重新打开')
  location.replace(location.pathname)
}
export const restart = () => location.reload()

/**
 * Checks the signature of a downloaded package and deletes the file. Throws if the signature is invalid. Nothing is
 * installed, as browsers load the latest app at every start.
 */
export async function installPackage(url: string) {
  const file = new Uint8Array((await (await savedFile(url))?.arrayBuffer()) ?? [])
  await removeFile(url)
  const { isSigned } = await import('./signature')
  if (!(await isSigned(file, PACKAGE_KEY))) throw { code: -1205, message: '安装包签名不正确' }
}
