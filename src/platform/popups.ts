import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, onUpdated, watch, type SetupContext } from 'vue'
import { closeOnBack } from './overlays'
import { nameOf, restoreFocus, takeFocus } from './focus'

/** How long taps are ignored after a pop-up has asked something, in ms, as they may belong to a double tap. */
const DOUBLE_TAP_MS = 350
let askedAt = -Infinity
window.addEventListener(
  'click',
  (tap) => {
    // Clicks of keyboards and screen readers have no `detail`.
    if (!tap.detail) return
    // Uses the time of the tap, as a slow phone may process it later.
    if (tap.timeStamp - askedAt > DOUBLE_TAP_MS) return
    tap.preventDefault()
    tap.stopImmediatePropagation()
  },
  { capture: true },
)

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
      } else if (isShown) {
        askedAt = new Event('ask').timeStamp
        takeFocus(popup, origin)
      } else restoreFocus(popup)
    }
    // A dialog can ask the next question without closing.
    onUpdated(() => {
      const name = popup && props.show && needsAnswer() && nameOf(popup)
      if (name && name !== popup!.ariaLabel) show(true)
    })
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
