import CodeScanner from './CodeScanner.vue'
import { askPermission } from './permissions'
import { ask } from './sheets'

/** The text of a QR code before the camera or in a picture; nothing when the user gives up. */
export async function scanCode(): Promise<string | undefined> {
  const mayLook = await askPermission('camera')
  return (await ask<string | null>(CodeScanner, { camera: mayLook }, { from: 'full', dismissed: null })) ?? undefined
}

/** Photos are larger than a code needs. */
const MOST_PIXELS = 1200

/** The text of the code that a picture or a running video shows now. */
export async function readCode(source: HTMLVideoElement | ImageBitmap): Promise<string | undefined> {
  const [width, height] =
    source instanceof HTMLVideoElement ? [source.videoWidth, source.videoHeight] : [source.width, source.height]
  if (!width || !height) return
  const scale = Math.min(1, MOST_PIXELS / Math.max(width, height))
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width * scale),
    height: Math.round(height * scale),
  })
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  const { data } = context.getImageData(0, 0, canvas.width, canvas.height)
  const { default: decode } = await import('jsqr')
  return decode(data, canvas.width, canvas.height)?.data || undefined
}
