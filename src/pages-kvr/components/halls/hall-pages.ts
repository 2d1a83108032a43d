import { pageStack } from '@/platform/navigation'

const TABS_PAGE = '/pages-kvr/tabbar/index'
/** Returns how many pages to close after a hall was deleted. */
export function countHallPages(): number {
  const routes = pageStack().map(({ route }) => route)
  return Math.min(3, routes.length - 1 - Math.max(0, routes.lastIndexOf(TABS_PAGE)))
}
