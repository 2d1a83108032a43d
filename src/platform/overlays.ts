import { inject, onScopeDispose, shallowReactive, watch } from 'vue'
import type { Page } from './navigation'

interface Overlay {
  /** The page that it belongs to; without one, it covers all pages. */
  page(): Page | undefined
  close(): void
  /** The element that keeps the keyboard focus. */
  element?(): HTMLElement | undefined
}

/** Everything that is open above the pages or on one of them, the latest at the end. */
export const overlays = shallowReactive<Overlay[]>([])

/**
 * While `isOpen`, the phone's back button closes this instead of the page. Called in a component's `created`; ends with
 * the component. `leavesPage` is for covers that are visible above all pages.
 */
export function closeOnBack(
  isOpen: () => boolean,
  close: () => void,
  { leavesPage = () => false, element }: { leavesPage?: () => boolean; element?: Overlay['element'] } = {},
) {
  const page = inject<Page | undefined>('page', undefined)
  const overlay = { page: () => (leavesPage() ? undefined : page), close, element }
  const remove = () => void (overlays.includes(overlay) && overlays.splice(overlays.indexOf(overlay), 1))
  watch(isOpen, (open) => (open ? overlays.push(overlay) : remove()), { immediate: true, flush: 'sync' })
  onScopeDispose(remove)
}

/** Closes overlays above all pages before another page opens, except those that need an answer. */
export function closeOverlays() {
  for (const overlay of [...overlays].reverse()) if (!overlay.page()) overlay.close()
}
