import { Popup, type PopupProps } from 'vant/es/popup'
import 'vant/es/popup/style/index'
import { callInterceptor } from 'vant/es/utils'
import type { SetupContext } from 'vue'
import { closeFirst } from './covers'

type Setup = (props: PopupProps, context: SetupContext) => unknown

/**
 * Every pop-up of the component kit, and so each dialog, sheet, menu and preview, closes on the way back, unless its
 * `before-close` says no. Its own way to hear of the back key can't tell which one is on top, nor who was opened by it.
 */
const { setup } = Popup as unknown as { setup: Setup }
Object.assign(Popup, {
  setup(props: PopupProps, context: SetupContext) {
    // Toasts and banners want no answer: they come from a side, without a ground behind them.
    const isOpen = () => props.show && (props.overlay || !props.position)
    const close = () => callInterceptor(props.beforeClose, { done: () => context.emit('update:show', false) })
    closeFirst(isOpen, close, () => Boolean(props.teleport))
    return setup(props, context)
  },
})
