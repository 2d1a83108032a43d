import { leavePage } from '@/components/form/leave'
import { currentPage, pageStack, reLaunch, type Page } from '@/platform/navigation'

const WORKSPACE = /\/(boss\/index|entrepreneur\/index|home\/toufang|boss\/xuanchuan)$/

/**
 * Returns how many pages to close after a payment, to get back to the user's workspace or a page with tabs. `Infinity`
 * if none is open.
 */
export function pagesBack(routes = pageStack().map(({ route }) => route)): number {
  const below = routes.slice(0, -1)
  const last = (pattern: RegExp) => below.findLastIndex((route) => pattern.test(route))
  const workspace = last(WORKSPACE)
  const target = workspace < 0 ? last(/\/tabbar\//) : workspace
  return target < 0 ? Infinity : below.length - target
}

/** Closes the payment page and the forms before it. */
export async function leavePayment(page: Page, back = pagesBack()) {
  if (back < pageStack().length) return leavePage(page, { back })
  // The page to go back to isn't open.
  await new Promise((resolve) => setTimeout(resolve, 1000))
  if (currentPage() === page) void reLaunch('/pages-frs/tabbar/index', { tab: 'my' })
}
