/*
 * Starts the app in a fixed order: stores, shared members and mixins first, then the blocked
 * status and the first navigation, then mounting. Services that work with the running app, such as
 * keys, touches and pictures, are switched on last. `start` returns the mounted app.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { app as phoneApp } from './app'
import { installMembers } from './common/members'
import { onSessionEnd } from './common/session'
import { applyTextSize } from './common/text-size'
import { lastingRefsMixin } from './common/lasting-refs'
import { globalClickGuardMixin } from './common/taps'
import { registry } from './pages'
import { acceptDecimalCommas } from './platform/decimals'
import { confirm } from './platform/dialogs'
import { serveSavedFiles } from './platform/files'
import { openInbox } from './platform/inbox'
import { listenToKeys } from './platform/keys'
import { turnTouches } from './platform/landscape'
import { forgetStoredObjects } from './platform/history'
import { hideTopPage, showTopPage, renderedPages, startNavigation } from './platform/navigation'
import PageStack from './platform/PageStack.vue'
import { reloadLostPictures, stopAnimatedPictures } from './platform/pictures'
import { removePersonalMessages } from './platform/messages'
import { onAppHide, onAppShow, privacyConsent, takeSharedLink } from './platform/runtime'
import { sheets } from './platform/sheets'
import { onStorageError, type StorageError } from './platform/storage'
import { keepTextAreaHeights } from './platform/text-areas'
import { useUserStore } from './store/user'
import { refreshBlockedStatus, setupPermissionGuard } from './utils/permission'
import { initTokenRefreshTimer } from './utils/tokens'

const STORAGE_ERROR_TEXTS: Record<StorageError, string> = {
  refused: '浏览器不允许保存数据，登录状态和草稿在关闭后会丢失，消息也可能收不到。请在浏览器设置中允许使用 Cookie。',
  full: '手机存储空间已满，新的登录状态和草稿在关闭后会丢失。请清理手机空间。',
}
function showStorageError(reason: StorageError) {
  // Hands over an empty handler before the dialog opens, so that further failures don't ask for
  // the same dialog again.
  onStorageError(() => {})
  void confirm({ text: STORAGE_ERROR_TEXTS[reason], confirmText: '知道了', cancelText: '' })
}

export async function start(place: string | Element) {
  takeSharedLink()
  const app = createApp(PageStack)
  // Stores need an active Pinia when they are used outside components, as `useUserStore` is below.
  app.use(createPinia())
  installMembers(app)
  app.mixin(globalClickGuardMixin)
  app.mixin(lastingRefsMixin)
  app.use(sheets)
  setupPermissionGuard()
  // `renderedPages` is called when the session ends, so it gives the pages of that moment and not
  // those at the start.
  onSessionEnd(() => forgetStoredObjects(renderedPages()))
  onSessionEnd(removePersonalMessages)
  initTokenRefreshTimer()
  phoneApp.launch()
  // Nothing is mounted until this and the navigation have finished. If either fails, `start`
  // rejects and the place stays empty.
  await refreshBlockedStatus()
  await startNavigation(registry)
  applyTextSize()
  app.mount(place)
  useUserStore().initFontSize()
  // The first showing is reported by hand, as the handler below is registered only afterwards.
  phoneApp.show()
  onAppShow(() => {
    phoneApp.show()
    showTopPage()
  })
  onAppHide(hideTopPage)
  // Not awaited, so the app is usable while the question of consent is open. The inbox opens only
  // after a yes.
  void privacyConsent().then((agreed) => agreed && openInbox())
  serveSavedFiles()
  onStorageError(showStorageError)
  listenToKeys()
  turnTouches()
  reloadLostPictures()
  stopAnimatedPictures()
  keepTextAreaHeights()
  acceptDecimalCommas()
  return app
}
