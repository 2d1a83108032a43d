import { h, nextTick, ref, render } from 'vue'
import { ActionSheet } from 'vant/es/action-sheet'
import 'vant/es/action-sheet/style/index'
import { showDialog } from 'vant/es/dialog'
import 'vant/es/dialog/style/index'
import { showNotify } from 'vant/es/notify'
import 'vant/es/notify/style/index'
import { closeToast, showLoadingToast, showToast } from 'vant/es/toast'
import 'vant/es/toast/style/index'
import { noteTold } from './outcome'
import './popups'
import { say } from './say'
import { stayOpen } from './sheets'

// What the phone says needs no code that could still be on its way: whoever has lost the network reads so.

let loading = false
/** A question is open beside which nothing else is said. */
let alone = false
/** What was said last, and until when it can be read. */
let said = { text: '', until: 0 }

/** Longer words stay longer. Backends may have none for what they tell. */
export function toast(text?: string, { icon, duration }: { icon?: 'success' | 'fail'; duration?: number } = {}) {
  if (!text || alone) return
  duration ??= Math.max(2000, 150 * text.length)
  noteTold()
  // It takes the place of the loading sign, whose end must not take it away.
  loading = false
  const isAgain = said.text === text && Date.now() < said.until
  said = { text, until: Date.now() + duration }
  const show = () => showToast({ message: say(text), type: icon ?? 'text', duration, wordBreak: 'break-word' })
  if (!isAgain) return void show()
  // The same words once more are news, too: they go, and come again.
  closeToast()
  void nextTick(show)
}

/** For words that now stand on the page itself. */
export function unsay(text: string) {
  if (said.text !== text || Date.now() >= said.until) return
  said.until = 0
  closeToast()
}

/** Blocks the screen until `hideLoading`. Showing it again only changes the text. */
export function showLoading(text = '加载中') {
  loading = true
  showLoadingToast({ message: say(text), duration: 0, forbidClick: true })
}

/** How much `patiently` waits for: until it has come the sign stays, whatever else ends meanwhile. */
let awaited = 0
/** How often another page has come: nobody waits there for what the last one had asked for. */
let departures = 0
export function stopWaiting() {
  departures++
  awaited = 0
  hideLoading()
}

export function hideLoading() {
  if (awaited || !loading) return
  loading = false
  closeToast()
}

/** On a slow line the user sees that the tap was felt. `onLeft` ends the wait for whoever taps something else meanwhile. */
export async function patiently<T>(work: Promise<T>, onLeft?: () => void): Promise<T> {
  let shown = false
  function leave({ target }: Event) {
    // While the sign stands other taps reach nothing: who is only impatient still waits.
    if ((target as Element).matches('html, body')) return
    document.removeEventListener('click', leave, true)
    stopWaiting()
    onLeft!()
  }
  const begun = departures
  const timer = setTimeout(() => {
    if (begun !== departures) return
    shown = true
    awaited++
    showLoading()
    if (onLeft) document.addEventListener('click', leave, true)
  }, 400)
  try {
    return await work
  } finally {
    clearTimeout(timer)
    document.removeEventListener('click', leave, true)
    if (shown && begun === departures) {
      awaited--
      hideLoading()
    }
  }
}

export interface Question {
  title?: string
  text: string
  confirmText?: string
  /** Empty: the dialog has one button only. */
  cancelText?: string
  /** No toast speaks beside it: whatever fails meanwhile fails for the reason that is told here. */
  alone?: boolean
}

/** Settles the question that is open now. */
let dismiss = () => {}

/** Neither yes nor no when the way back closes the dialog, or another question takes its place. */
export function confirm({
  title = '提示',
  text,
  confirmText = '确定',
  cancelText = '取消',
  ...question
}: Question): Promise<boolean | undefined> {
  dismiss()
  alone = Boolean(question.alone)
  return new Promise((resolve) => {
    function answer(isYes?: boolean) {
      alone = false
      resolve(isYes)
    }
    dismiss = () => answer()
    const options = {
      title: say(title),
      message: say(text),
      confirmButtonText: say(confirmText),
      cancelButtonText: say(cancelText),
      showCancelButton: cancelText !== '',
      onConfirm: () => answer(true),
      onCancel: () => answer(false),
      // The dialog's own promise knows only its buttons.
      'onUpdate:show': dismiss,
    }
    showDialog(options).catch(() => undefined)
  })
}

/** The position of the chosen entry, or -1 when the sheet was dismissed. */
export function actionSheet(items: string[], { title, note }: { title?: string; note?: string } = {}) {
  return new Promise<number>((resolve) => {
    const root = document.createElement('div')
    const shown = ref(true)
    const beforeClose = stayOpen()
    let chosen = -1
    const draw = () =>
      render(
        h(ActionSheet, {
          show: shown.value,
          title: title && say(title),
          'aria-label': say('请选择'),
          description: note,
          actions: items.map((name) => ({ name: say(name) })),
          cancelText: say('取消'),
          teleport: 'body',
          beforeClose,
          onSelect: (_action: unknown, index: number) => {
            chosen = index
            close()
          },
          'onUpdate:show': close,
          onClosed: () => render(null, root),
        }),
        root,
      )
    function close() {
      if (!shown.value) return
      shown.value = false
      draw()
      resolve(chosen)
    }
    draw()
  })
}

/** A banner from the top of the screen, as the phone shows messages. */
export const notify = (text: string) =>
  void showNotify({ message: text, duration: 8000, background: '#1f2430', className: 'phone-message' })
