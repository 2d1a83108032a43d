import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, watch, type SetupContext } from 'vue'
import { closeFirst } from './covers'
import { giveFocusBack, takeFocus } from './focus'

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

    // When it closes its element may be gone already.
    let popup: HTMLElement | undefined
    let origin = document.activeElement
    function show(isShown: boolean) {
      popup = popupRef.value ?? popup
      if (!popup) return
      if (!wantsAnswer()) {
        popup.setAttribute('role', 'alert')
        popup.removeAttribute('tabindex')
      } else if (isShown) takeFocus(popup, origin)
      else giveFocusBack(popup)
    }
    onMounted(() => props.show && show(true))
    onBeforeUnmount(() => props.show && show(false))
    // What is still hidden can't have the focus.
    watch(
      () => props.show,
      (isShown) => {
        if (isShown) origin = document.activeElement
        void nextTick(() => show(isShown))
      },
      { flush: 'sync' },
    )
    return drawn
  },
})
