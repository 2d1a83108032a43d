/*
 * Does the app's work at launch and each time it is shown. Launching registers the navigation
 * guard, resets stored values and starts the slower jobs without waiting for them, so one that
 * fails doesn't hold up the others. Showing installs a package that an earlier download left in
 * storage, then refreshes the payment switch and the notification setting. Results reach the rest
 * of the app through storage.
 */
import { fillImageCache } from '@/common/image-cache'
import { allowNotifications } from '@/common/notifications'
import { isGuest, userId } from '@/common/session'
import { languageOf } from '@/common/translator'
import { untilPicturesLoaded } from '@/components/home/pictures'
import { requestPushes } from '@/platform/inbox'
import { intercept, pageStack } from '@/platform/navigation'
import { permissionState } from '@/platform/permissions'
import { pushEnabled, setBadge, subscribePush } from '@/platform/push'
import { installPackage, privacyConsent } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { system } from '@/platform/system'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { requset, requsetKvr } from '@/utils/requset'
import { afterSplash, isShown, pmztiaozhuan, tongzhi } from './openings'

const childrensTabs = [
  '/pages-pmz/index/index',
  '/pages-pmz/babyInteraction/babyInteraction',
  '/pages-pmz/tabbar/ox',
  '/pages-pmz/tabbar/babyaskme/babyaskme',
  '/pages-pmz/tabbar/user/index',
]

export const app = {
  launch() {
    // The condition is false only for a `navigateTo` to a children's tab that is already in the
    // page stack; other kinds of navigation and other pages pass.
    intercept(
      ({ kind, url }) =>
        kind !== 'navigateTo' || !childrensTabs.includes(url) || !pageStack().some((page) => page.route === url),
    )
    // Nothing about push is set up before the user has agreed to the privacy terms.
    void privacyConsent().then((agreed) => {
      if (agreed) setTimeout(subscribe, 500)
    })
    storage.remove('inappropriate')
    storage.set('jindutiao', 0)
    // Pictures for offline use are downloaded after the first pages have loaded.
    const firstScreens = new Promise((resolve) => setTimeout(resolve, 6000))
    void fillImageCache(() => firstScreens.then(untilPicturesLoaded))
    void loadLanguage()
    void loadDisplaySwitches()
  },

  show() {
    const waitingPackage = storage.get('anzhuangb')
    if (waitingPackage) {
      // Removed before the installation starts, so a package that fails to install isn't tried
      // again at every show.
      storage.remove('anzhuangb')
      void installPackage(waitingPackage)
    }
    storage.set('storage_platform', system.platform)
    void loadPaymentSwitch()
    pmztiaozhuan()
    void PermissionPush()
  },
}

function subscribe() {
  // `isEnabled` is a function, so the user and the setting are read when it is called, not when
  // the subscription is made.
  subscribePush({ open: tongzhi, isShown, isEnabled: () => pushEnabled(userId('vq')) })
  void requestPushes()
  setBadge(0)
  afterSplash(() => void allowNotifications())
}

async function loadLanguage() {
  const response = await requsetKvr({
    url: 'user/queryUserCharset',
    method: 'GET',
    data: { userId: userId('kvr') },
  }).catch(() => undefined)
  // After a failed request `languageOf` gets undefined, and its result still replaces the stored
  // language.
  storage.set('lang', languageOf(response?.data?.charset))
}

async function loadDisplaySwitches() {
  const response = await requsetKvr({ url: 'serverinfo/searchOne', method: 'GET' }).catch(() => undefined)
  // Without an answer both switches keep the values stored earlier.
  if (!response?.data) return
  storage.set('kai', Number(response.data.yansekaiguan) === 1)
  storage.set('budingUpgrade', response.data.budingUpgrade)
}

async function loadPaymentSwitch() {
  const data = { dictName: 'iospaystatus' } as const
  const response = await request(pmzApi.interesthopy, data, 'GET', { quiet: true }).catch(() => undefined)
  if (response?.data?.[0]) storage.set('iospaystatus', response.data[0].dictName)
}

/**
 * Stores in the backend whether the phone allows notifications. The setting stays off if the user has turned it off in
 * the app.
 */
async function PermissionPush() {
  if (isGuest() || system.platform !== 'Android') return
  // Phones that haven't asked yet show push messages in the app.
  const allowed = permissionState('notifications') !== 'denied'
  // A denied permission is reported as 0 whatever the app's own setting is; a permission that
  // isn't denied is reported as 1 only while that setting is on.
  if (allowed && !pushEnabled(userId('vq'))) return
  await requset({ url: 'member/updateYinTiShi', data: { message16: allowed ? 1 : 0 } }).catch(() => undefined)
}
