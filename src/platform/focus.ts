import { translate } from './translate'

/** For each dialog, the element that had the focus before it opened. */
const origins = new WeakMap<Element, Element | null>()
let hiddenElements: Element[] = []

/** Dialogs without a title, which get the name of the button that has opened them. */
const dialogsWithoutTitle = new WeakSet<Element>()

const TITLES =
  '.van-dialog__header, .van-dialog__message, .van-action-sheet__header, .van-action-sheet__description, .van-picker__title, h1, h2'
export const nameOf = (overlay: Element) => {
  const dialog = overlay.querySelectorAll('.van-dialog__header, .van-dialog__message')
  const titles = dialog.length ? [...dialog] : [overlay.querySelector(TITLES)]
  return titles.map((title) => title?.textContent?.trim()).join(' ')
}

/** Moves the focus to a dialog, so that screen readers read its title. */
export function takeFocus(overlay: HTMLElement, origin = document.activeElement) {
  overlay.setAttribute('aria-modal', 'true')
  // The component library puts a text where an element's id is expected.
  overlay.removeAttribute('aria-labelledby')
  const name = nameOf(overlay)
  if (!name && !overlay.ariaLabel) dialogsWithoutTitle.add(overlay)
  const opener =
    dialogsWithoutTitle.has(overlay) && origin?.matches('button, [role=button], [role=link]') ? origin : undefined
  const label = name || opener?.ariaLabel || opener?.textContent?.trim()
  if (label) overlay.setAttribute('aria-label', label)
  for (const closeButton of overlay.querySelectorAll('[class*=__close-icon]'))
    closeButton.setAttribute('aria-label', translate('关闭'))
  if (!overlay.contains(origin)) origins.set(overlay, origin)
  if (!overlay.contains(document.activeElement)) overlay.focus({ preventScroll: true })
}

/** Returns the focus to the element that had it before this dialog opened. */
export function restoreFocus(overlay: HTMLElement) {
  const { activeElement } = document
  overlay.removeAttribute('aria-modal')
  if (!overlay.contains(activeElement) && activeElement !== document.body) return
  let origin = origins.get(overlay)
  for (let closed = closedDialogAround(origin); closed; closed = closedDialogAround(origin))
    origin = origins.get(closed)
  if (origin === document.body) return
  if (origin instanceof HTMLElement && origin.isConnected) origin.focus({ preventScroll: true })
  if (document.activeElement !== origin) focusPage()
}
const closedDialogAround = (element?: Element | null) => {
  const overlay = element?.closest('.van-popup')
  return overlay && !overlay.ariaModal ? overlay : undefined
}

export function focusPage(page = document.querySelector<HTMLElement>('.page:not([inert])')) {
  const titles = page?.querySelector('h1') ? [...page.querySelectorAll<HTMLElement>('h1, h2')] : []
  const title = titles.find(({ textContent }) => textContent?.trim())
  title?.setAttribute('tabindex', '-1')
  ;(title ?? page)?.focus({ preventScroll: true })
}

/** Lets screen readers read only this element and messages. Without an element, they can read everything again. */
export function hideOthersFromReaders(overlay?: HTMLElement) {
  hiddenElements.forEach((element) => element.removeAttribute('aria-hidden'))
  hiddenElements = []
  for (let inner: Element | null = overlay ?? null; inner && inner !== document.body; inner = inner.parentElement)
    for (const sibling of inner.parentElement?.children ?? [])
      if (sibling !== inner && !sibling.matches('[aria-hidden], [role=alert], script, style'))
        hiddenElements.push(sibling)
  hiddenElements.forEach((element) => element.setAttribute('aria-hidden', 'true'))
}
