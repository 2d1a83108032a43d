import sharp from 'sharp'
import { type Box, CERTAIN, NUMBER_IN_CIRCLE, UNREAD } from '../recognised.ts'
import { lineIn, readLine, type Picture } from './models.mts'

/** A sign that the models often misread: "(2/3)", "÷", "□", "○" or a number in a circle. */
export interface Sign extends Box {
  text: string
}
interface Ink {
  /** 1 for each pixel with ink, 0 for the others. */
  ink: Uint8Array
  width: number
}

/**
 * Pixels with less than this share of the brightness around them are ink. Shadows aren't, as their surroundings are
 * dark, too.
 */
const DARKER = 0.82
const AROUND = 25
async function inkOf({ pixels, width, height }: Picture): Promise<Ink> {
  const picture = sharp(pixels, { raw: { width, height, channels: 1 } })
  const around = await picture.blur(AROUND).toColourspace('b-w').raw().toBuffer()
  return { ink: pixels.map((grey, at) => (grey < around[at] * DARKER ? 1 : 0)), width }
}

/** Minimum number of pixels in a shape. Smaller ones are noise. */
const MIN_PIXELS = 6
/** Returns the connected shapes of ink. */
function shapesIn({ ink, width }: Ink): Box[] {
  const isSeen = new Uint8Array(ink.length)
  const shapes: Box[] = []
  for (let start = 0; start < ink.length; start++) {
    if (!ink[start] || isSeen[start]) continue
    const shape = { left: width, top: Infinity, right: 0, bottom: 0 }
    const pixels = [start]
    isSeen[start] = 1
    for (const at of pixels) {
      const [x, y] = [at % width, Math.floor(at / width)]
      shape.left = Math.min(shape.left, x)
      shape.right = Math.max(shape.right, x + 1)
      shape.top = Math.min(shape.top, y)
      shape.bottom = Math.max(shape.bottom, y + 1)
      for (const row of [at - width, at, at + width]) {
        for (const next of [row - 1, row, row + 1]) {
          if (!ink[next] || isSeen[next] || Math.abs((next % width) - x) > 1) continue
          isSeen[next] = 1
          pixels.push(next)
        }
      }
    }
    if (pixels.length >= MIN_PIXELS) shapes.push(shape)
  }
  return shapes
}

const widthOf = ({ left, right }: Box) => right - left
const heightOf = ({ top, bottom }: Box) => bottom - top
export const boxAround = (shapes: Box[]): Box => ({
  left: Math.min(...shapes.map(({ left }) => left)),
  right: Math.max(...shapes.map(({ right }) => right)),
  top: Math.min(...shapes.map(({ top }) => top)),
  bottom: Math.max(...shapes.map(({ bottom }) => bottom)),
})

const NUMBER = /^[1-9]\d{0,2}$/
/** Reads a number that stands by itself. */
export async function readNumber(picture: Picture, box: Box): Promise<string | undefined> {
  const height = heightOf(box) * 1.4
  const [x, y] = [(box.left + box.right) / 2, (box.top + box.bottom) / 2]
  const characters = await readLine(lineIn(picture, { x, y, length: widthOf(box) + height / 2, height, angle: 0 }))
  const text = characters.map(({ text }) => text.normalize('NFKC')).join('')
  return NUMBER.test(text) && characters.every(({ certainty }) => certainty > CERTAIN) ? text : undefined
}

