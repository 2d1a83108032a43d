const FONTS_COME_AFTER = 100

async function toDataUrl(address: string): Promise<string> {
  const file = await (await fetch(address)).blob()
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** The styles as they were written, with lengths that don't depend on the document's root. */
async function styles(): Promise<string> {
  const root = parseFloat(getComputedStyle(document.documentElement).fontSize)
  const texts = [...document.styleSheets].map(({ href, ownerNode }) =>
    href ? fetch(href).then((answer) => answer.text()) : ownerNode?.textContent,
  )
  return (await Promise.all(texts))
    .join('\n')
    .replace(/(-?[\d.]+)rem\b/g, (_, length: string) => `${Number(length) * root}px`)
}

/** A picture loads nothing from outside itself: what the copy of an element draws has to be within it. */
async function carryPictures(original: HTMLElement, copy: HTMLElement) {
  const [, background] = /^url\("(?!data:)(.*)"\)$/.exec(getComputedStyle(original).backgroundImage) ?? []
  if (background) copy.style.backgroundImage = `url("${await toDataUrl(background)}")`
  if (copy instanceof HTMLImageElement && copy.src) copy.src = await toDataUrl(copy.src)
  if (original instanceof HTMLCanvasElement) {
    const picture = Object.assign(new Image(), { src: original.toDataURL(), className: original.className })
    picture.style.cssText = original.style.cssText
    copy.replaceWith(picture)
  }
}

/**
 * A part of the screen as the user sees it now, as a picture, with what lies beyond the window. Other sites' pictures
 * need their permission to be in it.
 */
export async function capture(
  element: HTMLElement,
  { scale = devicePixelRatio, type = 'image/jpeg' } = {},
): Promise<Blob> {
  const { clientWidth: width, clientHeight: height } = element
  const copy = element.cloneNode(true) as HTMLElement
  const parts = [...copy.querySelectorAll<HTMLElement>('*')]
  const shown = [...element.querySelectorAll<HTMLElement>('*')]
  await Promise.all(shown.map((original, index) => carryPictures(original, parts[index])))

  const body = document.createElement('body')
  // The user's text size stands there.
  body.style.cssText = document.documentElement.style.cssText
  const style = document.createElement('style')
  style.textContent = await styles()
  body.append(style, copy)
  const content = new XMLSerializer().serializeToString(body)
  const size = `width="${width}" height="${height}"`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><foreignObject ${size}>${content}</foreignObject></svg>`
  const image = Object.assign(new Image(), { src: 'data:image/svg+xml;charset=utf-8,' + encodeURIComponent(drawing) })
  await image.decode()

  const canvas = Object.assign(document.createElement('canvas'), { width: width * scale, height: height * scale })
  const draw = () => canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
  // The first drawing makes the picture load its fonts.
  draw()
  await new Promise((resolve) => setTimeout(resolve, FONTS_COME_AFTER))
  draw()
  return new Promise((resolve, reject) =>
    canvas.toBlob((picture) => (picture ? resolve(picture) : reject(new Error('The picture is empty'))), type, 0.92),
  )
}
