/*
 * Finds texts on a page that are hard to read, by comparing their declared colour with the pixels
 * actually behind them. A temporary style makes the glyphs transparent, then a function inside the
 * page collects the visible texts with colour and box, and a screenshot supplies the background.
 * Back in Node, each box is cut out of the screenshot, reduced to one colour and compared with the
 * text's colour. The style has to be in place for both the collection and the screenshot.
 */
import type { Page } from 'playwright-core'
import sharp from 'sharp'

interface VisibleText {
  text: string
  /** Tags and classes of the text's element and its two closest ancestors, innermost last. */
  selector: string
  /** Colour with opacity: three values from 0 to 255 and one from 0 to 1. */
  colour: number[]
  isLarge: boolean
  box: { x: number; y: number; width: number; height: number }
}
interface LowContrastText {
  text: string
  selector: string
  ratio: number
  colours: string
}

/** Elements that may have less contrast, as users recognise them by their colour. */
const RECOGNISED_BY_COLOUR =
  '.tab-bar .current, .messages header .current, .service-levels .current, .chat-row b, .order-card .due, .doctor-card strong, .hours b, .avoids'

/** Returns the texts on the screen, except disabled and covered ones and those in elements that match `excluded`. */
function visibleTexts(excluded: string): VisibleText[] {
  // Playwright sends this function to the page as source text, so it can't use anything from the
  // module around it. That's why its helpers are nested and the selector comes in as an argument.
  // The one-pixel canvas turns any CSS colour notation into numbers.
  const paint = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
  const partsOf = (colour: string) => {
    // Without clearing, a translucent colour would mix with the one painted before.
    paint.clearRect(0, 0, 1, 1)
    paint.fillStyle = colour
    paint.fillRect(0, 0, 1, 1)
    const [red, green, blue, opacity] = paint.getImageData(0, 0, 1, 1).data
    return [red, green, blue, opacity / 255]
  }
  const withAncestors = (element: Element) => {
    const elements: Element[] = []
    for (let next: Element | null = element; next; next = next.parentElement) elements.push(next)
    return elements
  }
  const nameOf = ({ localName, classList }: Element) =>
    [localName, ...[...classList].filter((name) => !name.startsWith('van-ellipsis'))].slice(0, 3).join('.')

  const texts: VisibleText[] = []
  const add = (element: Element, text: string, colour: string, { x, y, width, height }: DOMRect) => {
    // Drops texts that are partly off the screen, as the screenshot lacks some of their pixels.
    // Nodes without any box arrive as an empty rectangle and end here too.
    if (width < 4 || height < 4 || x < 0 || y < 0 || x + width > innerWidth || y + height > innerHeight) return
    const elements = withAncestors(element)
    if (elements.some((one) => one.matches(`:disabled, [aria-disabled=true], [inert], [class*=disabled], ${excluded}`)))
      return
    // Only the centre is probed. If another element is on top there, even a child of this one, the
    // text counts as covered.
    const top = document.elementFromPoint(x + width / 2, y + height / 2)
    if (top !== element) return
    const [red, green, blue, opacity] = partsOf(colour)
    const style = getComputedStyle(element)
    const size = parseFloat(style.fontSize)
    texts.push({
      text: text.slice(0, 30),
      selector: elements.slice(0, 3).reverse().map(nameOf).join(' '),
      colour: [red, green, blue, elements.reduce((part, one) => part * Number(getComputedStyle(one).opacity), opacity)],
      isLarge: size >= 24 || (size >= 18.66 && Number(style.fontWeight) >= 700),
      box: { x, y, width, height },
    })
  }

  const textNodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  for (let node = textNodes.nextNode(); node; node = textNodes.nextNode()) {
    const text = node.textContent!.trim()
    const element = node.parentElement!
    // Texts without a letter or digit, such as a lone arrow or dash, are skipped.
    if (!/[\p{L}\p{N}]/u.test(text) || !element.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
      continue
    // A range measures the text itself, not the whole element. Its first rectangle is the first
    // line, so a wrapped text is judged by that line.
    const range = document.createRange()
    range.selectNodeContents(node)
    add(element, text, getComputedStyle(element).color, range.getClientRects()[0] ?? new DOMRect())
  }
  for (const field of document.querySelectorAll<HTMLInputElement>('[placeholder]'))
    if (!field.value) {
      // Placeholders aren't text nodes, so the field's box stands in for theirs. Taking 4 pixels
      // off each side keeps the border out: a field of 100 by 40 gives 92 by 32.
      const { x, y, width, height } = field.getBoundingClientRect()
      add(
        field,
        field.placeholder,
        getComputedStyle(field, '::placeholder').color,
        new DOMRect(x + 4, y + 4, width - 8, height - 8),
      )
    }
  return texts
}

/**
 * A transparent fill hides the glyphs but leaves the computed `color` readable. Transitions are
 * off so that the fill changes at once, and pointer events are on because `elementFromPoint`
 * ignores elements without them.
 */
const HIDDEN = `* { -webkit-text-fill-color: transparent !important; text-shadow: none !important }
  ::placeholder { -webkit-text-fill-color: transparent !important }
  *, ::before, ::after { transition: none !important }
  * { pointer-events: auto !important }`

/**
 * Relative luminance as WCAG defines it, from 0 for black to 1 for white.
 */
const brightness = (colour: number[]) => {
  const [red, green, blue] = colour.map((part) =>
    part / 255 <= 0.04045 ? part / 255 / 12.92 : ((part / 255 + 0.055) / 1.055) ** 2.4,
  )
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
function ratioOf(one: number[], other: number[]) {
  // Sorting makes the order of the arguments irrelevant. Black and white give 1.05 / 0.05 = 21.
  const [dark, light] = [brightness(one), brightness(other)].sort((a, b) => a - b)
  return (light + 0.05) / (dark + 0.05)
}
const hex = (colour: number[]) => '#' + colour.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')

/** Returns the colour of an evenly coloured area, `undefined` for pictures and gradients. */
function evenColour(pixels: Buffer, channels: number) {
  const pixelCount = pixels.length / channels
  // The median of each channel, unlike a mean, isn't shifted by a few odd pixels such as an edge
  // or an icon.
  const middle = [0, 1, 2].map(
    (channel) =>
      Array.from({ length: pixelCount }, (_, at) => pixels[at * channels + channel]).sort((a, b) => a - b)[
        pixelCount >> 1
      ],
  )
  let similarPixels = 0
  for (let at = 0; at < pixelCount; at++)
    if (middle.every((part, channel) => Math.abs(part - pixels[at * channels + channel]) < 8)) similarPixels++
  // More than 90% of the pixels must be within 7 of the median in all three channels. An empty
  // area gives `undefined` too, since 0 isn't greater than 0.
  return similarPixels > pixelCount * 0.9 ? middle : undefined
}

/**
 * Returns texts with too little contrast: below 4.5:1, or 3:1 for large ones. Texts on pictures and gradients aren't
 * checked.
 */
export async function lowContrastTexts(phone: Page): Promise<LowContrastText[]> {
  const style = await phone.addStyleTag({ content: HIDDEN })
  const texts = await phone.evaluate(visibleTexts, RECOGNISED_BY_COLOUR)
  const picture = sharp(await phone.screenshot())
  await style.evaluate((node) => (node as Element).remove())
  const { data, info } = await picture.raw().toBuffer({ resolveWithObject: true })
  // Boxes are in CSS pixels, the screenshot in device pixels. A picture 1170 wide of a viewport
  // 390 wide gives 3.
  const scale = info.width / phone.viewportSize()!.width
  return texts.flatMap(({ text, selector, colour, isLarge, box }) => {
    const [left, top, right, bottom] = [box.x, box.y, box.x + box.width, box.y + box.height].map((at) =>
      Math.round(at * scale),
    )
    const rows = []
    for (let row = top; row < bottom; row++)
      rows.push(data.subarray((row * info.width + left) * info.channels, (row * info.width + right) * info.channels))
    const background = evenColour(Buffer.concat(rows), info.channels)
    if (!background) return []
    const [, , , opacity] = colour
    // Blends the text with its background as the browser does: black at 0.4 on white gives 0 * 0.4
    // + 255 * 0.6 = 153 per channel.
    const textColour = background.map((part, channel) => colour[channel] * opacity + part * (1 - opacity))
    // The rounded ratio is the one compared, so 4.46 becomes 4.5 and passes.
    const ratio = Math.round(ratioOf(textColour, background) * 10) / 10
    return ratio < (isLarge ? 3 : 4.5)
      ? [{ text, selector, ratio, colours: `${hex(textColour)} on ${hex(background)}` }]
      : []
  })
}
