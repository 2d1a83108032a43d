/**
 * Some keyboards lie over the page instead of making it shorter. Tells how many pixels they cover, and gives what ends
 * the watch.
 */
export function watchKeyboard(tell: (covered: number) => void): () => void {
  const { visualViewport: seen } = window
  if (!seen) return () => {}
  const measure = () => tell(Math.max(0, innerHeight - seen.height - seen.offsetTop))
  // Some show the field by moving what is seen, after the keyboard has come.
  const changes = ['resize', 'scroll']
  changes.forEach((change) => seen.addEventListener(change, measure))
  return () => changes.forEach((change) => seen.removeEventListener(change, measure))
}
