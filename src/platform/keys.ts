import { nextTick, watch } from 'vue'
import { hideOthersFromReaders } from './focus'
import { topOverlay } from './navigation'

/** Elements that are activated by the Enter and space keys, although they aren't real buttons or links. */
const CLICKABLE =
  '[role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [tabindex="0"]:not([role])'
const NATIVE_CONTROLS = 'button, a[href], input, textarea, select, [contenteditable=true]'
const PICKER_ITEM = '.van-picker-column__item'
const ARROW_TARGETS = `${PICKER_ITEM}, [role=radio], [role=tab], [role^=menuitem]`
const SIBLING_OF_KEY: Record<string, 'nextElementSibling' | 'previousElementSibling' | undefined> = {
  ArrowDown: 'nextElementSibling',
  ArrowRight: 'nextElementSibling',
  ArrowUp: 'previousElementSibling',
  ArrowLeft: 'previousElementSibling',
}

/** Space that the focus outline in src/app.css needs around an element, in px. */
const OUTLINE_WIDTH = 4

/** Elements that the Tab key reaches inside a dialog. */
const FOCUSABLE = `${NATIVE_CONTROLS}, [tabindex="0"], .van-tree-select__item`

/** Keeps the Tab key inside a dialog. A picker column counts as one element. */
function moveFocusInside(overlay: HTMLElement, focused: HTMLElement, isBack: boolean) {
  const pickerColumn = focused.closest('.van-picker-column')
  const elements = [...overlay.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (element) =>
      element.getClientRects().length > 0 &&
      !element.matches(`:disabled, ${PICKER_ITEM}:not(${PICKER_ITEM}--selected)`),
  )
  const index = elements.findIndex((element) => element === focused || pickerColumn?.contains(element))
  const next = elements.at(isBack ? Math.max(index, 0) - 1 : (index + 1) % elements.length)
  if (next) next.tabIndex = 0
  next?.focus()
}

/** Whether a focus outline around the element would be cut off. */
function isCutOff(element: Element) {
  const { left, top, right, bottom } = element.getBoundingClientRect()
  for (let around = element.parentElement; around; around = around.parentElement) {
    if (getComputedStyle(around).overflow === 'visible') continue
    const edge = around.getBoundingClientRect()
    if (Math.min(left - edge.left, top - edge.top, edge.right - right, edge.bottom - bottom) < OUTLINE_WIDTH)
      return true
  }
  return false
}

/** Scrolls to the focused element if a fixed bar covers it. */
function scrollToFocus() {
  const element = document.activeElement
  if (!(element instanceof HTMLElement) || element === document.body) return
  const { left, top, width, height } = element.getBoundingClientRect()
  const topElement = document.elementFromPoint(left + width / 2, top + height / 2)
  if (height < innerHeight && !(topElement && (element.contains(topElement) || topElement.contains(element))))
    element.scrollIntoView({ block: 'center', inline: 'center' })
  element.style.setProperty('--ring-offset', isCutOff(element) ? `-${OUTLINE_WIDTH / 2}px` : null)
}

/** Moves a slider by clicking its track, as sliders of the component library ignore the keyboard. */
function moveSlider(handle: HTMLElement, isForward: boolean) {
  const slider = handle.closest('.van-slider')!
  const { left, width } = slider.getBoundingClientRect()
  const [value, min, max] = [handle.ariaValueNow, handle.ariaValueMin, handle.ariaValueMax].map(Number)
  const step = Math.max(1, (max - min) / 20) * (isForward ? 1 : -1)
  const clientX = left + (width * (value + step - min)) / (max - min)
  slider.dispatchEvent(new MouseEvent('click', { clientX, bubbles: true }))
}

/** Whether the user is composing text, for example Chinese. Safari only shows this by the key code. */
export const isComposingText = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229

/**
 * Lets the keyboard activate elements that react to taps but aren't real buttons. Also handles the Escape, Tab and
 * arrow keys.
 */
function handleKey(event: KeyboardEvent) {
  const { key, target, shiftKey } = event
  if (event.defaultPrevented || isComposingText(event) || !(target instanceof HTMLElement)) return
  const overlay = topOverlay()
  const step = SIBLING_OF_KEY[key]
  // Waits until the browser has moved the focus.
  if (key === 'Tab') requestAnimationFrame(scrollToFocus)
  if (key === 'Escape' && overlay) overlay.close()
  else if (key === 'Tab' && overlay?.element?.()) moveFocusInside(overlay.element()!, target, shiftKey)
  else if (target.matches(NATIVE_CONTROLS)) return
  else if (step && target.matches('[role=slider]')) moveSlider(target, step === 'nextElementSibling')
  else if (step && target.matches(ARROW_TARGETS)) {
    const next = target[step]
    if (!(next instanceof HTMLElement)) return
    next.focus()
    if (next.matches(PICKER_ITEM)) next.click()
  } else if ((key === 'Enter' || key === ' ') && target.matches(CLICKABLE)) target.click()
  else return
  event.preventDefault()
}

/** Moves the focus from a read-only field to its row, because Vant blurs such fields. */
function focusRow({ target }: FocusEvent) {
  const row = (target as HTMLElement).closest<HTMLElement>('.van-field[tabindex="0"]')
  const input = row?.querySelector<HTMLElement>('[readonly]')
  if (!row || !input) return
  input.tabIndex = -1
  if (target === input) row.focus()
}

/** Gives the handle of a slider or stepper the name of the whole element. */
function nameHandle({ target }: FocusEvent) {
  const handle = target as HTMLElement
  if (handle.matches('[role=slider], [role=spinbutton]'))
    handle.ariaLabel = handle.closest('.van-slider, .van-stepper')?.ariaLabel ?? handle.ariaLabel
}

export function listenToKeys() {
  document.addEventListener('keydown', handleKey)
  document.addEventListener('focusin', focusRow)
  document.addEventListener('focusin', nameHandle)
  watch(
    topOverlay,
    async () => {
      // Waits until the overlay is rendered and has the focus. Only then may the rest be hidden from screen readers.
      await nextTick()
      await nextTick()
      hideOthersFromReaders(topOverlay()?.element?.())
    },
    { flush: 'post' },
  )
}
