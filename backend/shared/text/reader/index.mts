/** Runs as a separate process, which reads the text on pictures. */
import { type Box, NUMBER_IN_CIRCLE, type RecognisedLine, UNREAD } from '../recognised.ts'
import sharp from 'sharp'
import {
  lineIn,
  LINE_HEIGHT,
  findTexts,
  readLine,
  textHeight,
  type Character,
  type Picture,
  type TextBox,
} from './models.mts'
import { boxAround, findSigns, readNumber, type Sign } from './signs.mts'

const HAN = /\p{Script=Han}/u
const middleOf = ({ from, to }: Pick<Character, 'from' | 'to'>) => (from + to) / 2

/** Returns where a point is, relative to the middle of a text. */
function placeIn(text: TextBox, { x, y }: { x: number; y: number }) {
  const [right, down] = [x - text.x, y - text.y]
  const [cos, sin] = [Math.cos(text.angle), Math.sin(text.angle)]
  return { along: right * cos + down * sin, across: down * cos - right * sin }
}
function pointOn({ x, y, angle }: TextBox, along: number) {
  return { x: x + along * Math.cos(angle), y: y + along * Math.sin(angle) }
}
const centreOf = ({ left, right, top, bottom }: Box) => ({ x: (left + right) / 2, y: (top + bottom) / 2 })
const startOf = (text: TextBox) => pointOn(text, -text.length / 2)
const endOf = (text: TextBox) => pointOn(text, text.length / 2)

/** Returns where a shape is on the upright line that `lineIn` returns. */
function placeOnLine(text: TextBox, shape: Box): Pick<Character, 'from' | 'to'> {
  const scale = text.height / LINE_HEIGHT
  const middle = placeIn(text, centreOf(shape)).along + text.length / 2
  const half = (shape.right - shape.left) / 2
  return { from: (middle - half) / scale, to: (middle + half) / scale }
}

/** Returns the gap between two texts on one line, relative to their height. Other texts have none. */
function gapBetween(left: TextBox, right: TextBox): number | undefined {
  // Long texts have a more exact direction.
  const { along, across } = placeIn(left.length > right.length ? left : { ...left, angle: right.angle }, startOf(right))
  const [low, high] = [left.height, right.height].sort((a, b) => a - b)
  const gap = (along - left.length / 2) / high
  return Math.abs(across) < high * 0.4 && low > high * 0.4 && gap > -1 && along > 0 ? gap : undefined
}
function joined(left: TextBox, right: TextBox): TextBox {
  const [start, end] = [startOf(left), endOf(right)]
  const [x, y] = [(start.x + end.x) / 2, (start.y + end.y) / 2]
  const [wide, high] = [end.x - start.x, end.y - start.y]
  return {
    x,
    y,
    length: Math.hypot(wide, high),
    height: Math.max(left.height, right.height),
    angle: Math.atan2(high, wide),
  }
}

/** Maximum gap between two parts of a line, relative to its height. */
const MAX_GAP = 1
/** Returns rows of lines from top to bottom, with their lines from left to right. */
function rowsOf(texts: TextBox[]): TextBox[][] {
  const rows: TextBox[][] = []
  for (const text of texts.sort((a, b) => a.x - b.x)) {
    const gaps = rows.flatMap((row) => {
      const gap = gapBetween(row.at(-1)!, text)
      return gap === undefined ? [] : { row, gap }
    })
    const [nearest] = gaps.sort((a, b) => a.gap - b.gap)
    if (!nearest) rows.push([text])
    else if (nearest.gap > MAX_GAP) nearest.row.push(text)
    else nearest.row.push(joined(nearest.row.pop()!, text))
  }
  return rows.sort(([a], [b]) => a.y - b.y)
}

interface Blob {
  from: number
  to: number
}
/**
 * Minimum width of a character, relative to the height of the text. `THIN` is for ink above the middle, which is often a
 * part of the character next to it, such as the serif of a 7.
 */
