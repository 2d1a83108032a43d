import { leaveSoon } from '@/components/form/leave'
import { pageStack, type Page } from '@/platform/navigation'

/** Past the forms: to the workspace from which the way led here, else to the nearest tabs. */
export function pagesBack(routes = pageStack().map(({ route }) => route)): number {
  const below = routes.slice(0, -1)
  const last = (pattern: RegExp) => below.findLastIndex((route) => pattern.test(route))
  const workspace = last(/\/(boss|entrepreneur)\/index$/)
  const target = workspace < 0 ? last(/\/tabbar\//) : workspace
  return target < 0 ? 1 : below.length - target
}

/** After something was paid for, or its proof was sent. */
export const leavePayment = (page: Page) => leaveSoon(page, { back: pagesBack() })
