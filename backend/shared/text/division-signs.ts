import { inflateSync } from 'node:zlib'

interface Box {
  left: number
  top: number
  right: number
  bottom: number
}
type Span = [from: number, to: number]

/** A PNG picture of black and white only, as the reader of print hands back what it has looked at. */
function inkOf(png: Buffer): (x: number, y: number) => boolean {
  const parts: Buffer[] = []
  for (let at = 8; at < png.length; at += 12 + png.readUInt32BE(at)) {
    const isData = png.toString('latin1', at + 4, at + 8) === 'IDAT'
    if (isData) parts.push(png.subarray(at + 8, at + 8 + png.readUInt32BE(at)))
  }
  const packed = inflateSync(Buffer.concat(parts))
  const length = Math.ceil(png.readUInt32BE(16) / 8)
  const rows: Buffer[] = []
  for (let start = 0; start < packed.length; start += length + 1) {
    const row = Buffer.from(packed.subarray(start + 1, start + 1 + length))
    const above = rows.at(-1) ?? Buffer.alloc(length)
    // Each row tells how its bytes differ from those beside or above them.
    for (let at = 0; at < length; at++) {
      const [a, b, c] = [row[at - 1] ?? 0, above[at], above[at - 1] ?? 0]
      const [toA, toB, toC] = [b - c, a - c, a + b - 2 * c].map(Math.abs)
      const nearest = toA <= toB && toA <= toC ? a : toB <= toC ? b : c
      row[at] += [0, a, b, (a + b) >> 1, nearest][packed[start]]
    }
    rows.push(row)
  }
  return (x, y) => rows[y] !== undefined && !(rows[y][x >> 3] & (0x80 >> (x & 7)))
}

/** Where something is, and where there is nothing between. */
function spans(from: number, to: number, has: (place: number) => boolean): Span[] {
  const found: Span[] = []
  for (let at = from; at < to; at++) {
    if (!has(at)) continue
    if (found.at(-1)?.[1] === at) found.at(-1)![1]++
    else found.push([at, at + 1])
  }
  return found
}

/**
 * The middles of all "÷" in a line. The reader doesn't know this sign, and takes it for a plus, a minus or a character:
 * it is the one with a long stroke between two dots.
 */
export function divisionSigns(png: Buffer, { left, top, right, bottom }: Box): number[] {
  const isInk = inkOf(png)
  const signs = spans(left, right, (x) => spans(top, bottom, (y) => isInk(x, y)).length > 0)
  return signs.flatMap(([from, to]) => {
    const parts = spans(top, bottom, (y) => spans(from, to, (x) => isInk(x, y)).length > 0)
    const widths = parts.map(([above, below]) => {
      const columns = spans(from, to, (x) => spans(above, below, (y) => isInk(x, y)).length > 0)
      return columns.at(-1)![1] - columns[0][0]
    })
    const [dot, stroke, other] = widths
    const isDivision = widths.length === 3 && Math.max(dot, other) < stroke / 2 && stroke === to - from
    return isDivision ? (from + to) / 2 : []
  })
}
