import { currentPage, navigateBack, type Page } from '@/platform/navigation'

/** Leads back when the user has read the last word, but only from this page: it may have been left in the meantime. */
export async function leaveSoon(page: Page, { delay = 1000, back = 1 } = {}) {
  await new Promise((resolve) => setTimeout(resolve, delay))
  if (currentPage() === page) navigateBack(back)
}
