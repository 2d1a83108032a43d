import { h, ref, render, type App, type AppContext, type Component } from 'vue'
import { Popup } from 'vant/es/popup'
import './popups'
import './sheets.css'

interface Options<T> {
  /** The side from which the sheet appears; "full" covers the screen. */
  from?: 'bottom' | 'top' | 'full'
  /** The answer if the sheet is closed without a choice. Without this, it stays open until there is an answer. */
  dismissValue?: T
  /** Only needed to stay above pop-ups that open later than the sheet. */
  zIndex?: number
}

let context: AppContext | null = null
/** Vue plugin that lets sheets use the app's global components and properties, as pages do. */
export const sheets = { install: (app: App) => void (context = app._context) }

/** Shows a sheet until its content emits "answer", and resolves with the emitted value. */
export function openSheet<T>(
  content: Component,
  props: object,
  { from = 'bottom', dismissValue, zIndex }: Options<T> = {},
): Promise<T> {
  return new Promise((resolve) => {
    const root = document.body.appendChild(document.createElement('div'))
    const isShown = ref(true)
    const isDismissible = dismissValue !== undefined
    function answer(value: T) {
      if (!isShown.value) return
      isShown.value = false
      renderSheet()
      resolve(value)
    }
    function renderSheet() {
      const popup = {
        show: isShown.value,
        zIndex,
        position: from === 'full' ? 'bottom' : from,
        class: ['sheet', `sheet-${from}`],
        beforeClose: () => isDismissible,
        closeOnClickOverlay: isDismissible,
        closeable: isDismissible && from === 'bottom',
        'onUpdate:show': () => answer(dismissValue as T),
        onClosed() {
          render(null, root)
          root.remove()
        },
      }
      const sheet = h(Popup, popup, () => h(content, { ...props, onAnswer: answer }))
      sheet.appContext = context
      render(sheet, root)
    }
    renderSheet()
  })
}
