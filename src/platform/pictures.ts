import { onOnline, untilOnline } from './connection'
import { prefersReducedMotion } from './system'

/** Replaces pictures that can't be loaded, so that the browser shows no icon. */
const NO_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="0"/>#lost'

export function reloadLostPictures() {
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && void reloadPicture(target),
    true,
  )
  const observer = new PerformanceObserver(
    (list) => (list.getEntries() as PerformanceResourceTiming[]).some(isLostBackground) && void untilOnline(),
  )
  observer.observe({ type: 'resource' })
  onOnline(reloadBackgrounds)
}

/** The URL that was last loaded again for each picture, so that missing ones aren't loaded forever. */
const reloadedUrls = new WeakMap<HTMLImageElement, string>()
async function reloadPicture(image: HTMLImageElement) {
  const { src } = image
  // In a text editor, the replacement would be saved with the text.
  if (src.startsWith('data:') || image.isContentEditable) return
  image.src = NO_PICTURE
  const wasLost = await untilOnline()
  if (!wasLost && reloadedUrls.get(image) === src) return
  reloadedUrls.set(image, src)
  if (image.src === NO_PICTURE) image.src = src
}

function isLostBackground(entry: PerformanceResourceTiming & { contentType?: string }) {
  const isLost = entry.responseStatus === 0 || entry.contentType === 'text/html'
  return entry.initiatorType === 'css' && isLost && entry.name.startsWith(location.origin)
}
/** Reloads the styles, and with them the background pictures. */
function reloadBackgrounds() {
  for (const sheet of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
    const copy = sheet.cloneNode() as HTMLLinkElement
    copy.onload = () => sheet.remove()
    sheet.after(copy)
  }
  for (const { style } of document.querySelectorAll<HTMLElement>('[style*="url("]')) style.cssText += ''
}

/** With reduced motion, shows only the first frame of animated pictures. This only works for the app's own pictures. */
export function stopAnimatedPictures() {
  document.addEventListener('load', ({ target }) => target instanceof HTMLImageElement && showFirstFrame(target), true)
}
function showFirstFrame(image: HTMLImageElement) {
  const { origin, pathname } = new URL(image.src)
  // In a text editor, the replacement would be saved with the text.
  if (image.isContentEditable) return
  if (origin !== location.origin || !/\.(gif|webp)$/.test(pathname) || !prefersReducedMotion()) return
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: image.naturalWidth, height: image.naturalHeight })
  canvas.getContext('2d')!.drawImage(image, 0, 0)
  image.src = canvas.toDataURL('image/webp')
}
