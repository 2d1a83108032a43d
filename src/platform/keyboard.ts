/**
 * Some keyboards lie over the page instead of making it shorter. Tells how many pixels they cover, and gives what ends
 * the watch.
 */
export function watchKeyboard(tell: (covered: number) => void): () => void {
  const { visualViewport: seen } = window
  if (!seen) return () => {}
  const measure = () => tell(Math.max(0, innerHeight - seen.height - seen.offsetTop))
  seen.addEventListener('resize', measure)
  return () => seen.removeEventListener('resize', measure)
}