const [THINNEST, THIN] = [0.1, 0.2]
/** Returns the ranges of columns with ink, the height of the text, and the brightness below which a pixel is ink. */
function inkIn({ pixels, width, height }: Picture) {
  const sorted = pixels.slice().sort()
  const [dark, paper] = [0.02, 0.8].map((share) => sorted[Math.floor(sorted.length * share)])
  const limit = paper - (paper - dark) * 0.25
  const rows = Array.from({ length: Math.round(height * 0.8) }, (_, index) => Math.round(height * 0.1) + index)
  const blobs: (Blob & { top: number; bottom: number })[] = []
  for (let x = 0; x < width; x++) {
    const ink = rows.filter((y) => pixels[y * width + x] < limit)
    if (!ink.length) continue
    if (blobs.at(-1)?.to !== x) blobs.push({ from: x, to: x, top: height, bottom: 0 })
    const blob = blobs.at(-1)!
    blob.to++
    blob.top = Math.min(blob.top, ink[0])
    blob.bottom = Math.max(blob.bottom, ink.at(-1)! + 1)
  }
  const top = Math.min(...blobs.map((blob) => blob.top))
  const tall = Math.max(...blobs.map(({ bottom }) => bottom)) - top
  const leastWidth = ({ bottom }: { bottom: number }) => tall * (bottom < top + tall / 2 ? THIN : THINNEST)
  return { blobs: blobs.filter((blob) => blob.to - blob.from > leastWidth(blob)), tall, limit }
}

/** Minimum bend of a stroke in "≈", in pixels of the line. Those of "=" have up to 0.3. */
const BENT = 0.8
/** Whether a character that was read as "=" is "≈", as the model confuses them. */
function isWavy({ pixels, width, height }: Picture, { from, to }: Character, limit: number): boolean {
  const heightOfInk = (from: number, to: number, bottom: number) => {
    let [ink, sum] = [0, 0]
    for (let x = Math.round(from); x < to; x++) {
      for (let y = Math.round(height * 0.1); y < bottom; y++) {
        const darkness = Math.max(0, limit - pixels[y * width + x])
        ink += darkness
        sum += darkness * y
      }
    }
    return sum / ink
  }
  const middle = heightOfInk(from, to, height * 0.9)
  const quarter = (to - from) / 4
  const [a, b, c, d] = [0, 1, 2, 3].map((index) =>
    heightOfInk(from + index * quarter, from + (index + 1) * quarter, middle),
  )
  // 0 for straight strokes, also for slanted ones.
  return 3 * (c - b) - (d - a) > BENT
}

/** Minimum contrast of the gaps in "÷", relative to its bar. Noise in "+" seldom has more than 0.18. */
const GAP = 0.2
/** Whether a character that was read as "+" may be "÷", as the model confuses small ones. That has gaps at its bar. */
function hasGaps({ pixels, width, height }: Picture, { from, to }: Character, limit: number): boolean {
  const middle = Math.round((from + to) / 2)
  const reach = Math.min(Math.round((to - from) * 0.6), (height >> 1) - 1)
  const darknessAt = (x: number, y: number) => {
    const at = y * width + x
    return limit - (pixels[at - 1] + pixels[at] + pixels[at + 1]) / 3
  }
  // Left and right of the middle, only the bar has ink.
  const inkBeside = (y: number) => darknessAt(middle - (reach >> 1), y) + darknessAt(middle + (reach >> 1), y)
  const rows = Array.from({ length: height - 2 * reach }, (_, index) => index + reach)
  const bar = rows.reduce((best, y) => (inkBeside(y) > inkBeside(best) ? y : best))
  const gapAt = (x: number, direction: number) => {
    let [lowest, contrast] = [Infinity, 0]
    for (let step = 0; step <= reach; step++) {
      const darkness = darknessAt(x, bar + step * direction)
      lowest = Math.min(lowest, darkness)
      contrast = Math.max(contrast, darkness - lowest)
    }
    return contrast / darknessAt(x, bar)
  }
  // The dots can be a little beside the middle.
  return [-3, -2, -1, 0, 1, 2, 3].some((step) => Math.min(gapAt(middle + step, -1), gapAt(middle + step, 1)) > GAP)
}

