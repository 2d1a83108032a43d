import { createPinia } from 'pinia'
import { closeToast } from 'vant/es/toast'
import { vi } from 'vitest'
import { createApp, h, reactive, type Component } from 'vue'
import { installMembers } from '@/common/members'
import { globalClickGuardMixin } from '@/common/taps'
import type { PageOptions } from '@/platform/navigation'
import { flush } from './app'

/** Shows a component on its own page. `tap`, `type` and `screenText` work there, too. */
export async function openComponent(component: Component, props: object = {}, options: PageOptions = {}) {
  vi.useFakeTimers({
    toFake: [
      'setTimeout',
      'clearTimeout',
      'setInterval',
      'clearInterval',
      // With real animation frames, closing animations would depend on the speed of the machine.
      'requestAnimationFrame',
      'cancelAnimationFrame',
      'Date',
    ],
  })
  closeToast()
  // All tests share one element for toasts, so keep it.
  document.body.replaceChildren(...document.querySelectorAll('body > .van-toast'))
  const page = document.body.appendChild(document.createElement('div'))
  page.className = 'page'
  const app = createApp({ render: () => h(component, props) })
  app.use(createPinia())
  app.mixin(globalClickGuardMixin)
  installMembers(app)
  const hooks = { onHide() {}, onShow() {}, onEnd() {}, onBack() {} }
  app.provide('page', reactive({ route: '', isShown: true, options, query: {}, ...hooks }))
  app.mount(page)
  await flush()
}
