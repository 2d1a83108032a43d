import { currentPage, navigateBack, redirectTo, type Page } from '@/platform/navigation'

/**
 * Leads back, or on to the `next` page, when the user has read the last word, but only from this page: it may have been
 * left in the meantime.
 */
export async function leaveSoon(page: Page, { delay = 1000, back = 1, next = '' } = {}) {
  await new Promise((resolve) => setTimeout(resolve, delay))
  if (currentPage() !== page) return
  if (next) await redirectTo(next)
  else navigateBack(back)
}
