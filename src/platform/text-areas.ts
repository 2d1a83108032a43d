/**
 * Keeps the height of a growing text field while it is measured. Otherwise the page would jump, and taps could miss a
 * button.
 */
export function keepTextAreaHeights() {
  const keepHeight = ({ target }: Event) => {
    if (!(target instanceof HTMLTextAreaElement)) return
    const { style, offsetHeight } = target.parentElement!
    style.minHeight = `${offsetHeight}px`
    requestAnimationFrame(() => (style.minHeight = ''))
  }
  for (const type of ['focus', 'input', 'blur']) document.addEventListener(type, keepHeight, true)
}
