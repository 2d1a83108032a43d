import { removeFile, savedFile } from './files'
import HomeScreen from './HomeScreen.vue'
import { ask } from './sheets'
import { storage } from './storage'

export const APP_VERSION = '1.0.0'
const PACKAGE_KEY: string = import.meta.env.VITE_PACKAGE_KEY ?? ''

/** The address with which a link opened the app; what it asks for stands after its "?". */
export const launchArguments = () => location.search
/**
 * A link that people share names a page of the web; what it wants to show is the app's to open. A post of the dating
 * square has a page of its own, for those who don't have the app.
 */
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

/** The app comes to the front and leaves it, with its browser window or by its own wish. */
const turns = new EventTarget()
export const onAppShow = (listener: () => void) => turns.addEventListener('visible', listener)
export const onAppHide = (listener: () => void) => turns.addEventListener('hidden', listener)
const turn = (to: DocumentVisibilityState) => turns.dispatchEvent(new Event(to))
document.addEventListener('visibilitychange', () => turn(document.visibilityState))

/** A page can't close the window that a person opened: the phone's home screen covers it until the app is opened again. */
async function leave(note: string) {
  turn('hidden')
  await ask(HomeScreen, { note }, { from: 'full', zIndex: 10000 })
}
export async function toBackground() {
  await leave('应用在后台运行，点按图标返回')
  turn('visible')
}
export async function quit() {
  await leave('应用已退出，点按图标重新打开')
  location.replace(location.pathname)
}
export const restart = () => location.reload()

/**
 * Takes in a downloaded package if its maker signed it. A browser loads the newest app at each start by itself, so here
 * the package itself is needed no longer.
 */
export async function installPackage(address: string) {
  const file = new Uint8Array((await (await savedFile(address))?.arrayBuffer()) ?? [])
  await removeFile(address)
  const { isSigned } = await import('./signature')
  if (!(await isSigned(file, PACKAGE_KEY))) throw { code: -1205, message: '安装包签名不正确' }
}
