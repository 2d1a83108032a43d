import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, onUpdated, watch, type SetupContext } from 'vue'
import { closeOnBack } from './overlays'
import { nameOf, restoreFocus, takeFocus } from './focus'

/** How long the second tap of a double tap is ignored after a pop-up has asked something, in ms. */
const DOUBLE_TAP_MS = 350
/** Maximum distance between the taps of a double tap, in CSS pixels. */
const DOUBLE_TAP_DISTANCE = 40
/** How long all taps are ignored, in ms, as the finger was on its way before the pop-up appeared. */
const REACTION_MS = 100

let lastTap = { x: 0, y: 0 }
/** When a pop-up has last asked something, and where the tap before was. */
let question = { askedAt: -Infinity, opener: lastTap }
window.addEventListener(
  'click',
  (tap) => {
    // Clicks of keyboards and screen readers have no `detail`.
    if (!tap.detail) return
    const { x, y } = tap
    const isNear = Math.hypot(x - question.opener.x, y - question.opener.y) < DOUBLE_TAP_DISTANCE
    // Uses the time of the tap, as a slow phone may process it later.
    const delay = tap.timeStamp - question.askedAt
    if (delay > (isNear ? DOUBLE_TAP_MS : REACTION_MS)) {
      lastTap = { x, y }
      return
    }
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
        question = { askedAt: new Event('ask').timeStamp, opener: lastTap }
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
