import type { Sharp } from 'sharp'

export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}
type Span = [from: number, to: number]

/**
 * Pixels with less than this share of the brightness around them are ink. Shadows aren't, as their surroundings are
 * dark, too.
 */
const DARKER = 0.75
const AROUND = 25

/** Paper has more than this share of the brightness around it, even if it is grainy. */
const FAINT = 0.9

export interface Ink {
  width: number
  height: number
  isInk(x: number, y: number): boolean
  /** Brightness relative to the surroundings; 1 is paper. */
  light(x: number, y: number): number
}

export async function inkOf(picture: Sharp): Promise<Ink> {
  const raw = (image: Sharp) => image.toColourspace('b-w').raw().toBuffer({ resolveWithObject: true })
  const { data, info } = await raw(picture)
  const { data: around } = await raw(picture.clone().blur(AROUND))
  const { width, height } = info
  const light = (x: number, y: number) => {
    const at = y * width + x
    return x < 0 || x >= width || y < 0 || y >= height ? 1 : Math.min(1, data[at] / (around[at] || 1))
  }
  return { width, height, light, isInk: (x, y) => light(x, y) < DARKER }
}

/** Ranges of positions for which `has` is true. */
function spans(from: number, to: number, has: (index: number) => boolean): Span[] {
  const found: Span[] = []
  for (let at = from; at < to; at++) {
    if (!has(at)) continue
    if (found.at(-1)?.[1] === at) found.at(-1)![1]++
    else found.push([at, at + 1])
  }
  return found
}
/** Minimum thickness of a stroke, relative to the height of the line. Thinner marks are ignored. */
const THIN = 0.03

/** The share of ink in a part of a box. The part is given as two ranges from 0 to 1. */
function share({ isInk }: Ink, { left, top, right, bottom }: Box, [x0, x1]: Span, [y0, y1]: Span): number {
  const [wide, high] = [right - left, bottom - top]
  let [ink, all] = [0, 0]
  for (let y = Math.floor(top + y0 * high); y < Math.ceil(top + y1 * high); y++) {
    for (let x = Math.floor(left + x0 * wide); x < Math.ceil(left + x1 * wide); x++) {
      all++
      if (isInk(x, y)) ink++
    }
  }
  return ink / all
}

/** A single character. Its `shape` is "?" if it may be a "+" or a "÷". */
export interface Glyph extends Box {
  shape?: '+' | '-' | 'x' | '÷' | '=' | '.' | '·' | '□' | '(' | ')' | '?'
  /** Above and below the fraction line. */
  fraction?: [above: Box, below: Box]
  /** Whether the character is neither a digit nor a known sign. */
  isOdd: boolean
  /** Whether the character is clearly less tall than a digit. */
  isLow: boolean
  /** Whether the character is in a circle, like the number of an exercise. */
  isRing: boolean
}

/** Parts of the width or height of a box. */
const [START, MIDDLE, END]: Span[] = [
  [0, 0.22],
  [0.4, 0.6],
  [0.78, 1],
]

/** A blurred "÷" looks like a "+", but is lighter between the stroke and the dots. */
function mayBeDivision(ink: Ink, { left, right, top, bottom }: Box): boolean {
  const [middle, side] = [(left + right) >> 1, Math.max(1, Math.round((right - left) * 0.06))]
  const light = (y: number) => {
    let sum = 0
    for (let x = middle - side; x <= middle + side; x++) sum += ink.light(x, y)
    return sum / (2 * side + 1)
  }
  const centre = (top + bottom) >> 1
  const contrast = 1 - light(centre)
  return [-1, 1].some((step) => {
    let lightest = 0
    for (let y = centre; y >= top && y < bottom; y += step) {
      lightest = Math.max(lightest, light(y))
      if (lightest - light(y) > contrast * 0.2) return true
    }
    return false
  })
}

/** Recognises signs that are about as wide as high: "+", "x" and "□". */
function crossOf(ink: Ink, box: Box): Glyph['shape'] {
  const corners = [START, END].flatMap((x) => [START, END].map((y) => share(ink, box, x, y)))
  const edges = [START, END].flatMap((end) => [share(ink, box, MIDDLE, end), share(ink, box, end, MIDDLE)])
  const centre = share(ink, box, MIDDLE, MIDDLE)
  if (Math.max(...corners) < 0.05 && Math.min(...edges) > 0.25 && centre > 0.4)
    return mayBeDivision(ink, box) ? '?' : '+'
  if (Math.min(...corners) > 0.12 && Math.max(...edges) < 0.1 && centre > 0.3) return 'x'
  if (Math.min(...corners) > 0.2 && Math.min(...edges) > 0.15 && centre < 0.05) return '□'
}

