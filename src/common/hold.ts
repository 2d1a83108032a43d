import type { Directive } from 'vue'

const LONG_PRESS_MS = 500
/** How far a finger may move during a long press, in px. */
const MAX_MOVE = 10

const handlers = new WeakMap<Element, () => void>()

/** `v-hold="work"`: runs `work` on a long press. Suppresses the tap that would follow. */
export const hold: Directive<HTMLElement, () => void> = {
  mounted(element, { value }) {
    handlers.set(element, value)
    let timer: ReturnType<typeof setTimeout> | undefined
    let startPoint = { x: 0, y: 0 }
    let isLongPress = false
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', ({ clientX: x, clientY: y }) => {
      isLongPress = false
      startPoint = { x, y }
      timer = setTimeout(() => {
        isLongPress = true
        handlers.get(element)!()
      }, LONG_PRESS_MS)
    })
    element.addEventListener('pointermove', ({ clientX: x, clientY: y }) => {
      if (Math.hypot(x - startPoint.x, y - startPoint.y) > MAX_MOVE) stop()
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    if (!element.matches('button, [tabindex]')) element.tabIndex = 0
    element.addEventListener('contextmenu', (event) => {
      event.preventDefault()
      // The keyboard's menu key counts as a long press, too.
      if ((event as PointerEvent).pointerType === '') handlers.get(element)!()
    })
    element.addEventListener('click', (event) => isLongPress && event.stopImmediatePropagation(), { capture: true })
  },
  updated: (element, { value }) => void handlers.set(element, value),
}
