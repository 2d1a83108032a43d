/*
 * Changes Vant's carousel and list row so that they follow the keyboard focus. `followFocus` wraps
 * the `setup` of a component and listens for focus and scroll events on its root element; the two
 * calls at the end say how each component shows the part that contains the focus. Importing this
 * module is enough, as it changes the shared component objects, but it must happen before they are
 * set up.
 */
import { Swipe, type SwipeInstance } from 'vant/es/swipe'
import { SwipeCell, type SwipeCellInstance } from 'vant/es/swipe-cell'
import { getCurrentInstance, onMounted, ref, type SetupContext } from 'vue'

type Props = Record<string, unknown>
type Setup = (props: Props, context: SetupContext) => unknown
type ShowPart<Instance> = (instance: Instance, isTarget: (part: Element) => boolean) => void

/** When the keyboard focus moves to a hidden slide, or to the hidden buttons of a list row, shows them. */
function followFocus<Instance>(
  component: object,
  showPart: ShowPart<Instance>,
  onLeave: (instance: Instance) => void = () => {},
) {
  // Taken before it is overwritten below, or the new `setup` would call itself.
  const { setup } = component as { setup: Setup }
  Object.assign(component, {
    setup(props: Props, context: SetupContext) {
      const hasFocus = ref(false)
      // Carousels don't change slides automatically while the keyboard focus is inside them.
      const withoutAutoplay = {
        // Reading `hasFocus` here makes it a dependency of whatever reads `autoplay`, so the
        // carousel notices when the focus enters or leaves.
        get: (all: Props, name: string) => (name === 'autoplay' && hasFocus.value ? 0 : all[name]),
      }
      const renderFunction = setup(new Proxy(props, withoutAutoplay), context)
      const { proxy } = getCurrentInstance()!
      onMounted(() => {
        const instance = proxy as Instance
        const root = proxy!.$el as HTMLElement
        root.addEventListener('focusin', (event) => {
          const target = event.target as Element
          // Focus from a tap usually doesn't match, so tapping a slide neither stops the carousel
          // nor moves it.
          hasFocus.value = target.matches(':focus-visible')
          if (hasFocus.value) showPart(instance, (part) => part.contains(target))
        })
        root.addEventListener('focusout', () => {
          if (hasFocus.value) onLeave(instance)
          hasFocus.value = false
        })
        root.addEventListener('scroll', () => {
          // Browsers scroll the root to reveal a focused element, which would shift the layout.
          // That scrolling is turned into a slide change and undone. Undoing it fires this event
          // again, which ends here.
          if (!root.scrollLeft) return
          const { left, width } = root.getBoundingClientRect()
          // Picks the part at the middle of the root. With a width of 300 and a scroll of 300, the
          // first slide ends at 0 and the second at 300, so the second is the first to end beyond
          // 150.
          showPart(instance, (part) => part.getBoundingClientRect().right > left + width / 2)
          root.scrollLeft = 0
        })
      })
      return renderFunction
    },
  })
}

followFocus<SwipeInstance>(Swipe, (swipe, isTarget) => {
  const pages = [...(swipe.$el as HTMLElement).querySelectorAll('.van-swipe-item')]
  const index = pages.findIndex(isTarget)
  // The active index can leave the range while a carousel loops: with 4 pages, -1 becomes 3 and 4
  // becomes 0.
  if (index !== (swipe.state.active + pages.length) % pages.length) swipe.swipeTo(index)
})

followFocus<SwipeCellInstance>(
  SwipeCell,
  (row, isTarget) => {
    const buttons = (row.$el as HTMLElement).querySelector('.van-swipe-cell__right')
    if (buttons && isTarget(buttons)) row.open('right')
  },
  (row) => row.close('outside'),
)
