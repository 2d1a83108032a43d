import { topCover } from './navigation'

/** What the component kit and the pages make of plain elements. */
const PRESSED =
  '[role=button], [role=checkbox], [role=radio], [role=switch], [role=tab], [role^=menuitem], [tabindex="0"]:not([role])'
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

/** Whatever a finger taps a key presses, too; browsers do so for real buttons only. */
function press(event: KeyboardEvent) {
  const { key, target, shiftKey } = event
  if (event.defaultPrevented || event.isComposing || !(target instanceof HTMLElement)) return
  const cover = topCover()
  const step = STEPS[key]
  if (key === 'Escape' && cover) cover.close()
  else if (key === 'Tab' && cover?.element?.()) leadOn(cover.element()!, target, shiftKey)
  else if (target.matches(NATIVE)) return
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

export function listenToKeys() {
  document.addEventListener('keydown', press)
  document.addEventListener('focusin', standAtRow)
}
