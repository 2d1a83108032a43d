import { h, nextTick, ref, render } from 'vue'
import { ActionSheet } from 'vant/es/action-sheet'
import 'vant/es/action-sheet/style/index'
import { showDialog } from 'vant/es/dialog'
import 'vant/es/dialog/style/index'
import { showNotify } from 'vant/es/notify'
import 'vant/es/notify/style/index'
import { closeToast, showLoadingToast, showToast } from 'vant/es/toast'
import 'vant/es/toast/style/index'
import { noteMessage } from './outcome'
import './popups'
import { translate } from './translate'

// Vant's components are imported statically above, so that messages also appear without a network.

let isLoading = false
let hidesToasts = false
let lastToast = { text: '', until: 0 }

export function toast(text?: string, { icon, duration }: { icon?: 'success' | 'fail'; duration?: number } = {}) {
  if (!text || hidesToasts) return
  duration ??= Math.max(2000, 150 * text.length)
  noteMessage()
  // The message replaces the loading sign, so `hideLoading` must not close it.
  isLoading = false
  const isRepeated = lastToast.text === text && Date.now() < lastToast.until
  lastToast = { text, until: Date.now() + duration }
  const show = () => showToast({ message: translate(text), type: icon ?? 'text', duration, wordBreak: 'break-word' })
  if (!isRepeated) return void show()
  // Closes the toast first, so that the repeated message appears with an animation again.
  closeToast()
  void nextTick(show)
}

/** Hides the toast if it still shows this text. */
export function hideToast(text: string) {
  if (lastToast.text !== text || Date.now() >= lastToast.until) return
  lastToast.until = 0
  closeToast()
}

/** Blocks most of the screen with a loading sign. Calling it again only changes the text. */
export function showLoading(text = '加载中') {
  isLoading = true
  showLoadingToast({ message: translate(text), duration: 0, forbidClick: true })
}

/** The number of `withLoading` calls that show the loading sign. While there are any, `hideLoading` does nothing. */
let loadingCount = 0
/** Increases with each `cancelLoading`, so that earlier requests don't change the loading sign any more. */
let cancelCount = 0
export function cancelLoading() {
  cancelCount++
  loadingCount = 0
  hideLoading()
}

export function hideLoading() {
  if (loadingCount || !isLoading) return
  isLoading = false
  closeToast()
}

/**
 * Shows a loading sign if the work takes longer than 400 ms. If the user then taps the back button or a tab, calls
 * `onCancel`.
 */
export async function withLoading<T>(work: Promise<T>, onCancel?: () => void): Promise<T> {
  let isShown = false
  function cancelOnTap({ target }: Event) {
    // Taps on the blocked parts of the screen have these targets.
    if ((target as Element).matches('html, body')) return
    document.removeEventListener('click', cancelOnTap, true)
    cancelLoading()
    onCancel!()
  }
  const countAtStart = cancelCount
  const timer = setTimeout(() => {
    if (countAtStart !== cancelCount) return
    isShown = true
    loadingCount++
    showLoading()
    if (onCancel) document.addEventListener('click', cancelOnTap, true)
  }, 400)
  try {
    return await work
  } finally {
    clearTimeout(timer)
    document.removeEventListener('click', cancelOnTap, true)
    if (isShown && countAtStart === cancelCount) {
      loadingCount--
      hideLoading()
    }
  }
}

export interface Question {
  title?: string
  text: string
  confirmText?: string
  /** An empty string hides this button. */
  cancelText?: string
  /** Suppresses all toasts while the dialog is open. */
  hidesToasts?: boolean
}

let dismiss = () => {}

/** Resolves with the user's answer, or `undefined` if the dialog is closed by going back or replaced by another one. */
export function confirm({
  title = '提示',
  text,
  confirmText = '确定',
  cancelText = '取消',
  ...question
}: Question): Promise<boolean | undefined> {
  dismiss()
  hidesToasts = Boolean(question.hidesToasts)
  return new Promise((resolve) => {
    function answer(isYes?: boolean) {
      hidesToasts = false
      resolve(isYes)
    }
    dismiss = () => answer()
    const options = {
      title: translate(title),
      message: translate(text),
      confirmButtonText: translate(confirmText),
      cancelButtonText: translate(cancelText),
      showCancelButton: cancelText !== '',
      onConfirm: () => answer(true),
      onCancel: () => answer(false),
      // Handles closing without a button, for example by going back.
      'onUpdate:show': dismiss,
    }
    showDialog(options).catch(() => undefined)
  })
}

/** Resolves with the index of the chosen entry, or -1 if the sheet was closed. */
export function actionSheet(items: string[], { title, note }: { title?: string; note?: string } = {}) {
  return new Promise<number>((resolve) => {
    const root = document.createElement('div')
    const isShown = ref(true)
    let chosen = -1
    const renderSheet = () =>
      render(
        h(ActionSheet, {
          show: isShown.value,
          title: title && translate(title),
          'aria-label': translate('请选择'),
          description: note,
          actions: items.map((name) => ({ name: translate(name) })),
          cancelText: translate('取消'),
          teleport: 'body',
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
      if (!isShown.value) return
      isShown.value = false
      renderSheet()
      resolve(chosen)
    }
    renderSheet()
  })
}

export const notify = (text: string) =>
  void showNotify({ message: text, duration: 8000, background: '#1f2430', className: 'phone-message' })