/** How far from a text other ink may belong to it, relative to its height. */
const REACH = 0.6
/** Whether characters may be missing at one end, because of a smear or the edge of the picture. */
function isCutOff(picture: Picture, text: TextBox): boolean {
  const length = text.length + 2 * text.height * REACH
  const isAtEdge = [-length, length].some((along) => {
    const { x, y } = pointOn(text, along / 2)
    return Math.min(x, picture.width - x, y, picture.height - y) < BORDER
  })
  const line = lineIn(picture, { ...text, length })
  const { blobs, tall } = inkIn(line)
  const reach = line.height * REACH
  const isOutside = (blob: Blob) => middleOf(blob) < reach || middleOf(blob) > line.width - reach
  // The lines of a table are thinner.
  const isSmear = ({ from, to, top, bottom }: (typeof blobs)[0]) => bottom - top > tall / 2 && to - from > tall * THIN
  return isAtEdge || blobs.some((blob) => isOutside(blob) && isSmear(blob))
}

/** Characters that consist of several parts side by side. */
const IN_PARTS = /[\p{Script=Han}"“”…%‰]/u
/** Maximum width of a digit, relative to the height of the text. Wider ones are smeared. */
const WIDEST_DIGIT = 0.85
/** Cost of a character without ink or of ink without a character, relative to the height of the text. */
const UNMATCHED = 0.5
/** Splits ink where several characters touch. */
const splitBlobs = (blobs: Blob[], characters: Character[]): Blob[] =>
  blobs.flatMap(({ from, to }) => {
    const parts = characters.filter((character) => middleOf(character) > from && middleOf(character) < to).length || 1
    const step = (to - from) / parts
    return Array.from({ length: parts }, (_, index) => ({ from: from + index * step, to: from + (index + 1) * step }))
  })

/**
 * Finds the ink of each character, as the model only knows about where they are. Adds those that weren't read.
 */
function placed(characters: Character[], blobs: Blob[], tall: number): Character[] {
  interface Match {
    cost: number
    found: Character[]
  }
  const unread = (blob: Blob): Character => ({ ...blob, text: UNREAD, certainty: 0 })
  /** The best match for the first blobs, by their number. */
  let matches: Match[] = [{ cost: 0, found: [] }]
  for (const blob of blobs) {
    const { cost, found } = matches.at(-1)!
    matches.push({ cost: cost + tall * UNMATCHED, found: [...found, unread(blob)] })
  }
  for (const character of characters) {
    const next: Match[] = []
    for (let count = 0; count <= blobs.length; count++) {
      const options = [{ cost: matches[count].cost + tall * UNMATCHED, found: [...matches[count].found, character] }]
      const last = blobs[count - 1]
      if (last) {
        const { cost, found } = next[count - 1]
        options.push({ cost: cost + tall * UNMATCHED, found: [...found, unread(last)] })
      }
      for (let first = count - 1; first >= 0; first--) {
        const place = { from: blobs[first].from, to: last.to }
        if (first < count - 1 && (place.to - place.from > tall * 1.4 || !IN_PARTS.test(character.text))) break
        const cost = matches[first].cost + Math.abs(middleOf(place) - middleOf(character))
        const isSmeared = /\d/.test(character.text) && place.to - place.from > tall * WIDEST_DIGIT
        const certainty = isSmeared ? 0 : character.certainty
        options.push({ cost, found: [...matches[first].found, { ...character, ...place, certainty }] })
      }
      next.push(options.reduce((best, option) => (option.cost < best.cost ? option : best)))
    }
    matches = next
  }
  return matches.at(-1)!.found
}

/** Minimum width of a character that touches the circle before it, relative to the circle. */
const TOUCHING = 0.2
/** Puts a sign in place of what was read there. */
function withSign(characters: Character[], sign: Character): Character[] {
  const middle = middleOf(sign)
  const at = characters.findIndex(({ from, to }) => from < middle && middle < to)
  // Characters such as 加 and 国 contain squares, too. 口 is only one next to others.
  const isHan = (index: number) => HAN.test(characters[index]?.text)
  const isLetter = /[a-z]/i.test(characters[at]?.text ?? '') && sign.text === NUMBER_IN_CIRCLE
  const isCharacter = isLetter || (isHan(at) && (characters[at].text !== '口' || isHan(at - 1) || isHan(at + 1)))
  if (isCharacter && !sign.text.startsWith('(')) return characters
  const others = characters.flatMap((other) => {
    if (middleOf(other) < sign.from || middleOf(other) > sign.to) return [other]
    // In a blurred "⑤−7", the minus touches the circle. If a number was read there, it may be the one in the circle.
    const isTouching = sign.text === NUMBER_IN_CIRCLE && other.to - sign.to > (sign.to - sign.from) * TOUCHING
    const rest = /\p{N}/u.test(other.text) ? { text: UNREAD, certainty: 0 } : other
    return isTouching ? [{ ...other, ...rest, from: sign.to }] : []
  })
  return [...others, sign].sort((a, b) => middleOf(a) - middleOf(b))
}

/** In "2×+5", the sign is an unknown. */
const withUnknowns = (characters: Character[]): Character[] =>
  characters.map((character, index) =>
    character.text === '×' && /^[-+=)]/.test(characters[index + 1]?.text) ? { ...character, text: 'x' } : character,
  )

