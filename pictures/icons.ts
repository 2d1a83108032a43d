import { mkdirSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname } from 'node:path'
import { getIconData, iconToSVG } from '@iconify/utils'
import sharp from 'sharp'
import { names } from './names'

const require = createRequire(import.meta.url)
/** Openly licensed: mingcute (Apache 2.0), ph (MIT), fluent-emoji (MIT). */
const sets = Object.fromEntries(
  ['mingcute', 'ph', 'fluent-emoji'].map((set) => [set, require(`@iconify-json/${set}/icons.json`)]),
)

/** One icon as an SVG element of a given size, in one colour where the set has none of its own. */
export function icon(name: string, size: number, colour = '#333', x = 0, y = 0): string {
  const [set, own] = name.split(':')
  const data = getIconData(sets[set], own)
  if (!data) throw new Error(`There is no icon ${name}`)
  const { attributes, body } = iconToSVG(data)
  return `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="${attributes.viewBox}" color="${colour}">${body}</svg>`
}

export const svg = (width: number, height: number, content: string) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`,
  )

/** An icon floating over soft hills: what a list shows when it is empty. */
function emptyPicture(name: string) {
  return svg(
    496,
    360,
    `<defs><linearGradient id="a" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#dfe8fb"/><stop offset="1" stop-color="#f5f6fa" stop-opacity="0"/></linearGradient></defs>
    <ellipse cx="248" cy="300" rx="210" ry="42" fill="url(#a)"/><circle cx="110" cy="120" r="10" fill="#dfe8fb"/><circle cx="392" cy="86" r="16" fill="#e6eefc"/>
    <circle cx="360" cy="190" r="7" fill="#cfdcf7"/><circle cx="248" cy="172" r="112" fill="#edf2fd"/>${icon(name, 132, '', 182, 106)}`,
  )
}

export async function drawIcons() {
  for (const [path, drawing] of Object.entries(names)) {
    const file = 'public' + path
    mkdirSync(dirname(file), { recursive: true })
    const [name, colour, size = 96] = drawing
    const picture = colour === 'empty' ? emptyPicture(name) : svg(size, size, icon(name, size, colour))
    await sharp(picture).toFile(file)
  }
}
