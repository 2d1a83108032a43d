import { closePage, currentPage, navigateBack, pageStack, redirectTo, type Page } from '@/platform/navigation'

/** Resolves when no other page lies above this one any more, or when it closes. */
export const untilUncovered = (page: Page) =>
  new Promise<void>((resolve) => {
    if (currentPage() === page || !pageStack().includes(page)) return resolve()
    page.onShow(resolve)
    page.onEnd(resolve)
  })

/**
 * Goes back after a delay, or replaces this page by `next`. If another page has opened above it by then, the same pages
 * close in the background.
 */
export async function leavePage(page: Page, { delay = 1000, back = 1, next = '' } = {}) {
  await new Promise((resolve) => setTimeout(resolve, delay))
  if (currentPage() !== page) {
    const position = pageStack().indexOf(page)
    // Like `navigateBack`, keeps the first page.
    const isBefore = (index: number) => index > 0 && index > position - back && index < position
    return pageStack()
      .filter((other, index) => other === page || isBefore(index))
      .forEach(closePage)
  }
  if (next) await redirectTo(next)
  else navigateBack(back)
}