/** Minimum width of a space, relative to the height of the text. */
const SPACE = 0.4
/** Joins whole numbers and fractions: "2(1/3)" becomes "(2+1/3)". */
function withMixedNumbers(characters: Character[], tall: number): Character[] {
  const joined = characters.map((character) => ({ ...character }))
  for (const [index, fraction] of joined.entries()) {
    if (!/^\(.+\)$/.test(fraction.text)) continue
    let start = index
    while (/^\d$/.test(joined[start - 1]?.text) && joined[start].from - joined[start - 1].to < tall * SPACE) start--
    if (start === index) continue
    joined[start].text = `(${joined[start].text}`
    fraction.text = `+${fraction.text.slice(1)}`
  }
  return joined
}
const withSpaces = (characters: Character[], tall: number): Character[] =>
  characters.flatMap((character, index) => {
    const previous = characters[index - 1]
    const isApart = previous && character.from - previous.to > tall * SPACE
    if (!isApart || (HAN.test(previous.text) && HAN.test(character.text))) return character
    return [{ text: ' ', certainty: 1, from: previous.to, to: character.from }, character]
  })

/**
 * Draws a row of small squares over a fraction, so that the text around it is one line. With crosses they are found
 * best, without them the signs next to them are read best.
 */
function replaceFraction({ pixels, width }: Picture, { left, top, right, bottom }: Sign, hasCrosses: boolean) {
  const margin = Math.max(2, Math.round((right - left) * 0.06))
  const paper = pixels[(top - margin) * width + left]
  const size = (bottom - top) * 0.32
  const squares = Math.max(1, Math.round((right - left) / size / 1.2))
  const step = (right - left) / squares
  const centre = (top + bottom) / 2
  for (let y = top - margin; y < bottom + margin; y++) {
    for (let x = left - margin; x < right + margin; x++) {
      const middle = left + (Math.min(squares - 1, Math.max(0, Math.floor((x - left) / step))) + 0.5) * step
      const [across, down] = [Math.abs(x + 0.5 - middle), Math.abs(y + 0.5 - centre)]
      const [near, far] = [Math.min(across, down), Math.max(across, down)]
      const line = Math.max(1, size * 0.08)
      const isLine = far < size / 2 && (far > size / 2 - line || (hasCrosses && near < line / 2))
      pixels[y * width + x] = isLine ? paper * 0.2 : paper
    }
  }
}

