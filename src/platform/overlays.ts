import { inject, onScopeDispose, shallowReactive, watch } from 'vue'
import type { Page } from './navigation'

interface Overlay {
  /** The page that the overlay belongs to, or `undefined` if it covers all pages. */
  page(): Page | undefined
  close(): void
  /** The element inside which the keyboard focus stays. */
  element?(): HTMLElement | undefined
}

/** Open dialogs, menus and other overlays, the latest at the end. */
export const overlays = shallowReactive<Overlay[]>([])

/**
 * While `isOpen` returns true, the phone's back button calls `close` instead of closing the page. Call this while a
 * component is created; it ends with the component. `leavesPage` returns whether the overlay covers all pages.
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
  // Otherwise, the back button would still call `close` after the component is gone.
  onScopeDispose(remove)
}

/** Closes the overlays that cover all pages, except pop-ups whose `beforeClose` prevents it. */
export function closeOverlays() {
  for (const overlay of [...overlays].reverse()) if (!overlay.page()) overlay.close()
}
