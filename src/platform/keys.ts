import { nextTick, watch } from 'vue'
import { tellOnly } from './focus'
import { topCover } from './navigation'

/** What the component kit and the pages make of plain elements. */
const PRESSED =
  '[role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [tabindex="0"]:not([role])'
const NATIVE = 'button, a[href], input, textarea, select, [contenteditable=true]'
/** One line of a wheel. */
const LINE = '.van-picker-column__item'
/** Among these the arrows lead on. */
const NEIGHBOURS = `${LINE}, [role=radio], [role=tab], [role^=menuitem]`
const STEPS: Record<string, 'nextElementSibling' | 'previousElementSibling' | undefined> = {
  ArrowDown: 'nextElementSibling',
  ArrowRight: 'nextElementSibling',
  ArrowUp: 'previousElementSibling',
  ArrowLeft: 'previousElementSibling',
}

/** As far as the frame around a stop reaches, in pixels (src/app.css). */
const FRAME = 4

/** The component kit lets nobody stop at the parts of a group. */
const STOPS = `${NATIVE}, [tabindex="0"], .van-tree-select__item`

/** The tabulator leads around in what lies on top. A wheel is one stop, at the line that is chosen. */
function leadOn(cover: HTMLElement, from: HTMLElement, isBack: boolean) {
  const wheel = from.closest('.van-picker-column')
  const stops = [...cover.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => stop.getClientRects().length > 0 && !stop.matches(`:disabled, ${LINE}:not(${LINE}--selected)`),
  )
  const place = stops.findIndex((stop) => stop === from || wheel?.contains(stop))
  const next = stops.at(isBack ? Math.max(place, 0) - 1 : (place + 1) % stops.length)
  if (next) next.tabIndex = 0
  next?.focus()
}

/** Where it would be cut off, the frame around a stop lies in it. */
function isCutOff(stop: Element) {
  const { left, top, right, bottom } = stop.getBoundingClientRect()
  for (let around = stop.parentElement; around; around = around.parentElement) {
    if (getComputedStyle(around).overflow === 'visible') continue
    const edge = around.getBoundingClientRect()
    if (Math.min(left - edge.left, top - edge.top, edge.right - right, edge.bottom - bottom) < FRAME) return true
  }
  return false
}

/** Browsers think that nothing lies over the edges of what scrolls. */
function bringToSight() {
  const stop = document.activeElement
  if (!(stop instanceof HTMLElement) || stop === document.body) return
  const { left, top, width, height } = stop.getBoundingClientRect()
  const seen = document.elementFromPoint(left + width / 2, top + height / 2)
  if (height < innerHeight && !(seen && (stop.contains(seen) || seen.contains(stop))))
    stop.scrollIntoView({ block: 'center', inline: 'center' })
  stop.style.setProperty('--ring-offset', isCutOff(stop) ? `-${FRAME / 2}px` : null)
}

/** The component kit moves a slider by taps on its line. */
function slide(handle: HTMLElement, isForward: boolean) {
  const line = handle.closest('.van-slider')!
  const { left, width } = line.getBoundingClientRect()
  const [value, least, most] = [handle.ariaValueNow, handle.ariaValueMin, handle.ariaValueMax].map(Number)
  const step = Math.max(1, (most - least) / 20) * (isForward ? 1 : -1)
  const clientX = left + (width * (value + step - least)) / (most - least)
  line.dispatchEvent(new MouseEvent('click', { clientX, bubbles: true }))
}

/** The key goes to the choice of a character. Safari tells the one that ends it by its code alone. */
export const choosesCharacter = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229

/** Whatever a finger taps a key presses, too; browsers do so for real buttons only. */
function press(event: KeyboardEvent) {
  const { key, target, shiftKey } = event
  if (event.defaultPrevented || choosesCharacter(event) || !(target instanceof HTMLElement)) return
  const cover = topCover()
  const step = STEPS[key]
  // The browser goes on first.
  if (key === 'Tab') requestAnimationFrame(bringToSight)
  if (key === 'Escape' && cover) cover.close()
  else if (key === 'Tab' && cover?.element?.()) leadOn(cover.element()!, target, shiftKey)
  else if (target.matches(NATIVE)) return
  else if (step && target.matches('[role=slider]')) slide(target, step === 'nextElementSibling')
  else if (step && target.matches(NEIGHBOURS)) {
    const next = target[step]
    if (!(next instanceof HTMLElement)) return
    next.focus()
    if (next.matches(LINE)) next.click()
  } else if ((key === 'Enter' || key === ' ') && target.matches(PRESSED)) target.click()
  else return
  event.preventDefault()
}

/** A field whose content is chosen elsewhere is one stop with its row: the component kit lets nobody stay in it. */
function standAtRow({ target }: FocusEvent) {
  const row = (target as HTMLElement).closest<HTMLElement>('.van-field[tabindex="0"]')
  const chosen = row?.querySelector<HTMLElement>('[readonly]')
  if (!row || !chosen) return
  chosen.tabIndex = -1
  if (target === chosen) row.focus()
}

/** What is moved in a slider or a stepper has the name that the whole was given. */
function nameHandle({ target }: FocusEvent) {
  const handle = target as HTMLElement
  if (handle.matches('[role=slider], [role=spinbutton]'))
    handle.ariaLabel = handle.closest('.van-slider, .van-stepper')?.ariaLabel ?? handle.ariaLabel
}

export function listenToKeys() {
  document.addEventListener('keydown', press)
  document.addEventListener('focusin', standAtRow)
  document.addEventListener('focusin', nameHandle)
  watch(
    topCover,
    async () => {
      // It is drawn first, and then gets the focus.
      await nextTick()
      await nextTick()
      tellOnly(topCover()?.element?.())
    },
    { flush: 'post' },
  )
}
