/** An element of a page with everything on it, as one picture. */
export async function drawPicture(element: HTMLElement, scale = 2): Promise<Blob> {
  const { toBlob } = await import('html-to-image')
  const picture = await toBlob(element, { pixelRatio: scale, backgroundColor: '#ffffff' })
  if (!picture) throw new Error('截屏绘制图片失败')
  return picture
}
