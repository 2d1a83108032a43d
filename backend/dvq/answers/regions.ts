import { type Ink, type Glyph, glyphsOf } from '../../shared/text/ink'
import { type RecognisedLine, type RecognisedText, textOf } from '../../shared/text/print'

/** An exercise on a photo. */
export interface Region extends RecognisedText {
  /** Whether "3.5" at the beginning is certainly a decimal, not exercise 3 followed by a 5. */
  isClear: boolean
  /** Whether the text may still begin with the exercise's number, so that it can't be calculated. */
  isDoubtful: boolean
}

interface Piece extends RecognisedLine {
  number?: {
    value: number
    digits: number
    length: number
    /** Whether it may be the start of "3.5", "3/5" or "2, 4, 6" instead of an exercise number. */
    isUnsure: boolean
  }
}

/**
 * Minimum gaps between columns and between exercises, relative to the line height. Numbered exercises need wider gaps.
 */
const [COLUMN_GAP, GAP, GAP_OF_NUMBERED] = [1.5, 1.1, 2.5]
/** Margin around an exercise, relative to the line height. */
const MARGIN = 0.25

/** Minimum length of a sequence of exercise numbers, such as 1., 2., 3. Shorter ones can be a coincidence. */
const MIN_RUN = 3

const NUMBER = /^[(（]?(\d{1,2})[.．,，、)）/]/
/** Whether a text is a calculation: it has a "=" and no Chinese words. */
const isSum = ({ text }: RecognisedText) => /[=＝]/.test(text) && !/[^\P{Script=Han}〇]{2}/u.test(text)

function pieceOf(glyphs: RecognisedText[], { top, bottom }: RecognisedText): Piece {
  const box = { left: glyphs[0].left, right: glyphs.at(-1)!.right, top, bottom }
  const [number, value] = NUMBER.exec(glyphs.map(({ text }) => text).join('')) ?? []
  const text = textOf(glyphs, box)
  if (!number || /^[(（]\d+[)）]\s*[-+×÷]/.test(text)) return { ...box, characters: glyphs, text }
  const isUnsure = /^\d+(?:[./．]\d|[,，])/.test(text.replace(/\s/g, ''))
  return {
    ...box,
    characters: glyphs,
    text,
    number: { value: Number(value), digits: value.length, length: number.length, isUnsure },
  }
}

/** Splits a line of text into exercises, at wide gaps and at the left edges of `columns`. */
function piecesOf(line: RecognisedLine, height: number, columns: number[] = []): Piece[] {
  const parts: RecognisedText[][] = [[]]
  for (const glyph of line.characters) {
    const part = parts.at(-1)!
    const previous = part.at(-1)
    const isColumn = columns.some((left) => Math.abs(glyph.left - left) < height / 2)
    const gap = height * (isColumn ? COLUMN_GAP / 4 : COLUMN_GAP)
    const isFar = previous && glyph.left - previous.right > gap && !/[(（【[]/.test(previous.text)
    if (isFar && !/[)）】\]]/.test(glyph.text)) parts.push([glyph])
    else part.push(glyph)
  }
  const pieces: Piece[] = []
  for (const part of parts.filter(({ length }) => length)) {
    const piece = pieceOf(part, line)
    const previous = pieces.at(-1)
    const isColumn = columns.some((left) => Math.abs(piece.left - left) < height / 2)
    const startsNew =
      previous &&
      previous.number?.length !== previous.characters.length &&
      (piece.number || isColumn || isSum(previous))
    if (!previous || startsNew) pieces.push(piece)
    else pieces[pieces.length - 1] = pieceOf([...previous.characters, ...part], line)
  }
  return pieces
}

/** Returns the left edges of columns, where several exercise numbers are aligned. */
function columnsOf(pieces: Piece[], height: number): number[] {
  const leftEdges = pieces.filter(({ number }) => number).map(({ left }) => left)
  return leftEdges.filter((left) => leftEdges.filter((other) => Math.abs(other - left) < height / 2).length >= MIN_RUN)
}

/** Returns the length of the sequence that each exercise number belongs to, such as 3 for "1. 2. 3." */
function runLengths(order: Piece[]): Map<Piece, number> {
  const runs: Piece[][] = []
  for (const piece of order.filter(({ number }) => number)) {
    const previous = runs.at(-1)?.at(-1)
    if (previous && previous.number!.value + 1 === piece.number!.value) runs.at(-1)!.push(piece)
    else runs.push([piece])
  }
  return new Map(runs.flatMap((run) => run.map((piece) => [piece, run.length] as const)))
}

