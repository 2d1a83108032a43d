/** "square" for QR codes, "bar" for barcodes on books and goods. */
export type CodeKind = 'square' | 'bar'

/** Maximum width and height, in pixels. Larger pictures are scaled down. */
const MAX_PIXELS = 1200

export async function readCode(source: HTMLVideoElement | ImageBitmap, kind: CodeKind): Promise<string | undefined> {
  const [width, height] =
    source instanceof HTMLVideoElement ? [source.videoWidth, source.videoHeight] : [source.width, source.height]
  if (!width || !height) return
  const scale = Math.min(1, MAX_PIXELS / Math.max(width, height))
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width * scale),
    height: Math.round(height * scale),
  })
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(source, 0, 0, canvas.width, canvas.height)
  const picture = context.getImageData(0, 0, canvas.width, canvas.height)
  return kind === 'bar' ? readBarcode(picture) : readQrCode(picture)
}

/** `jsqr` reads QR codes from a steeper angle than the barcode library. */
async function readQrCode({ data, width, height }: ImageData) {
  const { default: decode } = await import('jsqr')
  return decode(data, width, height)?.data || undefined
}

async function readBarcode({ data, width, height }: ImageData) {
  const { BinaryBitmap, HybridBinarizer, MultiFormatOneDReader, RGBLuminanceSource } = await import('@zxing/library')
  const grey = Uint8ClampedArray.from(
    { length: width * height },
    (_, at) => (data[at * 4] + 2 * data[at * 4 + 1] + data[at * 4 + 2]) / 4,
  )
  try {
    const reader = new MultiFormatOneDReader(new Map())
    return reader.decode(new BinaryBitmap(new HybridBinarizer(new RGBLuminanceSource(grey, width, height)))).getText()
  } catch {
    // The reader throws if it finds no code.
  }
}