function bowOf(ink: Ink, box: Box): Glyph['shape'] {
  const [left, right]: Span[] = [
    [0, 0.35],
    [0.65, 1],
  ]
  const ends: Span[] = [
    [0, 0.08],
    [0.92, 1],
  ]
  const isOn = (side: Span, other: Span) =>
    share(ink, box, side, MIDDLE) > 0.3 &&
    share(ink, box, other, [0.25, 0.75]) < 0.05 &&
    ends.every((end) => share(ink, box, other, end) > 0.2 && share(ink, box, side, end) < 0.1)
  if (isOn(left, right)) return '('
  if (isOn(right, left)) return ')'
}

/** Whether there are faint marks above or below a stroke, like the dots of a blurred "÷". */
function hasDots(ink: Ink, { left, right, top, bottom }: Box, line: Box): boolean {
  const third = Math.ceil((right - left) / 3)
  const isFaint = (y: number) => {
    let light = 0
    for (let x = left + third; x < right - third; x++) light += ink.light(x, y)
    return light / (right - left - 2 * third) < FAINT
  }
  const stroke = bottom - top
  for (let y = line.top; y < line.bottom; y++) if ((y < top - stroke || y >= bottom + stroke) && isFaint(y)) return true
  return false
}

/** The number of strokes side by side in the middle rows. Digits have at most two. */
function strokesOf({ isInk }: Ink, { left, right, top, bottom }: Box): number {
  const counts: number[] = []
  for (let y = Math.round(top + (bottom - top) * 0.35); y < top + (bottom - top) * 0.65; y++)
    counts.push(spans(left, right, (x) => isInk(x, y)).length)
  return counts.sort((a, b) => a - b)[counts.length >> 1] ?? 0
}

/** Number of points that are checked on a ring, and the share of them that has to be ink. */
const [AROUND_RING, CLOSED] = [24, 0.85]
function isRing(ink: Ink, { left, right, top, bottom }: Box): boolean {
  const [wide, high] = [(right - left) / 2, (bottom - top) / 2]
  if (wide < high * 0.8 || wide > high * 1.25) return false
  const isOn = (turn: number) =>
    [0.99, 0.95, 0.91, 0.87].some((reach) => {
      const [x, y] = [Math.cos(turn), Math.sin(turn)]
      return ink.isInk(
        Math.round(left + wide + x * wide * reach - 0.5),
        Math.round(top + high + y * high * reach - 0.5),
      )
    })
  const points = Array.from({ length: AROUND_RING }, (_, index) => (index / AROUND_RING) * 2 * Math.PI)
  const inside: Span = [0.3, 0.7]
  return (
    points.filter(isOn).length >= AROUND_RING * CLOSED &&
    share(ink, { left, right, top, bottom }, inside, inside) > 0.05
  )
}

const heightOf = ({ top, bottom }: Box) => bottom - top
const widthOf = ({ left, right }: Box) => right - left

function shapeOf(ink: Ink, parts: Box[], box: Box, line: Box): Glyph['shape'] {
  const [wide, high, tall] = [widthOf(box), heightOf(box), heightOf(line)]
  const [first, second, third] = parts
  if (parts.length === 3) {
    const areDots = [first, third].every((dot) => widthOf(dot) < wide / 2 && heightOf(dot) < high * 0.35)
    return areDots && widthOf(second) > wide * 0.9 ? '÷' : undefined
  }
  if (parts.length === 2) {
    return parts.every((part) => widthOf(part) > wide * 0.85 && heightOf(part) < wide * 0.3) ? '=' : undefined
  }
  if (wide > high * 1.8 && high < tall * 0.25) return hasDots(ink, box, line) ? undefined : '-'
  if (Math.max(wide, high) < tall * 0.25) return box.top > line.top + tall * 0.55 ? '.' : '·'
  if (wide < high * 0.45) return bowOf(ink, box)
  return wide > high * 0.75 && wide < high * 1.33 ? crossOf(ink, box) : undefined
}

