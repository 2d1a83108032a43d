/**
 * Cuts a rectangle out of a picture by drawing it on a canvas, and returns it as a JPEG file. The
 * rectangle is measured in the source's pixels, before scaling.
 */
interface Area {
  left: number
  top: number
  width: number
  height: number
}

/** Crops a picture or the camera's image, and enlarges the result by `scale`. */
export async function cropPicture(
  source: CanvasImageSource,
  { left, top, width, height }: Area,
  scale = 1,
): Promise<File> {
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width * scale),
    height: Math.round(height * scale),
  })
  canvas.getContext('2d')!.drawImage(source, left, top, width, height, 0, 0, canvas.width, canvas.height)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.9))
  // The canvas yields null if it can't be encoded, for example with a width of 0.
  if (!blob) throw new Error('nothing to draw')
  return new File([blob], 'photo.jpg', { type: blob.type })
}
