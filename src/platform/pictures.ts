import { onOnline, untilOnline } from './connection'
import { prefersReducedMotion } from './system'

/** Replaces pictures that can't be loaded, so that the browser shows no icon. */
const NO_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="0"/>#lost'

/** Reloads pictures when a lost connection is back. */
export function mendPictures() {
  document.addEventListener('error', ({ target }) => target instanceof HTMLImageElement && void mend(target), true)
  const observer = new PerformanceObserver(
    (list) => (list.getEntries() as PerformanceResourceTiming[]).some(isLostGround) && void untilOnline(),
  )
  observer.observe({ type: 'resource' })
  onOnline(renewGrounds)
}

/**
 * The URL that was last loaded again for each picture. If that fails although there is a connection, the picture is
 * missing.
 */
const missing = new WeakMap<HTMLImageElement, string>()
async function mend(image: HTMLImageElement) {
  const { src } = image
  // In a text editor, the replacement would be saved with the text.
  if (src.startsWith('data:') || image.isContentEditable) return
  image.src = NO_PICTURE
  const wasLost = await untilOnline()
  if (!wasLost && missing.get(image) === src) return
  missing.set(image, src)
  if (image.src === NO_PICTURE) image.src = src
}

/** iPhones don't report errors of background pictures, so the connection is checked. */
function isLostGround(entry: PerformanceResourceTiming & { contentType?: string }) {
  const isLost = entry.responseStatus === 0 || entry.contentType === 'text/html'
  return entry.initiatorType === 'css' && isLost && entry.name.startsWith(location.origin)
}
/** Reloads the styles, as background pictures are only loaded with them. */
function renewGrounds() {
  for (const sheet of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
    const fresh = sheet.cloneNode() as HTMLLinkElement
    fresh.onload = () => sheet.remove()
    sheet.after(fresh)
  }
  for (const { style } of document.querySelectorAll<HTMLElement>('[style*="url("]')) style.cssText += ''
}

/** With reduced motion, shows the first frame of animated pictures. This only works for the app's own pictures. */
export function stillPictures() {
  document.addEventListener('load', ({ target }) => target instanceof HTMLImageElement && still(target), true)
}
function still(image: HTMLImageElement) {
  const { origin, pathname } = new URL(image.src)
  // In a text editor, the replacement would be saved with the text.
  if (image.isContentEditable) return
  if (origin !== location.origin || !/\.(gif|webp)$/.test(pathname) || !prefersReducedMotion()) return
  const first = document.createElement('canvas')
  Object.assign(first, { width: image.naturalWidth, height: image.naturalHeight })
  first.getContext('2d')!.drawImage(image, 0, 0)
  image.src = first.toDataURL('image/webp')
}