/** Returns the characters in a line. A Chinese character may be split into several. */
export function glyphsOf(ink: Ink, line: Box): Glyph[] {
  const least = Math.max(1, heightOf(line) * THIN)
  const isFull = (from: number, to: number, isInk: (index: number) => boolean) => {
    let found = 0
    for (let at = from; at < to && found < least; at++) if (isInk(at)) found++
    return found >= least
  }
  const columnsIn = ({ left, right, top, bottom }: Box) =>
    spans(left, right, (x) => isFull(top, bottom, (y) => ink.isInk(x, y)))
  const all = columnsIn(line).flatMap(([left, right]) => {
    const rows = spans(line.top, line.bottom, (y) => isFull(left, right, (x) => ink.isInk(x, y)))
    const parts = rows.flatMap(([top, bottom]) => {
      const columns = columnsIn({ left, right, top, bottom })
      return columns.length ? { left: columns[0][0], right: columns.at(-1)![1], top, bottom } : []
    })
    return parts.length ? { parts, box: { left, right, top: parts[0].top, bottom: parts.at(-1)!.bottom } } : []
  })
  const isFraction = ({ parts: [above, stroke, below, more], box }: (typeof all)[number]) =>
    below &&
    !more &&
    widthOf(stroke) > widthOf(box) * 0.95 &&
    heightOf(stroke) < heightOf(box) * 0.15 &&
    Math.min(heightOf(above), heightOf(below)) > heightOf(box) * 0.3
  const [tallest] = all
    .filter(({ parts, box }) => parts.length === 1 && heightOf(box) > heightOf(line) * 0.3)
    .map(({ box }) => box)
    .sort((a, b) => heightOf(b) - heightOf(a))
  const glyphs = all.map((glyph): Glyph => {
    const { parts, box } = glyph
    if (isFraction(glyph)) return { ...box, fraction: [parts[0], parts[2]], isOdd: false, isLow: false, isRing: false }
    if (heightOf(box) > heightOf(tallest ?? line) * 0.8 && isRing(ink, box))
      return { ...box, isOdd: true, isLow: false, isRing: true }
    const shape = shapeOf(ink, parts, box, tallest ?? line)
    const isHigh = tallest && box.bottom < tallest.bottom - heightOf(tallest) * 0.25
    const isDigit = parts.length === 1 && !isHigh && strokesOf(ink, box) < 3
    return { ...box, shape, isOdd: shape === '?' || (!shape && !isDigit), isLow: false, isRing: false }
  })
  const digit = Math.max(0, ...glyphs.filter(({ shape, fraction }) => !shape && !fraction).map(heightOf))
  return glyphs.map((glyph) => ({ ...glyph, isLow: heightOf(glyph) < digit * 0.8 }))
}

/**
 * Maximum distances, relative to the height of a digit. `FAR`: between the centres of two digits. `OPEN`: before an
 * opening bracket or an unknown "x". `UNEVEN`: how much wider the gap after a sign may be than the gap before it.
 */
const [FAR, OPEN, UNEVEN] = [0.97, 0.35, 0.2]
/** Whether the characters are too far apart for one calculation, like two separate numbers or "1- 25". */
export function isLoose(glyphs: Glyph[]): boolean {
  const isDigit = (glyph?: Glyph) => Boolean(glyph && !glyph.shape && !glyph.fraction)
  const digit = Math.max(0, ...glyphs.filter(isDigit).map(heightOf))
  return glyphs.some((glyph, at) => {
    const [before, after] = [glyphs[at - 1], glyphs[at + 1]]
    const isUnknown = after?.shape === 'x' && !isDigit(glyphs[at + 2]) && glyphs[at + 2]?.shape !== '('
    if ((isUnknown || after?.shape === '(') && (isDigit(glyph) || glyph.shape === ')'))
      return after.left - glyph.right > digit * OPEN
    if (!isDigit(after)) return false
    if (isDigit(glyph)) return (after.left + after.right - glyph.left - glyph.right) / 2 > digit * FAR
    if (!isDigit(before) || !/[-+÷.·]/.test(glyph.shape ?? '')) return false
    return after.left - glyph.right - (glyph.left - before.right) > digit * UNEVEN
  })
}

/** Whether there are faint marks next to the characters, like the decimal point in small or blurred print. */
export function hasFaint(ink: Ink, glyphs: Glyph[], { top, bottom }: Box): boolean {
  const tall = Math.max(...glyphs.map(heightOf))
  const [edge, side] = [Math.ceil(tall * 0.08), Math.max(2, Math.round(tall * 0.06))]
  const isFaint = (left: number, top: number) => {
    let light = 0
    for (let y = top; y < top + side; y++) for (let x = left; x < left + side; x++) light += ink.light(x, y)
    return light / side ** 2 < FAINT
  }
  return glyphs.some((glyph, at) => {
    const end = (glyphs[at + 1]?.left ?? ink.width) - edge
    for (let x = glyph.right + edge; x + side <= end; x += 2) {
      for (let y = top; y + side <= bottom; y += 2) if (isFaint(x, y)) return true
    }
    return false
  })
}

export const rowsOf = ({ width, height, isInk }: Ink): Span[] =>
  spans(0, height, (y) => {
    let found = 0
    for (let x = 0; x < width && found < 3; x++) if (isInk(x, y)) found++
    return found === 3
  })
