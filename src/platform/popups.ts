import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import { getCurrentInstance, onMounted, watch, type SetupContext } from 'vue'
import { closeFirst } from './covers'

type Setup = (props: PopupProps, context: SetupContext) => unknown

/**
 * Every pop-up of the component kit, and so each dialog, sheet, menu and preview, closes on the way back, unless its
 * `before-close` says no. Its own way to hear of the back key can't tell which one is on top, nor who was opened by it.
 * It takes the focus, and gives it back.
 */
const { setup } = Popup as unknown as { setup: Setup }
Object.assign(Popup, {
  setup(props: PopupProps, context: SetupContext) {
    const drawn = setup(props, context)
    const { popupRef } = getCurrentInstance()!.proxy as unknown as { popupRef: { value?: HTMLElement } }
    // Toasts and banners want no answer: they come from a side, without a ground behind them.
    const wantsAnswer = () => props.overlay || !props.position
    const close = () => callInterceptor(props.beforeClose, { done: () => context.emit('update:show', false) })
    const leavesPage = () => Boolean(props.teleport)
    closeFirst(() => props.show && wantsAnswer(), close, { leavesPage, element: () => popupRef.value })

    let before: Element | null = null
    function show(isShown: boolean) {
      const popup = popupRef.value
      if (!popup) return
      if (!wantsAnswer()) return popup.setAttribute('role', 'alert')
      if (isShown) {
        before = document.activeElement
        popup.setAttribute('aria-modal', 'true')
        if (!popup.contains(before)) popup.focus({ preventScroll: true })
      } else if (popup.contains(document.activeElement) && before instanceof HTMLElement) {
        before.focus({ preventScroll: true })
      }
    }
    onMounted(() => props.show && show(true))
    watch(() => props.show, show, { flush: 'post' })
    return drawn
  },
})
