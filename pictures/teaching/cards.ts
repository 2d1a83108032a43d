/*
 * Lays out teaching text as SVG pictures: tall summary cards, sheets for videos, covers and
 * emblems. Text is measured in units of one Chinese character, and `writeLines` multiplies by the
 * type size to get pixels while it moves down the page. The summary card grows with its text,
 * whereas a video sheet has a fixed height and looks for a type size that fits.
 */
import { drawing, icon, text, tone, type Picture } from '../shapes'

/**
 * The keys also form the type `Subject`, and `cover` prints them as they are.
 */
export const subjectColours = {
  语文: '#cf5f49',
  数学: '#4a7cec',
  英语: '#8660e8',
  物理: '#2c8bb0',
  化学: '#2b9f80',
  生物: '#58993a',
  历史: '#ad7a38',
  地理: '#38876a',
  信息科技: '#4d5b8f',
}
export type Subject = keyof typeof subjectColours

const INK = '#262b3a'
const plain = (words: string) => words.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')
/** Latin letters are about half as wide as Chinese characters. */
const widthOf = (letter: string) => (/[\u2e80-\uffef“”‘’—…·]/.test(letter) ? 1 : 0.56)
/** Punctuation that can't begin a line. */
const ENDS = '，。；：！？、）》”’'

