import { storage } from './storage'

export const APP_VERSION = '1.0.0'
const PACKAGE_KEY: string = import.meta.env.VITE_PACKAGE_KEY ?? ''

/** The address with which a link opened the app; what it asks for stands after its "?". */
export const launchArguments = () => location.search
export const clearLaunchArguments = () => history.replaceState(history.state, '', location.pathname + location.hash)

const CONSENT = 'privacyAgreed'
let answered: (agreed: boolean) => void
const answer = new Promise<boolean>((resolve) => (answered = resolve))

/** Settles once the user has answered, at the first start or any time before. */
export const privacyAgreed = () =>
  storage.get(CONSENT) === '' ? answer : Promise.resolve(storage.get(CONSENT) === true)
export const privacyAsked = () => storage.get(CONSENT) !== ''
export function answerPrivacy(agreed: boolean) {
  // Who refuses is asked again at the next start.
  if (agreed) storage.set(CONSENT, true)
  answered(agreed)
}

export function onAppShow(listener: () => void) {
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && listener())
}
export function onAppHide(listener: () => void) {
  document.addEventListener('visibilitychange', () => document.visibilityState === 'hidden' && listener())
}
export const restart = () => location.reload()
/** A page in a browser can't close the window that a person opened: it gives way to an empty one. */
export const quit = () => location.replace('about:blank')
export const toBackground = () => window.blur()

const bytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

/**
 * Installs a downloaded package. It starts with its maker's signature (64 bytes, Ed25519) over all that follows;
 * nothing is installed whose signature does not match.
 */
export async function installPackage(address: string) {
  const file = new Uint8Array(await (await fetch(address)).arrayBuffer())
  const key = await crypto.subtle.importKey('raw', bytes(PACKAGE_KEY), 'Ed25519', false, ['verify'])
  if (!(await crypto.subtle.verify('Ed25519', key, file.slice(0, 64), file.slice(64)))) {
    throw { code: -1205, message: '安装包签名不正确' }
  }
  storage.set('installedPackage', address)
}
