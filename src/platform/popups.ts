import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, watch, type SetupContext } from 'vue'
import { closeOnBack } from './overlays'
import { restoreFocus, takeFocus } from './focus'

type Setup = (props: PopupProps, context: SetupContext) => unknown

/**
 * Lets the back button close the pop-ups of the component library, and manages their focus. The library's own back
 * handling doesn't know which pop-up is on top.
 */
const { setup } = Popup as unknown as { setup: Setup }
Object.assign(Popup, {
  setup(props: PopupProps, context: SetupContext) {
    const renderFunction = setup(props, context)
    const { popupRef } = getCurrentInstance()!.proxy as unknown as { popupRef: { value?: HTMLElement } }
    // Toasts and banners need no answer. They have a position and no overlay.
    const needsAnswer = () => props.overlay || !props.position
    const close = () => callInterceptor(props.beforeClose, { done: () => context.emit('update:show', false) })
    const leavesPage = () => Boolean(props.teleport)
    closeOnBack(() => props.show && needsAnswer(), close, { leavesPage, element: () => popupRef.value })

    // Remembers the element, as `popupRef` may be empty when the pop-up closes.
    let popup: HTMLElement | undefined
    let origin = document.activeElement
    function show(isShown: boolean) {
      popup = popupRef.value ?? popup
      if (!popup) return
      if (!needsAnswer()) {
        popup.setAttribute('role', 'alert')
        popup.removeAttribute('tabindex')
      } else if (isShown) takeFocus(popup, origin)
      else restoreFocus(popup)
    }
    onMounted(() => props.show && show(true))
    onBeforeUnmount(() => props.show && show(false))
    // Waits until the pop-up is rendered, as hidden elements can't get the focus.
    watch(
      () => props.show,
      (isShown) => {
        if (isShown) origin = document.activeElement
        void nextTick(() => show(isShown))
      },
      { flush: 'sync' },
    )
    return renderFunction
  },
})
