import { currentPage, navigateBack, redirectTo, type Page } from '@/platform/navigation'

/** Goes back after a delay, or replaces this page by `next`. Does nothing if another page is open by then. */
export async function leavePage(page: Page, { delay = 1000, back = 1, next = '' } = {}) {
  await new Promise((resolve) => setTimeout(resolve, delay))
  if (currentPage() !== page) return
  if (next) await redirectTo(next)
  else navigateBack(back)
}
