/** All that the phone lays over an app. It is loaded after the first screen, since it has to work without a network. */
export const overlays = () => import('./overlays')

let loading: Promise<void> | undefined

export async function toast(
  text: string,
  { icon, duration = 2000 }: { icon?: 'success' | 'fail'; duration?: number } = {},
) {
  if (text) (await overlays()).showToast({ message: text, type: icon ?? 'text', duration, wordBreak: 'break-word' })
}

/** Blocks the screen until `hideLoading`. Showing it again only changes the text. */
export function showLoading(text = '加载中') {
  loading = overlays().then(({ showLoadingToast }) => {
    if (loading) showLoadingToast({ message: text, duration: 0, forbidClick: true })
  })
}

/** How much `patiently` waits for: until it has come the indicator stays, whatever else ends meanwhile. */
let awaited = 0

export async function hideLoading() {
  if (awaited) return
  const shown = loading
  loading = undefined
  if (!shown) return
  await shown
  if (!loading) (await overlays()).closeToast()
}

/** On a slow line the user sees that the tap was felt. */
export async function patiently<T>(work: Promise<T>): Promise<T> {
  let shown = false
  const timer = setTimeout(() => {
    shown = true
    awaited++
    showLoading()
  }, 400)
  try {
    return await work
  } finally {
    clearTimeout(timer)
    if (shown) {
      awaited--
      void hideLoading()
    }
  }
}

export interface Question {
  title?: string
  text: string
  confirmText?: string
  /** Empty: the dialog has one button only. */
  cancelText?: string
}

export async function confirm({
  title = '提示',
  text,
  confirmText = '确定',
  cancelText = '取消',
}: Question): Promise<boolean> {
  const { showDialog } = await overlays()
  const options = { title, message: text, confirmButtonText: confirmText, cancelButtonText: cancelText }
  return showDialog({ ...options, showCancelButton: cancelText !== '' }).then(
    () => true,
    () => false,
  )
}

/** The position of the chosen entry, or -1 when the sheet was dismissed. */
export async function actionSheet(items: string[], options: { title?: string; note?: string } = {}): Promise<number> {
  return (await overlays()).showActionSheet(items, options)
}

/** A banner from the top of the screen, as the phone shows messages. */
export async function notify(text: string) {
  ;(await overlays()).showNotify({ message: text, duration: 8000, background: '#1f2430', className: 'phone-message' })
}