/** Wraps a text. `maxWidth` is the number of Chinese characters per line; Latin words aren't split. */
function wrap(words: string, maxWidth: number): string[] {
  // Starts with one empty line, so an empty text still counts as one line in the height of a row.
  const lines = ['']
  let width = 0
  // A piece is a whole run of Latin letters, digits and some signs, or else a single character.
  // `match` returns null for an empty text.
  for (const piece of words.match(/[\w.'+=()/-]+|[^]/g) ?? []) {
    const size = widthIn(piece)
    // Closing punctuation stays on the line even if it goes past `maxWidth`: at a width of 4,
    // "春天来了，" stays on one line of 5.
    if (width + size > maxWidth && !ENDS.includes(piece)) {
      lines.push('')
      width = 0
    }
    lines[lines.length - 1] += piece
    width += size
  }
  return lines.map((line) => line.trim())
}

/** A sentence, or a line of code if it begins with "`". A list is a table row. */
export type Line = string | string[]
/** An illustration below the heading. `height` is for a width of 800. */
export interface Figure {
  height: number
  content: string
}

/**
 * `size` is the type size and the unit of all spacing. `colour` is for bullets and stripes; the
 * text itself is written in `INK`.
 */
interface Style {
  x: number
  width: number
  size: number
  colour: string
}
const widthIn = (words: string) => [...words].reduce((sum, letter) => sum + widthOf(letter), 0)
/** Returns the widths of table columns. Short columns get what they need, the others share the rest. */
function columnsOf(rows: string[][], maxWidth: number): number[] {
  // The widest cell of each column plus 1.1 for the margins. The first row sets the number of
  // columns, and the other rows must have as many cells.
  const needs = rows[0].map((_, cell) => Math.max(...rows.map((row) => widthIn(row[cell]))) + 1.1)
  // Short means at most an equal share. With a width of 24 and needs of 4, 6 and 20, the share is
  // 8, so the first two keep 4 and 6 and the third gets the remaining 14.
  const short = needs.map((need) => need <= maxWidth / needs.length)
  const rest = maxWidth - needs.reduce((sum, need, cell) => sum + (short[cell] ? need : 0), 0)
  const long = short.filter((isShort) => !isShort).length
  // If all columns are short, what is left is spread evenly, so the table still fills the width:
  // needs of 4, 6 and 5 in 24 become 7, 9 and 8.
  return needs.map((need, cell) => (short[cell] ? need + (long ? 0 : rest / needs.length) : rest / long))
}

/** Writes lines below each other. `bottom` is the y position where the next content can begin. */
function writeLines(
  lines: Line[],
  top: number,
  { x, width, size, colour }: Style,
): { content: string; bottom: number } {
  let y = top
  let content = ''
  // Escapes after wrapping, so an `&amp;` is measured as the one character it shows.
  const print = (words: string[], left: number, from: number, more = '') =>
    words.map((line, row) => text(plain(line), left, from + size * (1.15 + row * 1.5), size, INK, more)).join('')
  // All rows in the list share one set of columns, even if text stands between them.
  const table = lines.filter((line) => Array.isArray(line))
  const columns = table.length ? columnsOf(table, width / size) : []
  for (const [place, line] of lines.entries()) {
    const before = lines[place - 1]
    if (typeof line === 'string' && line.startsWith('`')) {
      const code = plain(line.slice(1))
      const style = 'xml:space="preserve" style="font-family: Noto Sans Mono CJK SC"'
      content += `<rect x="${x}" y="${y}" width="${width}" height="${size * 1.6}" fill="${tone(colour, 0.86)}"/>${text(code, x + size * 0.5, y + size * 1.15, size * 0.9, INK, style)}`
      // Strips of neighbouring code lines touch at 1.6; the last one gets an extra gap of 0.5. The
      // double index works for both kinds of line: it reads the first letter of a string or of a
      // row's first cell.
      y += size * (lines[place + 1]?.[0]?.[0] === '`' ? 1.6 : 2.1)
      continue
    }
    if (!Array.isArray(line)) {
      if (Array.isArray(before)) y += size * 0.8
      // The text begins one `size` to the right, after the bullet; the other 0.2 is a margin.
      const words = wrap(line, width / size - 1.2)
      content += `<circle cx="${x + size * 0.3}" cy="${y + size * 0.85}" r="${size * 0.17}" fill="${colour}"/>${print(words, x + size, y)}`
      y += size * (words.length * 1.5 + 0.5)
      continue
    }
    // The first row after anything that isn't a row, or at the very start, is the head of a table.
    const isHead = !Array.isArray(before)
    // Text begins 0.4 into its column, which leaves 0.5 at the right. A short column got 1.1 more
    // than its text, so its cells stay on one line.
    const cells = line.map((cell, column) => wrap(cell, columns[column] - 0.9))
    // The cell with the most lines sets the height of the row: two lines at size 30 give 30 * 3.7
    // = 111.
    const height = size * (Math.max(...cells.map(({ length }) => length)) * 1.5 + 0.7)
    content += `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${isHead ? tone(colour, 0.82) : '#fff'}"/><path d="M${x} ${y + height}h${width}" stroke="${tone(colour, 0.7)}" stroke-width="2"/>`
    let left = x + size * 0.4
    for (const [column, words] of cells.entries()) {
      content += print(words, left, y + size * 0.3, isHead || !column ? 'font-weight="700"' : '')
      left += columns[column] * size
    }
    y += height
  }
  return { content, bottom: y }
}

export function summaryCard(subject: Subject, title: string, lines: Line[], figure?: Figure): Picture {
  const colour = subjectColours[subject]
  const top = 190 + (figure ? figure.height + 20 : 0)
  const { content, bottom } = writeLines(lines, top, { x: 50, width: 800, size: 33, colour })
  // At least 900 high, otherwise 60 more than the text needs, 20 of which lie outside the white
  // sheet.
  const height = Math.max(900, Math.ceil(bottom + 60))
  return drawing(
    900,
    height,
    `<rect width="900" height="${height}" fill="${tone(colour, 0.9)}"/><rect x="20" y="20" width="860" height="${height - 40}" rx="28" fill="#fffefb"/>
    <path d="M20 48a28 28 0 0 1 28-28h804a28 28 0 0 1 28 28v92H20Z" fill="${colour}"/>${text(plain(title), 50, 98, 42, '#fff', 'font-weight="700"')}
    ${figure ? `<g transform="translate(50 170)">${figure.content}</g>` : ''}${content}`,
  )
}

/**
 * The text has to stay between these heights; the coloured stripe at the foot begins at 528.
 */
const [TOP, END] = [122, 522]
/** Scale of illustrations in videos. */
const FIGURE = 0.76
/**
 * From large to small, because `slide` takes the first size that fits.
 */
const SIZES = [40, 38, 36, 34, 32, 30, 28]
/** Draws a sheet of a teaching video with its first `shown` lines. */
export function slide(subject: Subject, title: string, lines: Line[], shown: number, figure?: Figure): Picture {
  const colour = subjectColours[subject]
  const top = TOP + (figure ? figure.height * FIGURE : 0)
  // Without `lineCount` it lays out all lines. The size is chosen that way, so the type doesn't
  // shrink as a video shows more of them.
  const written = (size: number, lineCount?: number) =>
    writeLines(lines.slice(0, lineCount), top, { x: 50, width: 860, size, colour })
  const size = SIZES.find((size) => written(size).bottom <= END)
  // Even 28 is too large, so the text has to be shortened.
  if (!size) throw new Error(`“${title}” reaches over the edge`)
  return drawing(
    960,
    540,
    `<rect width="960" height="540" fill="#fffdf7"/><rect width="960" height="96" fill="${colour}"/>${text(plain(title), 50, 64, 42, '#fff', 'font-weight="700"')}<path d="M0 528h960v12H0Z" fill="${tone(colour, 0.75)}"/>
    ${figure ? `<g transform="translate(150 116) scale(${FIGURE})">${figure.content}</g>` : ''}${written(size, shown).content}`,
  )
}

export function cover(subject: Subject, title: string, name: string): Picture {
  const colour = subjectColours[subject]
  const lines = title.split('|')
  // A "|" in the title breaks the line. The widest line may take 560 pixels, which ends at 620,
  // just before the icon at 622. Ten Chinese characters give a size of 56; up to seven stay at 74.
  const size = Math.min(74, 560 / Math.max(...lines.map((line) => widthIn(line))))
  // Further title lines move the first one up by 0.36 of the size each, so the block stays near
  // the middle. Two lines at 56 have their baselines at about 266 and 341.
  return drawing(
    960,
    540,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(colour, 0.22)}"/><stop offset="1" stop-color="${tone(colour, -0.12)}"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".42"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
    <rect width="960" height="540" fill="url(#g)"/><circle cx="760" cy="270" r="310" fill="url(#l)"/><path d="M0 470C220 420 420 530 960 430V540H0Z" fill="#fff" opacity=".13"/>
    ${icon(name, 300, '', 622, 126)}<rect x="60" y="76" width="${subject.length * 30 + 44}" height="52" rx="26" fill="#fff" opacity=".24"/>${text(subject, 82, 112, 30)}
    ${lines.map((line, row) => text(plain(line), 60, 286 - (lines.length - 1) * size * 0.36 + row * size * 1.34, size, '#fff', 'font-weight="700"')).join('')}`,
  )
}

/**
 * The icon of 290 begins at 335, 125, so its middle is 480, 270, the centre of both circles and of
 * the picture.
 */
export function emblem(subject: Subject, name: string): Picture {
  const colour = subjectColours[subject]
  return drawing(
    960,
    540,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(colour, 0.5)}"/><stop offset="1" stop-color="${tone(colour, 0.14)}"/></linearGradient></defs>
    <rect width="960" height="540" fill="url(#g)"/><circle cx="480" cy="270" r="236" fill="#fff" opacity=".2"/><circle cx="480" cy="270" r="182" fill="#fff" opacity=".34"/>${icon(name, 290, '', 335, 125)}`,
  )
}