/** Returns the pieces of text row by row, and column by column: exercises can be numbered either way. */
function orders(rows: Piece[], height: number): Piece[][] {
  const columns: Piece[][] = []
  for (const piece of [...rows].sort((a, b) => a.left - b.left)) {
    const column = columns.at(-1)
    if (column && piece.left - column[0].left < height * 2) column.push(piece)
    else columns.push([piece])
  }
  return [rows, columns.flatMap((column) => column.sort((a, b) => a.top - b.top))]
}

/** Maximum size of noise in a photo, relative to the line height. */
const MAX_NOISE = 0.09
function startOf(ink: Ink, { left, top, right, bottom }: RecognisedText, height: number): Glyph[] {
  const start = { left: left - Math.round(height / 8), right: Math.min(right, left + 4 * height), top, bottom }
  return glyphsOf(ink, start).filter(
    (glyph) => Math.max(glyph.right - glyph.left, glyph.bottom - glyph.top) > height * MAX_NOISE,
  )
}

/** Returns the x position at which the exercise's number ends, or `undefined` if it can't be found. */
function endOfNumber(glyphs: Glyph[], digits?: number): number | undefined {
  const [first] = glyphs
  const heightOf = ({ top, bottom }: Glyph) => bottom - top
  const widthOf = ({ left, right }: Glyph) => right - left
  const medianHeight = glyphs.map(heightOf).sort((a, b) => a - b)[glyphs.length >> 1]
  const isLowMark = (glyph?: Glyph) =>
    Boolean(glyph && (glyph.shape === '.' || glyph.top > (first.top + first.bottom) / 2))
  /** Recognises small brackets by their shape: narrow, and taller than digits. */
  const isBracket = (glyph: Glyph | undefined, shape: '(' | ')') =>
    Boolean(
      glyph &&
      (glyph.shape === shape ||
        (!glyph.shape && heightOf(glyph) > medianHeight * 1.12 && widthOf(glyph) < heightOf(glyph) * 0.4)),
    )
  const isOpened = isBracket(first, '(')
  let last = 0
  if (first?.isRing) last = isLowMark(glyphs[1]) ? 1 : 0
  else {
    // Don't check `isOdd`: digits in small print may be broken into several parts.
    const isDigit = (glyph: Glyph) =>
      !glyph.shape && !isLowMark(glyph) && !isBracket(glyph, ')') && widthOf(glyph) <= heightOf(glyph) * 0.9
    const digitCount = glyphs.slice(Number(isOpened)).findIndex((glyph) => !isDigit(glyph))
    last = digitCount + Number(isOpened)
    const isClosed = isBracket(glyphs[last], ')') || (!isOpened && isLowMark(glyphs[last]))
    if (digitCount !== digits || !isClosed) return
  }
  if (glyphs[last + 1]) return Math.ceil((glyphs[last].right + glyphs[last + 1].left) / 2)
}

