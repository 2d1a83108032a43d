import { t } from '@/common/translator'
import { capture } from '@/platform/capture'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { saveToAlbum } from '@/platform/media'

/** Some phones can't render larger pictures. */
const MAX_PIXELS = 16_000_000

/** Renders an element as a picture, including the parts outside the window. */
export function longPicture(element: HTMLElement, scale = 2): Promise<Blob> {
  const maxScale = Math.sqrt(MAX_PIXELS / (element.clientWidth * element.clientHeight))
  return capture(element, { scale: Math.min(scale, maxScale), type: 'image/png' })
}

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
