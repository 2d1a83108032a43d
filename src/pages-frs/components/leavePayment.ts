import { leavePage } from '@/components/form/leave'
import { currentPage, pageStack, reLaunch, type Page } from '@/platform/navigation'

const WORKSPACE = /\/(boss\/index|entrepreneur\/index|home\/toufang|boss\/xuanchuan)$/

/** The number of pages to close after a payment: back to the workspace, or else to the nearest page with tabs. */
export function pagesBack(routes = pageStack().map(({ route }) => route)): number {
  const below = routes.slice(0, -1)
  const last = (pattern: RegExp) => below.findLastIndex((route) => pattern.test(route))
  const workspace = last(WORKSPACE)
  const target = workspace < 0 ? last(/\/tabbar\//) : workspace
  return target < 0 ? Infinity : below.length - target
}

/** Closes the payment page and the forms below it. */
export async function leavePayment(page: Page, back = pagesBack()) {
  if (back < pageStack().length) return leavePage(page, { back })
  // After a restart there are only forms below, which would ask for the payment again.
  await new Promise((resolve) => setTimeout(resolve, 1000))
  if (currentPage() === page) void reLaunch('/pages-frs/tabbar/index', { tab: 'my' })
}
