import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { app as phoneApp } from './app'
import { installMembers } from './common/members'
import { onSessionEnd } from './common/session'
import { drafts } from './common/own'
import { applyTextSize } from './common/text-size'
import { globalClickGuardMixin } from './common/taps'
import { registry } from './pages'
import { keepDeedsIn } from './platform/deeds'
import { serveSavedFiles } from './platform/files'
import { openInbox } from './platform/inbox'
import { listenToKeys } from './platform/keys'
import { appHidden, appShown, forgetRecords, startNavigation } from './platform/navigation'
import PageStack from './platform/PageStack.vue'
import { mendPictures } from './platform/pictures'
import { onAppHide, onAppShow, privacyAgreed, takeSharedLink } from './platform/runtime'
import { sheets } from './platform/sheets'
import { useUserStore } from './store/user'
import { askWhetherStillFrozen, setupPermissionGuard } from './utils/permission'

/** Builds what every page reaches, then opens the first page. */
export async function start(place: string | Element) {
  takeSharedLink()
  keepDeedsIn(drafts)
  const app = createApp(PageStack)
  app.use(createPinia())
  installMembers(app)
  app.mixin(globalClickGuardMixin)
  app.use(sheets)
  setupPermissionGuard()
  onSessionEnd(forgetRecords)
  phoneApp.launch()
  await askWhetherStillFrozen()
  await startNavigation(registry)
  applyTextSize()
  app.mount(place)
  useUserStore().initFontSize()
  phoneApp.show()
  onAppShow(() => {
    phoneApp.show()
    appShown()
  })
  onAppHide(appHidden)
  void privacyAgreed().then((agreed) => agreed && openInbox())
  serveSavedFiles()
  listenToKeys()
  mendPictures()
  return app
}
