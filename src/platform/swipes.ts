import { Swipe, type SwipeInstance } from 'vant/es/swipe'
import { SwipeCell, type SwipeCellInstance } from 'vant/es/swipe-cell'
import { getCurrentInstance, onMounted, ref, type SetupContext } from 'vue'

type Props = Record<string, unknown>
type Setup = (props: Props, context: SetupContext) => unknown
type Bring<Block> = (block: Block, isMeant: (part: Element) => boolean) => void

/**
 * Shows a swiped page or the buttons behind a row when the focus reaches them. The browser would scroll there without
 * updating the component.
 */
function follow<Block>(kit: object, bring: Bring<Block>, leave: (block: Block) => void = () => {}) {
  const { setup } = kit as { setup: Setup }
  Object.assign(kit, {
    setup(props: Props, context: SetupContext) {
      const isReached = ref(false)
      // Automatic scrolling stops while the keyboard focus is inside.
      const held = { get: (all: Props, name: string) => (name === 'autoplay' && isReached.value ? 0 : all[name]) }
      const drawn = setup(new Proxy(props, held), context)
      const { proxy } = getCurrentInstance()!
      onMounted(() => {
        const block = proxy as Block
        const root = proxy!.$el as HTMLElement
        root.addEventListener('focusin', (event) => {
          const target = event.target as Element
          isReached.value = target.matches(':focus-visible')
          if (isReached.value) bring(block, (part) => part.contains(target))
        })
        root.addEventListener('focusout', () => {
          if (isReached.value) leave(block)
          isReached.value = false
        })
        root.addEventListener('scroll', () => {
          if (!root.scrollLeft) return
          const { left, width } = root.getBoundingClientRect()
          bring(block, (part) => part.getBoundingClientRect().right > left + width / 2)
          root.scrollLeft = 0
        })
      })
      return drawn
    },
  })
}

follow<SwipeInstance>(Swipe, (swipe, isMeant) => {
  const pages = [...(swipe.$el as HTMLElement).querySelectorAll('.van-swipe-item')]
  const index = pages.findIndex(isMeant)
  if (index !== (swipe.state.active + pages.length) % pages.length) swipe.swipeTo(index)
})

follow<SwipeCellInstance>(
  SwipeCell,
  (row, isMeant) => {
    const buttons = (row.$el as HTMLElement).querySelector('.van-swipe-cell__right')
    if (buttons && isMeant(buttons)) row.open('right')
  },
  (row) => row.close('outside'),
)
