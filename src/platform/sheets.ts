import { h, ref, render, type App, type AppContext, type Component } from 'vue'
import { Popup } from 'vant/es/popup'
import './popups'
import './sheets.css'

interface Options<T> {
  /** Where the sheet comes from; "full" covers the screen. */
  from?: 'bottom' | 'top' | 'full'
  /** The answer of who closes the sheet or goes back without choosing. Without it, the sheet stays until it is answered. */
  dismissed?: T
  /** Needed only above what an app itself lays over its pages. */
  zIndex?: number
}

let context: AppContext | null = null
/** Lets what stands in sheets reach the same as what stands in pages. */
export const sheets = { install: (app: App) => void (context = app._context) }

/** The second tap of a double tap meets what the first has opened, and must not close it again. Other ways out always do. */
const DOUBLE_TAP = 350
export function stayOpen() {
  // By the clock of the taps, which says when the finger came down, not when a busy phone gets to it.
  const opened = new Event('open').timeStamp
  return () => window.event?.type !== 'click' || window.event.timeStamp - opened > DOUBLE_TAP
}

/** Lays a sheet over the app until it emits "answer". Its parts share the classes of sheets.css. */
export function ask<T>(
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
