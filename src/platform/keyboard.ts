/** Calls `onChange` with the height of a keyboard that covers the page, in px. Returns a function that stops this. */
export function watchKeyboard(onChange: (covered: number) => void): () => void {
  const { visualViewport: viewport } = window
  if (!viewport) return () => {}
  const measure = () => onChange(Math.max(0, innerHeight - viewport.height - viewport.offsetTop))
  // Some browsers move the visible area after the keyboard has opened.
  const changes = ['resize', 'scroll']
  changes.forEach((change) => viewport.addEventListener(change, measure))
  return () => changes.forEach((change) => viewport.removeEventListener(change, measure))
}
