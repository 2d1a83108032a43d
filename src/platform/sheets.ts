import { h, ref, render, type App, type AppContext, type Component } from 'vue'
import { Popup } from 'vant/es/popup'
import './popups'
import './sheets.css'

interface Options<T> {
  /** The side from which the sheet appears; "full" covers the screen. */
  from?: 'bottom' | 'top' | 'full'
  /** The answer if the sheet is closed without a choice. Without this, it stays open until there is an answer. */
  dismissed?: T
  /** Only needed above overlays of the app itself. */
  zIndex?: number
}

let context: AppContext | null = null
/** Vue plugin that lets sheets use the app's global components and properties, as pages do. */
export const sheets = { install: (app: App) => void (context = app._context) }

/**
 * How long taps outside a new sheet don't close it, in ms, so that the second tap of a double tap has no effect. Other
 * ways to close it always work.
 */
const DOUBLE_TAP = 350
export function stayOpen() {
  // Uses the time of the taps, as a slow phone may process them later.
  const opened = new Event('open').timeStamp
  return () => window.event?.type !== 'click' || window.event.timeStamp - opened > DOUBLE_TAP
}

/**
 * Shows a sheet until its content emits "answer", and resolves with the emitted value. The content uses the classes in
 * sheets.css.
 */
export function openSheet<T>(
  content: Component,
  props: object,
  { from = 'bottom', dismissed, zIndex }: Options<T> = {},
): Promise<T> {
  return new Promise((resolve) => {
    const root = document.body.appendChild(document.createElement('div'))
    const shown = ref(true)
    const mayClose = dismissed !== undefined
    const beforeClose = stayOpen()
    function answer(value: T) {
      if (!shown.value) return
      shown.value = false
      draw()
      resolve(value)
    }
    function draw() {
      const popup = {
        show: shown.value,
        zIndex,
        position: from === 'full' ? 'bottom' : from,
        class: ['sheet', `sheet-${from}`],
        beforeClose: mayClose ? beforeClose : () => false,
        closeOnClickOverlay: mayClose,
        closeable: mayClose && from === 'bottom',
        'onUpdate:show': () => answer(dismissed as T),
        onClosed() {
          render(null, root)
          root.remove()
        },
      }
      const sheet = h(Popup, popup, () => h(content, { ...props, onAnswer: answer }))
      sheet.appContext = context
      render(sheet, root)
    }
    draw()
  })
}
