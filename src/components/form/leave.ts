import { currentPage, navigateBack, type Page } from '@/platform/navigation'

/** Leads back when the user has read the last word, but only from this page: it may have been left in the meantime. */
export function leaveSoon(page: Page, { delay = 1000, back = 1 } = {}) {
  setTimeout(() => currentPage() === page && navigateBack(back), delay)
}
