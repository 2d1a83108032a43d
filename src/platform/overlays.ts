import { inject, onScopeDispose, shallowReactive, watch } from 'vue'
import type { Page } from './navigation'

interface Cover {
  /** The page that it belongs to; without one, it covers all pages. */
  page(): Page | undefined
  close(): void
  /** The element that keeps the keyboard focus. */
  element?(): HTMLElement | undefined
}

/** Everything that is open above the pages or on one of them, the latest at the end. */
export const overlays = shallowReactive<Cover[]>([])

/**
 * While `isOpen`, the phone's back button closes this instead of the page. Called in a component's `created`; ends with
 * the component. `leavesPage` is for covers that are visible above all pages.
 */
export function closeOnBack(
  isOpen: () => boolean,
  close: () => void,
  { leavesPage = () => false, element }: { leavesPage?: () => boolean; element?: Cover['element'] } = {},
) {
  const page = inject<Page | undefined>('page', undefined)
  const cover = { page: () => (leavesPage() ? undefined : page), close, element }
  const remove = () => void (overlays.includes(cover) && overlays.splice(overlays.indexOf(cover), 1))
  watch(isOpen, (open) => (open ? overlays.push(cover) : remove()), { immediate: true, flush: 'sync' })
  onScopeDispose(remove)
}

/** Closes overlays above all pages before another page opens, except those that need an answer. */
export function uncover() {
  for (const cover of [...overlays].reverse()) if (!cover.page()) cover.close()
}
