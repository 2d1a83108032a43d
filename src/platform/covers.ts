import { inject, onScopeDispose, shallowReactive, watch } from 'vue'
import type { Page } from './navigation'

interface Cover {
  /** Where it stands; without one it lies over all pages. */
  page(): Page | undefined
  close(): void
  /** What it shows, while keys reach nothing else. */
  element?(): HTMLElement | undefined
}

/** What is open over the pages or in one of them, the latest at the end. */
export const covers = shallowReactive<Cover[]>([])

/**
 * While `isOpen`, the phone's back key closes this and leaves the pages as they are. For a block that is being made, as
 * in `created`; it ends with the block. What `leavesPage` is seen whatever lies on its page.
 */
export function closeFirst(
  isOpen: () => boolean,
  close: () => void,
  { leavesPage = () => false, element }: { leavesPage?: () => boolean; element?: Cover['element'] } = {},
) {
  const page = inject<Page | undefined>('page', undefined)
  const cover = { page: () => (leavesPage() ? undefined : page), close, element }
  const remove = () => void (covers.includes(cover) && covers.splice(covers.indexOf(cover), 1))
  watch(isOpen, (open) => (open ? covers.push(cover) : remove()), { immediate: true, flush: 'sync' })
  onScopeDispose(remove)
}

/** Whoever is led elsewhere takes no open question along. What wants an answer stays. */
export function uncover() {
  for (const cover of [...covers].reverse()) if (!cover.page()) cover.close()
}
