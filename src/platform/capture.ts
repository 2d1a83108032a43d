const FONT_LOADING_MS = 100

async function toDataUrl(url: string): Promise<string> {
  const file = await (await fetch(url)).blob()
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** Returns the page's styles, with `rem` lengths converted into pixels, as the picture has another root element. */
async function styles(): Promise<string> {
  const root = parseFloat(getComputedStyle(document.documentElement).fontSize)
  const texts = [...document.styleSheets].map(({ href, ownerNode }) =>
    href ? fetch(href).then((response) => response.text()) : ownerNode?.textContent,
  )
  return (await Promise.all(texts))
    .join('\n')
    .replace(/(-?[\d.]+)rem\b/g, (_, length: string) => `${Number(length) * root}px`)
}

/** Adds pictures and typed text, which would be missing in the copy. */
async function copyContent(original: HTMLElement, copy: HTMLElement) {
  const { backgroundImage } = getComputedStyle(original)
  const urls = [...backgroundImage.matchAll(/url\("(?!data:)(.*?)"\)/g)].map(([, url]) => url)
  if (urls.length) {
    const pictures = await Promise.all(urls.map(toDataUrl))
    copy.style.backgroundImage = urls.reduce(
      (image, url, place) => image.replace(url, pictures[place]),
      backgroundImage,
    )
  }
  if (copy instanceof HTMLImageElement && copy.src) copy.src = await toDataUrl(copy.src)
  if (original instanceof HTMLInputElement) copy.setAttribute('value', original.value)
  if (original instanceof HTMLTextAreaElement) copy.textContent = original.value
  if (original instanceof HTMLCanvasElement) {
    const picture = Object.assign(new Image(), { src: original.toDataURL(), className: original.className })
    picture.style.cssText = original.style.cssText
    copy.replaceWith(picture)
  }
}

/** Wraps the copy in copies of the element's ancestors, so that it keeps their fonts and colours. */
function withAncestors({ parentElement: parent }: HTMLElement, copy: HTMLElement): HTMLElement {
  if (!parent || parent === document.documentElement) return copy
  const ancestor = parent.cloneNode() as HTMLElement
  ancestor.style.display = 'contents'
  ancestor.append(copy)
  return withAncestors(parent, ancestor)
}

/**
 * Renders an element as a picture, including parts outside the window. Other sites must allow the use of their pictures
 * (CORS).
 */
export async function capture(
  element: HTMLElement,
  { scale = devicePixelRatio, type = 'image/jpeg' } = {},
): Promise<Blob> {
  const { offsetWidth: width, offsetHeight: height } = element
  const copy = element.cloneNode(true) as HTMLElement
  const copies = [copy, ...copy.querySelectorAll<HTMLElement>('*')]
  const originals = [element, ...element.querySelectorAll<HTMLElement>('*')]
  await Promise.all(originals.map((original, index) => copyContent(original, copies[index])))
  // Relative widths could change in the copy.
  const { width: exactWidth, height: exactHeight, padding } = getComputedStyle(element)
  Object.assign(copy.style, { width: exactWidth, height: exactHeight, padding, margin: '0', maxWidth: 'none' })
  Object.assign(copy.style, { position: 'relative', inset: 'auto', transform: 'none' })

  const body = document.createElement('body')
  // The font also depends on the language and the text size of the page.
  body.style.cssText = document.documentElement.style.cssText
  // The element may be wider than the app.
  body.style.width = 'auto'
  body.lang = document.documentElement.lang
  const style = document.createElement('style')
  style.textContent = await styles()
  body.append(style, withAncestors(element, copy))
  const content = new XMLSerializer().serializeToString(body)
  const size = `width="${width}" height="${height}"`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><foreignObject ${size}>${content}</foreignObject></svg>`
  const image = Object.assign(new Image(), { src: 'data:image/svg+xml;charset=utf-8,' + encodeURIComponent(drawing) })
  await image.decode()

  const canvas = Object.assign(document.createElement('canvas'), { width: width * scale, height: height * scale })
  const draw = () => canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
  // Draws the image twice, as its fonts only start to load when it is first drawn.
  draw()
  await new Promise((resolve) => setTimeout(resolve, FONT_LOADING_MS))
  draw()
  return new Promise((resolve, reject) =>
    canvas.toBlob((picture) => (picture ? resolve(picture) : reject(new Error('The picture is empty'))), type, 0.92),
  )
}
