/**
 * Some keyboards cover the page instead of resizing it. Calls `tell` with the covered height in pixels, and returns a
 * function that stops this.
 */
export function watchKeyboard(tell: (covered: number) => void): () => void {
  const { visualViewport: seen } = window
  if (!seen) return () => {}
  const measure = () => tell(Math.max(0, innerHeight - seen.height - seen.offsetTop))
  // Some browsers move the visible area after the keyboard has opened.
  const changes = ['resize', 'scroll']
  changes.forEach((change) => seen.addEventListener(change, measure))
  return () => changes.forEach((change) => seen.removeEventListener(change, measure))
}
