/** Gives touches the positions that they have on a page that CSS turns sideways, so that gestures work there. */
export function turnTouches() {
  for (const type of ['touchstart', 'touchmove', 'touchend', 'pointerdown', 'pointermove', 'pointerup'])
    window.addEventListener(type, turn, { capture: true, passive: true })
}

function turn(event: Event) {
  const isTurned = document.documentElement.classList.contains('landscape') && innerHeight > innerWidth
  if (!isTurned) return
  const { touches = [], changedTouches = [] } = event as Partial<TouchEvent>
  for (const point of 'touches' in event ? new Set([...touches, ...changedTouches]) : [event as PointerEvent]) {
    const { clientX, clientY } = point
    Object.defineProperties(point, { clientX: { value: clientY }, clientY: { value: innerWidth - clientX } })
  }
}
