import { say } from './say'

/** Where the focus was when this opened. */
const origins = new WeakMap<Element, Element | null>()
/** What a screen reader passes over while something lies on top. */
let behind: Element[] = []

/** What has no title is called by what has opened it. */
const unnamed = new WeakSet<Element>()

const TITLES =
  '.van-dialog__header, .van-dialog__message, .van-action-sheet__header, .van-action-sheet__description, .van-picker__title, h1, h2'
const nameOf = (cover: Element) => {
  const dialog = cover.querySelectorAll('.van-dialog__header, .van-dialog__message')
  const titles = dialog.length ? [...dialog] : [cover.querySelector(TITLES)]
  return titles.map((title) => title?.textContent?.trim()).join(' ')
}

/** What has opened is read out by its title, and the keys reach it first. */
export function takeFocus(cover: HTMLElement, origin = document.activeElement) {
  cover.setAttribute('aria-modal', 'true')
  // The component kit names its dialogs by their words, where an element is asked for.
  cover.removeAttribute('aria-labelledby')
  const name = nameOf(cover)
  if (!name && !cover.ariaLabel) unnamed.add(cover)
  const opener = unnamed.has(cover) && origin?.matches('button, [role=button], [role=link]') ? origin : undefined
  const label = name || opener?.ariaLabel || opener?.textContent?.trim()
  if (label) cover.setAttribute('aria-label', label)
  for (const cross of cover.querySelectorAll('[class*=__close-icon]')) cross.setAttribute('aria-label', say('关闭'))
  if (!cover.contains(origin)) origins.set(cover, origin)
  if (!cover.contains(document.activeElement)) cover.focus({ preventScroll: true })
}

/** The focus goes back where it came from. What has closed itself meanwhile hands it on to where it came from. */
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

/** The title of the page is then read out; below an empty bar that of what it shows. */
export function focusPage(page = document.querySelector<HTMLElement>('.page:not([inert])')) {
  const titles = page?.querySelector('h1') ? [...page.querySelectorAll<HTMLElement>('h1, h2')] : []
  const title = titles.find(({ textContent }) => textContent?.trim())
  title?.setAttribute('tabindex', '-1')
  ;(title ?? page)?.focus({ preventScroll: true })
}

/** Nothing but this is told, and what the phone itself says; everything again without it. */
export function tellOnly(cover?: HTMLElement) {
  behind.forEach((element) => element.removeAttribute('aria-hidden'))
  behind = []
  for (let inner: Element | null = cover ?? null; inner && inner !== document.body; inner = inner.parentElement)
    for (const beside of inner.parentElement?.children ?? [])
      if (beside !== inner && !beside.matches('[aria-hidden], [role=alert], script, style')) behind.push(beside)
  behind.forEach((element) => element.setAttribute('aria-hidden', 'true'))
}
