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
import { onAppHide, onAppShow, privacyAgreed, takeSharedLink } from './platform/runtime'
import { sheets } from './platform/sheets'
import { useUserStore } from './store/user'
import { setupPermissionGuard } from './utils/permission'

/** Stands for a picture that can't be loaded: the ground behind it shows, in place of the browser's mark. */
const NO_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="0"/>'
function hideBrokenPicture({ target }: Event) {
  if (!(target instanceof HTMLImageElement) || target.src.startsWith('data:')) return
  // A text that is being written would be saved without its picture.
  if (!target.isContentEditable) target.src = NO_PICTURE
}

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
  document.addEventListener('error', hideBrokenPicture, true)
  return app
}
