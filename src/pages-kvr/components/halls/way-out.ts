import { pageStack } from '@/platform/navigation'

const FRAME = '/pages-kvr/tabbar/index'
/** How many pages lead out of a hall that is gone: three at most, and never past the mini-app's frame. */
export function pagesOfHall(): number {
  const routes = pageStack().map(({ route }) => route)
  return Math.min(3, routes.length - 1 - Math.max(0, routes.lastIndexOf(FRAME)))
}