/** Minimum height of an exponent, relative to the character before it. */
const LOWEST_EXPONENT = 0.35
/** Maximum width of an exponent, relative to its height. A "=" is wider. */
const WIDEST_EXPONENT = 1.5
/** Minimum gap below an exponent, relative to the character before it. In ")+", the plus has a gap of up to 0.35. */
const [GAP_BELOW_DIGIT, GAP_BELOW_OTHER] = [0.3, 0.42]
const EXPONENTS = '⁰¹²³⁴⁵⁶⁷⁸⁹'
/** Characters that can be as high as exponents. */
const RAISED_SIGNS = /[\p{Script=Han}%‰°℃'"‘’“”*^]/u
/** Maximum height of a character, relative to the line. Higher shapes are frames. */
const MAX_CHARACTER = 1.3
/** Minimum width that two parts of a character share, relative to the narrower one. */
const MIN_SHARED = 0.35
/** Joins shapes above each other, as thin strokes of blurred characters are missing. Returns them from left to right. */
function joinParts(shapes: Box[]): Box[] {
  const joined: Box[] = []
  for (const shape of shapes.sort((a, b) => a.left - b.left)) {
    const last = joined.at(-1)
    const narrower = last && Math.min(last.right - last.left, shape.right - shape.left)
    if (!last || last.right - shape.left < narrower! * MIN_SHARED) joined.push(shape)
    else joined[joined.length - 1] = boxAround([last, shape])
  }
  return joined
}

/** Recognises exponents such as in "3²" by their place, as the model confuses them with each other and with digits. */
async function withExponents(
  picture: Picture,
  text: TextBox,
  shapes: Box[],
  characters: Character[],
): Promise<Character[]> {
  let found = characters.map((character) =>
    EXPONENTS.includes(character.text) ? { ...character, certainty: 0 } : character,
  )
  const heightOf = ({ top, bottom }: Box) => bottom - top
  const bottomOf = (shape: Box) => placeIn(text, { ...centreOf(shape), y: shape.bottom }).across
  const onLine = joinParts(
    shapes.filter((shape) => {
      const { along, across } = placeIn(text, centreOf(shape))
      const isOnLine = Math.abs(along) < text.length / 2 && Math.abs(across) < text.height / 2
      return isOnLine && heightOf(shape) < text.height * MAX_CHARACTER
    }),
  )
  const characterAt = (shape: Box) => {
    const middle = middleOf(placeOnLine(text, shape))
    return found.find(({ from, to }) => from <= middle && middle < to)
  }
  for (const [index, shape] of onLine.entries()) {
    const height = heightOf(shape)
    const before = onLine.slice(0, index).findLast((other) => heightOf(other) >= height)
    const isSmall = before && shape.left - before.right < height && height > heightOf(before) * LOWEST_EXPONENT
    if (!isSmall || shape.right - shape.left > height * WIDEST_EXPONENT) continue
    const [base, read] = [characterAt(before), characterAt(shape)]
    if (!/[a-z\d)）]$/i.test(base?.text ?? '') || RAISED_SIGNS.test(read?.text ?? '')) continue
    // If both touch, the exponent may be missing in the text.
    const isDigit = read !== base && /^[\p{N}�]$/u.test(read?.text ?? '')
    const gap = (bottomOf(before) - bottomOf(shape)) / heightOf(before)
    if (gap < (isDigit ? GAP_BELOW_DIGIT : GAP_BELOW_OTHER)) continue
    const digits = isDigit && (await readNumber(picture, shape))
    const exponent = digits ? digits.replace(/\d/g, (digit) => EXPONENTS[Number(digit)]) : UNREAD
    if (isDigit) found = found.filter((character) => character !== read)
    found.push({ ...placeOnLine(text, shape), text: exponent, certainty: digits ? 1 : 0 })
    found.sort((a, b) => middleOf(a) - middleOf(b))
  }
  return found
}

