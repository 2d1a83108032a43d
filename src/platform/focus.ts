import { translate } from './translate'

/** The focused element before each dialog was opened. */
const origins = new WeakMap<Element, Element | null>()
/** Elements that screen readers skip while something covers them. */
let behind: Element[] = []

/** Dialogs without a title, which get the name of the button that has opened them. */
const unnamed = new WeakSet<Element>()

const TITLES =
  '.van-dialog__header, .van-dialog__message, .van-action-sheet__header, .van-action-sheet__description, .van-picker__title, h1, h2'
const nameOf = (cover: Element) => {
  const dialog = cover.querySelectorAll('.van-dialog__header, .van-dialog__message')
  const titles = dialog.length ? [...dialog] : [cover.querySelector(TITLES)]
  return titles.map((title) => title?.textContent?.trim()).join(' ')
}

/** Moves the focus to a dialog, so that its title is read. */
export function takeFocus(cover: HTMLElement, origin = document.activeElement) {
  cover.setAttribute('aria-modal', 'true')
  // The component library puts a text where an element's id is expected.
  cover.removeAttribute('aria-labelledby')
  const name = nameOf(cover)
  if (!name && !cover.ariaLabel) unnamed.add(cover)
  const opener = unnamed.has(cover) && origin?.matches('button, [role=button], [role=link]') ? origin : undefined
  const label = name || opener?.ariaLabel || opener?.textContent?.trim()
  if (label) cover.setAttribute('aria-label', label)
  for (const cross of cover.querySelectorAll('[class*=__close-icon]'))
    cross.setAttribute('aria-label', translate('关闭'))
  if (!cover.contains(origin)) origins.set(cover, origin)
  if (!cover.contains(document.activeElement)) cover.focus({ preventScroll: true })
}

/** Returns the focus to the element that had it before. If that is gone, to the one before it. */
export function giveFocusBack(cover: HTMLElement) {
  const { activeElement } = document
  cover.removeAttribute('aria-modal')
  if (!cover.contains(activeElement) && activeElement !== document.body) return
  let origin = origins.get(cover)
  for (let closed = closedAround(origin); closed; closed = closedAround(origin)) origin = origins.get(closed)
  if (origin === document.body) return
  if (origin instanceof HTMLElement && origin.isConnected) origin.focus({ preventScroll: true })
  if (document.activeElement !== origin) focusPage()
}
const closedAround = (element?: Element | null) => {
  const cover = element?.closest('.van-popup')
  return cover && !cover.ariaModal ? cover : undefined
}

/** Focuses the page's title, or the title of its content if the bar has none. */
export function focusPage(page = document.querySelector<HTMLElement>('.page:not([inert])')) {
  const titles = page?.querySelector('h1') ? [...page.querySelectorAll<HTMLElement>('h1, h2')] : []
  const title = titles.find(({ textContent }) => textContent?.trim())
  title?.setAttribute('tabindex', '-1')
  ;(title ?? page)?.focus({ preventScroll: true })
}

/** Hides everything except this element from screen readers; without an element, shows everything again. */
export function tellOnly(cover?: HTMLElement) {
  behind.forEach((element) => element.removeAttribute('aria-hidden'))
  behind = []
  for (let inner: Element | null = cover ?? null; inner && inner !== document.body; inner = inner.parentElement)
    for (const beside of inner.parentElement?.children ?? [])
      if (beside !== inner && !beside.matches('[aria-hidden], [role=alert], script, style')) behind.push(beside)
  behind.forEach((element) => element.setAttribute('aria-hidden', 'true'))
}
