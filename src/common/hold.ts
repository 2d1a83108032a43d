import type { Directive } from 'vue'

const LONG = 500
/** How far a finger may move during a long press, in px. */
const STRAY = 10

const works = new WeakMap<Element, () => void>()

/** `v-hold="work"`: runs `work` on a long press. Suppresses the tap that would follow. */
export const hold: Directive<HTMLElement, () => void> = {
  mounted(element, { value }) {
    works.set(element, value)
    let timer: ReturnType<typeof setTimeout> | undefined
    let from = { x: 0, y: 0 }
    let held = false
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', ({ clientX: x, clientY: y }) => {
      held = false
      from = { x, y }
      timer = setTimeout(() => {
        held = true
        works.get(element)!()
      }, LONG)
    })
    element.addEventListener('pointermove', ({ clientX: x, clientY: y }) => {
      if (Math.hypot(x - from.x, y - from.y) > STRAY) stop()
    })
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) element.addEventListener(end, stop)
    if (!element.matches('button, [tabindex]')) element.tabIndex = 0
    element.addEventListener('contextmenu', (event) => {
      event.preventDefault()
      // The keyboard's menu key opens the context menu, too. It counts as a long press.
      if ((event as PointerEvent).pointerType === '') works.get(element)!()
    })
    element.addEventListener('click', (event) => held && event.stopImmediatePropagation(), { capture: true })
  },
  updated: (element, { value }) => void works.set(element, value),
}
