import { lineBack, onLineBack } from './line'
import { wantsStill } from './system'

/** Stands for a picture that can't be loaded: the ground behind it shows, in place of the browser's mark. */
const NO_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="0"/>#lost'

/** Pictures that a lost line has taken along come back with it. */
export function mendPictures() {
  document.addEventListener('error', ({ target }) => target instanceof HTMLImageElement && void mend(target), true)
  const observer = new PerformanceObserver(
    (list) => (list.getEntries() as PerformanceResourceTiming[]).some(isLostGround) && void lineBack(),
  )
  observer.observe({ type: 'resource' })
  onLineBack(renewGrounds)
}

/** What could not be loaded although the line was open: the last address of each picture. */
const missing = new WeakMap<HTMLImageElement, string>()
async function mend(image: HTMLImageElement) {
  const { src } = image
  // A text that is being written would be saved without its picture.
  if (src.startsWith('data:') || image.isContentEditable) return
  image.src = NO_PICTURE
  const wasLost = await lineBack()
  if (!wasLost && missing.get(image) === src) return
  missing.set(image, src)
  if (image.src === NO_PICTURE) image.src = src
}

/** On iPhones pictures in styles are lost without a word: there a socket or another picture misses the line. */
function isLostGround(entry: PerformanceResourceTiming & { contentType?: string }) {
  const isLost = entry.responseStatus === 0 || entry.contentType === 'text/html'
  return entry.initiatorType === 'css' && isLost && entry.name.startsWith(location.origin)
}
/** They are fetched anew only where a style is read anew. */
function renewGrounds() {
  for (const sheet of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
    const fresh = sheet.cloneNode() as HTMLLinkElement
    fresh.onload = () => sheet.remove()
    sheet.after(fresh)
  }
  for (const { style } of document.querySelectorAll<HTMLElement>('[style*="url("]')) style.cssText += ''
}

/** Where nothing is to move, pictures that would show their first moment. Only the app's own can be read for that. */
export function stillPictures() {
  document.addEventListener('load', ({ target }) => target instanceof HTMLImageElement && still(target), true)
}
function still(image: HTMLImageElement) {
  const { origin, pathname } = new URL(image.src)
  // A text that is being written would be saved with what stands in its place.
  if (image.isContentEditable) return
  if (origin !== location.origin || !/\.(gif|webp)$/.test(pathname) || !wantsStill()) return
  const first = document.createElement('canvas')
  Object.assign(first, { width: image.naturalWidth, height: image.naturalHeight })
  first.getContext('2d')!.drawImage(image, 0, 0)
  image.src = first.toDataURL('image/webp')
}
