import { createPinia } from 'pinia'
import { closeToast } from 'vant/es/toast'
import { vi } from 'vitest'
import { createApp, h, reactive, type Component } from 'vue'
import { installMembers } from '@/common/members'
import { globalClickGuardMixin } from '@/common/taps'
import type { PageOptions } from '@/platform/navigation'
import { pass } from './app'

/** Shows a block on a page of its own, where `tap`, `type` and `screenText` find it. */
export async function openBlock(block: Component, props: object = {}, options: PageOptions = {}) {
  vi.useFakeTimers({
    toFake: [
      'setTimeout',
      'clearTimeout',
      'setInterval',
      'clearInterval',
      // Without it what closes slowly would be gone sooner or later, as the machine has time.
      'requestAnimationFrame',
      'cancelAnimationFrame',
      'Date',
    ],
  })
  // Toasts have one place for all tests: without it the next would stand nowhere.
  closeToast()
  document.body.replaceChildren(...document.querySelectorAll('body > .van-toast'))
  const page = document.body.appendChild(document.createElement('div'))
  page.className = 'page'
  const app = createApp({ render: () => h(block, props) })
  app.use(createPinia())
  app.mixin(globalClickGuardMixin)
  installMembers(app)
  const heard = { onHide() {}, onShow() {}, onEnd() {}, onBack() {} }
  app.provide('page', reactive({ route: '', shown: true, options, query: {}, ...heard }))
  app.mount(page)
  await pass()
}
