import { nextTick, watch } from 'vue'
import { tellOnly } from './focus'
import { topOverlay } from './navigation'

/** Elements that are activated by the Enter and space keys, although they aren't real buttons or links. */
const PRESSED =
  '[role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [tabindex="0"]:not([role])'
const NATIVE = 'button, a[href], input, textarea, select, [contenteditable=true]'
/** An entry in a picker. */
const LINE = '.van-picker-column__item'
/** Elements that can be reached with the arrow keys. */
const NEIGHBOURS = `${LINE}, [role=radio], [role=tab], [role^=menuitem]`
const STEPS: Record<string, 'nextElementSibling' | 'previousElementSibling' | undefined> = {
  ArrowDown: 'nextElementSibling',
  ArrowRight: 'nextElementSibling',
  ArrowUp: 'previousElementSibling',
  ArrowLeft: 'previousElementSibling',
}

/** The width of the focus outline in pixels (src/app.css). */
const FRAME = 4

/** Elements that the Tab key reaches inside a dialog. The items of Vant's tree select have no `tabindex`. */
const STOPS = `${NATIVE}, [tabindex="0"], .van-tree-select__item`

/** Keeps the Tab key inside a dialog. A picker column counts as one element. */
function leadOn(overlay: HTMLElement, from: HTMLElement, isBack: boolean) {
  const wheel = from.closest('.van-picker-column')
  const stops = [...overlay.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => stop.getClientRects().length > 0 && !stop.matches(`:disabled, ${LINE}:not(${LINE}--selected)`),
  )
  const index = stops.findIndex((stop) => stop === from || wheel?.contains(stop))
  const next = stops.at(isBack ? Math.max(index, 0) - 1 : (index + 1) % stops.length)
  if (next) next.tabIndex = 0
  next?.focus()
}

/** Whether the focus outline would be cut off. Then it is drawn inside the element. */
function isCutOff(stop: Element) {
  const { left, top, right, bottom } = stop.getBoundingClientRect()
  for (let around = stop.parentElement; around; around = around.parentElement) {
    if (getComputedStyle(around).overflow === 'visible') continue
    const edge = around.getBoundingClientRect()
    if (Math.min(left - edge.left, top - edge.top, edge.right - right, edge.bottom - bottom) < FRAME) return true
  }
  return false
}

/** Scrolls the focused element into view, as browsers don't notice fixed bars. */
function bringToSight() {
  const stop = document.activeElement
  if (!(stop instanceof HTMLElement) || stop === document.body) return
  const { left, top, width, height } = stop.getBoundingClientRect()
  const seen = document.elementFromPoint(left + width / 2, top + height / 2)
  if (height < innerHeight && !(seen && (stop.contains(seen) || seen.contains(stop))))
    stop.scrollIntoView({ block: 'center', inline: 'center' })
  stop.style.setProperty('--ring-offset', isCutOff(stop) ? `-${FRAME / 2}px` : null)
}

/** Moves a slider by clicking its track, as the component library has no keyboard support. */
function slide(handle: HTMLElement, isForward: boolean) {
  const line = handle.closest('.van-slider')!
  const { left, width } = line.getBoundingClientRect()
  const [value, least, most] = [handle.ariaValueNow, handle.ariaValueMin, handle.ariaValueMax].map(Number)
  const step = Math.max(1, (most - least) / 20) * (isForward ? 1 : -1)
  const clientX = left + (width * (value + step - least)) / (most - least)
  line.dispatchEvent(new MouseEvent('click', { clientX, bubbles: true }))
}

/** Whether the key belongs to an input method. Safari only shows this by the key code. */
export const choosesCharacter = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229

/**
 * Lets the keyboard activate elements that react to taps but aren't real buttons. Also handles the Escape, Tab and
 * arrow keys.
 */
function press(event: KeyboardEvent) {
  const { key, target, shiftKey } = event
  if (event.defaultPrevented || choosesCharacter(event) || !(target instanceof HTMLElement)) return
  const overlay = topOverlay()
  const step = STEPS[key]
  // The browser moves the focus first.
  if (key === 'Tab') requestAnimationFrame(bringToSight)
  if (key === 'Escape' && overlay) overlay.close()
  else if (key === 'Tab' && overlay?.element?.()) leadOn(overlay.element()!, target, shiftKey)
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

/**
 * Makes a read-only field and its row one focusable element, as the component library removes the focus from the field.
 */
function standAtRow({ target }: FocusEvent) {
  const row = (target as HTMLElement).closest<HTMLElement>('.van-field[tabindex="0"]')
  const chosen = row?.querySelector<HTMLElement>('[readonly]')
  if (!row || !chosen) return
  chosen.tabIndex = -1
  if (target === chosen) row.focus()
}

/** Gives the handle of a slider or stepper the name of the whole element. */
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
    topOverlay,
    async () => {
      // The overlay is rendered first, then it gets the focus. Only after that the rest is hidden from screen readers.
      await nextTick()
      await nextTick()
      tellOnly(topOverlay()?.element?.())
    },
    { flush: 'post' },
  )
}
