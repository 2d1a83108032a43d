import { hear, tell } from '@/common/handover'
import { pageStack } from '@/platform/navigation'

declare module '@/common/handover' {
  interface Events {
    /** A hall, its building or its days have changed, or another one was chosen for the tab. */
    gaijianzhu: void
  }
}

export const hallsHaveChanged = () => tell('gaijianzhu')

/** Tells each page that shows a hall, once, whether it has to read it anew: none takes the news away from another. */
export function watchHalls() {
  let isOld = false
  hear('gaijianzhu', () => (isOld = true))
  return {
    haveChanged() {
      const answer = isOld
      isOld = false
      return answer
    },
  }
}

const FRAME = '/pages-kvr/tabbar/index'
/** How many pages lead out of a hall that is gone: three at most, and never past the mini-app's frame. */
export function pagesOfHall(): number {
  const routes = pageStack().map(({ route }) => route)
  return Math.min(3, routes.length - 1 - Math.max(0, routes.lastIndexOf(FRAME)))
}
