/**
 * Vant measures growing text fields by collapsing them for a moment, which scrolls a page that is at its end. On
 * iPhones, a tap on a button below the field then misses it. Keeps the field's space until it has been measured.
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
