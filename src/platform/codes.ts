/** The square ones, or the bars on the back of books and goods. */
export type CodeKind = 'square' | 'bar'

/** Photos are larger than a code needs. */
const MOST_PIXELS = 1200

/** The text of the code that a picture or a running video shows now. */
export async function readCode(source: HTMLVideoElement | ImageBitmap, kind: CodeKind): Promise<string | undefined> {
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
  const picture = context.getImageData(0, 0, canvas.width, canvas.height)
  return kind === 'bar' ? readBars(picture) : readSquare(picture)
}

/** This one also reads what is seen from the side, up to 50 degrees; the library for bars gives up at 30. */
async function readSquare({ data, width, height }: ImageData) {
  const { default: decode } = await import('jsqr')
  return decode(data, width, height)?.data || undefined
}

async function readBars({ data, width, height }: ImageData) {
  const { BinaryBitmap, HybridBinarizer, MultiFormatOneDReader, RGBLuminanceSource } = await import('@zxing/library')
  const grey = Uint8ClampedArray.from(
    { length: width * height },
    (_, at) => (data[at * 4] + 2 * data[at * 4 + 1] + data[at * 4 + 2]) / 4,
  )
  try {
    const reader = new MultiFormatOneDReader(new Map())
    return reader.decode(new BinaryBitmap(new HybridBinarizer(new RGBLuminanceSource(grey, width, height)))).getText()
  } catch {
    // None is there, or none yet.
  }
}
