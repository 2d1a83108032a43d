import { t } from '@/common/translator'
import { capture } from '@/platform/capture'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { saveToAlbum } from '@/platform/media'

/** Phones draw no larger picture than this. */
const MOST_PIXELS = 16_000_000

/** All of an element in one picture, however far it reaches beyond the window; twice its size unless more is asked for. */
export function longPicture(element: HTMLElement, scale = 2): Promise<Blob> {
  const most = Math.sqrt(MOST_PIXELS / (element.clientWidth * element.clientHeight))
  return capture(element, { scale: Math.min(scale, most), type: 'image/png' })
}

/** Draws a long picture and keeps it in the album. */
export async function saveLongPicture(draw: () => Promise<Blob>, name: string) {
  showLoading(t('zupu.drawing'))
  try {
    const picture = await draw()
    hideLoading()
    if (await saveToAlbum(picture, name)) toast(t('zupu.saved'), { icon: 'success' })
  } catch {
    hideLoading()
    toast(t('zupu.drawingFailed'))
  }
}
