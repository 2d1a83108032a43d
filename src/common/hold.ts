import type { Directive } from 'vue'

const LONG_PRESS_MS = 500
/** How far a finger may move during a long press, in px. */
const MAX_MOVE = 10

const handlers = new WeakMap<Element, () => void>()

/**
 * Some phones send a click when the finger is lifted. It hits whatever the long press has just opened. Most phones send
 * none, so the next tap must count.
 */
function suppressClick() {
  function suppress(event: MouseEvent) {
    // Clicks of keyboards and screen readers have no `detail`.
    if (!event.detail) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  const end = () => window.removeEventListener('click', suppress, { capture: true })
  window.addEventListener('click', suppress, { capture: true })
  window.addEventListener('pointerdown', end, { capture: true, once: true })
}

/** `v-hold="work"`: runs `work` on a long press. Suppresses the tap that would follow. */
export const hold: Directive<HTMLElement, () => void> = {
  mounted(element, { value }) {
    handlers.set(element, value)
    let timer: ReturnType<typeof setTimeout> | undefined
    let startPoint = { x: 0, y: 0 }
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', ({ clientX: x, clientY: y }) => {
      startPoint = { x, y }
      timer = setTimeout(() => {
        suppressClick()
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
  },
  updated: (element, { value }) => void handlers.set(element, value),
}