/** Returns the shapes directly above (-1) or below (1) a stroke. */
function shapesAt(stroke: Box, shapes: Box[], side: -1 | 1): Box[] {
  const wide = widthOf(stroke)
  return shapes.filter((shape) => {
    const gap = side < 0 ? stroke.top - shape.bottom : shape.top - stroke.bottom
    const shared = Math.min(shape.right, stroke.right) - Math.max(shape.left, stroke.left)
    return gap > -heightOf(stroke) && gap < Math.max(heightOf(shape), wide / 2) && shared > widthOf(shape) / 2
  })
}
/** Recognises "÷" and fractions by their stroke. */
async function readAround(picture: Picture, stroke: Box, shapes: Box[]): Promise<Sign | undefined> {
  const wide = widthOf(stroke)
  const [above, below] = [shapesAt(stroke, shapes, -1), shapesAt(stroke, shapes, 1)]
  if (!above.length || !below.length) return
  const parts = [...above, ...below]
  const box = boxAround([stroke, ...parts])
  const isDot = (shape: Box) => heightOf(shape) < wide * 0.5 && heightOf(shape) < widthOf(shape) * 1.4
  if (parts.length === 2 && parts.every(isDot)) return { ...box, text: '÷' }
  const isDigit = (shape: Box) =>
    heightOf(shape) > wide * 0.35 && heightOf(shape) < wide * 2.2 && widthOf(shape) < heightOf(shape)
  if (!parts.every(isDigit) || Math.max(above.length, below.length) > 3) return
  const numbers = [await readNumber(picture, boxAround(above)), await readNumber(picture, boxAround(below))]
  return { ...box, text: numbers.every(Boolean) ? `(${numbers.join('/')})` : UNREAD }
}

/** Number of points that are checked on an outline, and the share of them that has to be ink. */
const [POINTS, CLOSED] = [24, 0.85]
const CIRCLE = Array.from({ length: POINTS }, (_, index) => {
  const turn = (index / POINTS) * 2 * Math.PI
  return [Math.cos(turn), Math.sin(turn)]
})
const SQUARE = CIRCLE.map(([x, y]) => [x, y].map((place) => place / Math.max(Math.abs(x), Math.abs(y))))

/** Whether a shape has an outline, whose points are between -1 and 1. */
function hasOutline({ ink, width }: Ink, shape: Box, outline: number[][]): boolean {
  const [wide, high] = [widthOf(shape) / 2, heightOf(shape) / 2]
  const isOn = ([x, y]: number[]) =>
    [0.99, 0.95, 0.91, 0.87, 0.83].some((reach) => {
      const column = Math.round(shape.left + wide + x * wide * reach - 0.5)
      return ink[Math.round(shape.top + high + y * high * reach - 0.5) * width + column]
    })
  return outline.filter(isOn).length >= POINTS * CLOSED
}
function isEmpty({ ink, width }: Ink, shape: Box): boolean {
  const [x, y] = [Math.ceil(widthOf(shape) * 0.2), Math.ceil(heightOf(shape) * 0.2)]
  let dark = 0
  for (let row = shape.top + y; row < shape.bottom - y; row++)
    for (let column = shape.left + x; column < shape.right - x; column++) dark += ink[row * width + column]
  return dark < widthOf(shape) * heightOf(shape) * 0.01
}

/** Minimum size of a circle or box, in pixels. */
const MIN_SIZE = 12

/** Returns the signs on a picture, and all connected shapes of ink. */
export async function findSigns(picture: Picture): Promise<{ signs: Sign[]; shapes: Box[] }> {
  const ink = await inkOf(picture)
  const shapes = shapesIn(ink)
  const signs: (Sign | undefined)[] = []
  for (const shape of shapes) {
    const [wide, high] = [widthOf(shape), heightOf(shape)]
    if (wide > high * 2.5) signs.push(await readAround(picture, shape, shapes))
    if (Math.min(wide, high) < MIN_SIZE || Math.max(wide, high) > Math.min(wide, high) * 1.2) continue
    const isHollow = isEmpty(ink, shape)
    if (isHollow && hasOutline(ink, shape, SQUARE)) signs.push({ ...shape, text: '□' })
    else if (hasOutline(ink, shape, CIRCLE)) signs.push({ ...shape, text: isHollow ? '○' : NUMBER_IN_CIRCLE })
  }
  return { signs: signs.filter((sign) => sign !== undefined), shapes }
}