/** Minimum and maximum height of a circle or box, relative to the line. */
const [MIN_CIRCLE, MAX_CIRCLE] = [0.45, 3]
async function readText(
  picture: Picture,
  text: TextBox,
  { signs, shapes }: { signs: Sign[]; shapes: Box[] },
): Promise<Omit<RecognisedLine, 'row'> | undefined> {
  const line = lineIn(picture, text)
  const scale = text.height / line.height
  const { blobs, tall, limit } = inkIn(line)
  const found = await readLine(line)
  if (!found.length) return
  const read = placed(found, splitBlobs(blobs, found), tall).map((character) => {
    if (/[=＝]/.test(character.text) && isWavy(line, character, limit)) return { ...character, text: '≈' }
    if (/[+＋]/.test(character.text) && hasGaps(line, character, limit))
      return { ...character, text: UNREAD, certainty: 0 }
    return character
  })
  let characters = await withExponents(picture, text, shapes, read)
  const [start, end, half] = [startOf(text), endOf(text), (text.height * Math.cos(text.angle)) / 2]
  const box = { top: Math.min(start.y, end.y) - half, bottom: Math.max(start.y, end.y) + half }
  for (const sign of signs) {
    const { top, bottom } = sign
    const { along, across } = placeIn(text, centreOf(sign))
    const isOnLine = Math.abs(across) < Math.max(text.height * 0.8, bottom - top) / 2
    // The text may begin or end with a sign that the detection missed.
    if (!isOnLine || Math.abs(along) > text.length / 2 + text.height * 0.7) continue
    // Letters and full stops can look like circles, and the edge of a page like a box.
    const size = (bottom - top) / text.height
    if (/[○□◎]/.test(sign.text) && (size < MIN_CIRCLE || size > MAX_CIRCLE)) continue
    characters = withSign(characters, {
      text: sign.text,
      certainty: sign.text === UNREAD ? 0 : 1,
      ...placeOnLine(text, sign),
    })
    box.top = Math.min(box.top, top)
    box.bottom = Math.max(box.bottom, bottom)
  }
  const toPhoto = ({ text: character, certainty, from, to }: Character) => {
    const [left, right] = [from, to].map((place) => pointOn(text, place * scale - text.length / 2).x)
    return { text: character, certainty, left, right }
  }
  const placedCharacters = withSpaces(withMixedNumbers(withUnknowns(characters), tall), tall).map(toPhoto)
  return {
    ...box,
    text: placedCharacters.map(({ text }) => text).join(''),
    characters: placedCharacters,
    isCutOff: isCutOff(picture, text),
    left: Math.min(start.x, placedCharacters[0].left),
    right: Math.max(end.x, placedCharacters.at(-1)!.right),
  }
}

/** In pixels. Texts that are higher than `TOO_HIGH` are often misread, so they are scaled to `WELL_READ`. */
const [TOO_HIGH, WELL_READ] = [65, 42]
/** Margin around a picture, in pixels. Without it, texts at the edge are often missed. */
const BORDER = 24
async function readPage({ pixels, width, height }: Picture): Promise<RecognisedLine[]> {
  const high = await textHeight({ pixels, width, height })
  const scale = high > TOO_HIGH ? WELL_READ / high : 1
  const margin = { top: BORDER, left: BORDER, right: BORDER, bottom: BORDER, extendWith: 'copy' } as const
  const scaled = sharp(pixels, { raw: { width, height, channels: 1 } })
    .resize(Math.ceil(width * scale))
    .extend(margin)
  const { data, info } = await scaled.toColourspace('b-w').raw().toBuffer({ resolveWithObject: true })
  const lines = await readLines({ pixels: data, width: info.width, height: info.height })
  const inPicture = (place: number) => (place - BORDER) / scale
  return lines.map((line) => ({
    ...line,
    left: inPicture(line.left),
    right: inPicture(line.right),
    top: inPicture(line.top),
    bottom: inPicture(line.bottom),
    characters: line.characters.map((character) => ({
      ...character,
      left: inPicture(character.left),
      right: inPicture(character.right),
    })),
  }))
}

async function readLines(picture: Picture): Promise<RecognisedLine[]> {
  const { signs, shapes } = await findSigns(picture)
  const fractions = signs.filter(({ text }) => text.startsWith('('))
  for (const fraction of fractions) replaceFraction(picture, fraction, true)
  const rows = rowsOf(await findTexts(picture))
  for (const fraction of fractions) replaceFraction(picture, fraction, false)
  const lines: RecognisedLine[] = []
  for (const [row, texts] of rows.entries()) {
    for (const text of texts) {
      const line = await readText(picture, text, { signs, shapes })
      if (line) lines.push({ ...line, row })
    }
  }
  return lines
}

process.on('message', (picture: Picture) => {
  const reading = readPage(picture).catch(() => null)
  void reading.then((lines) => process.send!(lines))
})
// End the process at once. A normal exit would wait for the current picture.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