/** Minimum share of the texts that begin with 1, 2, 3 … in order. */
const MIN_SHARE = 0.6
function areNumberedInOrder(texts: string[]): boolean {
  const isNumber = (text: string, number: number) => {
    const rest = text.startsWith(String(number)) ? text.slice(String(number).length) : ''
    return /^[-/:.·]?[\d(x□]/.test(rest) && /\D/.test(rest.slice(1).replace(/[=?]/g, ''))
  }
  // Text recognition may read a dash as the character "一".
  const normalised = texts.map((text) =>
    text
      .normalize('NFKC')
      .replace(/\s/g, '')
      .replace(/[一—–−]/g, '-'),
  )
  // Count the texts that begin with the next number. A few numbers may be missing in between.
  let [next, matchCount] = [1, 0]
  for (const text of normalised) {
    const step = [0, 1, 2, 3].slice(0, next < 10 ? 2 : 4).find((step) => isNumber(text, next + step))
    if (step === undefined) continue
    next += step + 1
    matchCount++
  }
  return matchCount >= Math.max(MIN_RUN, normalised.length * MIN_SHARE)
}

/** Brightness below which a pixel belongs to the text. */
const MAX_BRIGHTNESS = 0.85
/**
 * Returns the real end of a line (`step` 1) or its beginning (`step` -1). Text recognition often misses characters
 * there, especially "=".
 */
function edgeOf(ink: Ink, { left, right, top, bottom }: Piece, height: number, step: 1 | -1): number {
  let edge = step > 0 ? right : left
  for (let x = edge; x >= 0 && x < ink.width && Math.abs(x - edge) < height * 0.6; x += step) {
    for (let y = top; y < bottom; y++)
      if (ink.light(x, y) < MAX_BRIGHTNESS && ink.light(x - step, y) < MAX_BRIGHTNESS) edge = x + step
  }
  return edge
}

/** Returns the exercises row by row, or column by column if that matches their numbers better. */
export function regionsOf(lines: RecognisedLine[], ink: Ink): Region[] {
  const heights = lines.map(({ top, bottom }) => bottom - top).sort((a, b) => a - b)
  const height = heights[heights.length >> 1]
  const columns = columnsOf(
    lines.flatMap((line) => piecesOf(line, height)),
    height,
  )
  const rows = lines.flatMap((line) => piecesOf(line, height, columns))
  const rankedOrders = orders(rows, height).map((order) => ({ order, runs: runLengths(order) }))
  const longestRun = (runs: Map<Piece, number>) => Math.max(0, ...runs.values())
  const [{ order, runs }] = rankedOrders.sort((a, b) => longestRun(b.runs) - longestRun(a.runs))
  const lengths = [...runs.values()]
  // Only trust sequences such as 1., 2., 3. if most numbers belong to one.
  const areRuns = lengths.filter((run) => run > 1).length > lengths.length / 2
  const isNumbered = ({ number }: Piece, run = 0) =>
    Boolean(number && (!number.isUnsure || (areRuns && run >= MIN_RUN)))
  const starts = new Map(
    rows.map((piece) => {
      const left = edgeOf(ink, piece, height, -1)
      return [piece, { left, glyphs: startOf(ink, { ...piece, left }, height) }] as const
    }),
  )
  const hasCircle = (piece: Piece) => Boolean(starts.get(piece)!.glyphs[0]?.isRing)
  const numbered = new Set(rows.filter((piece) => isNumbered(piece, runs.get(piece)) || hasCircle(piece)))
  // Text above the first number is a heading, unless it is a calculation.
  const first = Math.min(...[...numbered].map(({ top }) => top))
  const gap = height * (numbered.size ? GAP_OF_NUMBERED : GAP)
  const regions: { piece: Piece; last: Piece; isCut: boolean; region: Region }[] = []
  for (const piece of rows.filter((row) => !numbered.size || row.bottom > first || isSum(row))) {
    const above = regions
      .filter(({ last }) => last.top < piece.top && last.left < piece.right && piece.left < last.right)
      .sort((a, b) => b.last.bottom - a.last.bottom)[0]
    const startsNew =
      !above || numbered.has(piece) || piece.top - above.last.bottom > gap || (isSum(piece) && isSum(above.last))
    const { text, top, bottom } = piece
    const { left, glyphs } = starts.get(piece)!
    const right = edgeOf(ink, piece, height, 1)
    if (!startsNew) {
      const { region } = above
      // This line begins further left, below the exercise's number, so the number can't be cropped out.
      if (above.isCut && left < region.left) {
        above.isCut = false
        Object.assign(region, { isClear: false, isDoubtful: true })
      }
      region.text += `\n${text}`
      Object.assign(region, { left: Math.min(left, region.left), right: Math.max(right, region.right), bottom })
      above.last = piece
      continue
    }
    const end = numbered.has(piece) ? endOfNumber(glyphs, piece.number?.digits) : undefined
    const isClear = end ? true : !numbered.size && !areRuns && rows.length >= MIN_RUN && runs.get(piece)! < MIN_RUN
    regions.push({
      piece,
      last: piece,
      isCut: Boolean(end),
      region: { text, left: end ?? left, top, right, bottom, isClear, isDoubtful: Boolean(numbered.size) && !end },
    })
  }
  const margin = Math.round(height * MARGIN)
  regions.sort((a, b) => order.indexOf(a.piece) - order.indexOf(b.piece))
  const isCounted = areNumberedInOrder(regions.flatMap(({ isCut, region }) => (isCut ? [] : region.text)))
  return regions.map(({ isCut, region }) => ({
    ...region,
    isDoubtful: region.isDoubtful || (isCounted && !isCut),
    left: Math.max(0, isCut ? region.left : region.left - margin),
    top: Math.max(0, region.top - margin),
    right: Math.min(ink.width, region.right + margin),
    bottom: Math.min(ink.height, region.bottom + margin),
  }))
}
