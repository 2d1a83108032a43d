import { pageStack } from '@/platform/navigation'

const FRAME = '/pages-kvr/tabbar/index'
/** The number of pages to close after a hall was deleted: at most three, and never the mini-app's tabs. */
export function pagesOfHall(): number {
  const routes = pageStack().map(({ route }) => route)
  return Math.min(3, routes.length - 1 - Math.max(0, routes.lastIndexOf(FRAME)))
}
