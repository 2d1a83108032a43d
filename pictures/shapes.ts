/*
 * Supplies the basic pieces for SVG drawings: icons, text, gradients, shades of a colour, and
 * ready-made pictures such as tiles, button backgrounds and cards. The makers of whole pictures
 * return a size together with inner markup, and `svg` turns such a value into a complete document
 * in a Buffer. Icons come from JSON sets that are read while the module loads. A counter shared by
 * all icons numbers their ids, so the exact markup depends on how many icons were made before.
 */
import { createRequire } from 'node:module'
import { getIconData, iconToSVG } from '@iconify/utils'

/**
 * `content` is markup without an outer `<svg>`, drawn in a space from 0, 0 to `width`, `height`.
 * That lets a picture be built from parts before `svg` wraps it.
 */
export interface Picture {
  width: number
  height: number
  content: string
}

/**
 * An ES module has no `require` of its own, so one is made here to read the JSON synchronously.
 * The sets are in memory before the first icon is asked for, and a package that isn't installed
 * stops the import.
 */
const require = createRequire(import.meta.url)
/** Icon sets with open licences: mingcute (Apache 2.0), ph (MIT), fluent-emoji (MIT). */
const sets = Object.fromEntries(
  ['mingcute', 'ph', 'fluent-emoji'].map((set) => [set, require(`@iconify-json/${set}/icons.json`)]),
)
/**
 * Raised once per call of `icon`, because the replacement string there is built before `replace`
 * runs. An id and the references to it thus get the same number: `id="a"` and `url(#a)` both
 * become `i1-a`. Raising it for each match would tear them apart.
 */
let iconCount = 0

/** Returns an icon as an SVG element. `colour` is used if the icon has no colours of its own. */
export function icon(name: string, size: number, colour = '#333', x = 0, y = 0): string {
  // "mingcute:star-fill" gives the set and the name in it; a name without a colon, such as "kite",
  // is looked up in fluent-emoji. The part before the colon must be one of the sets loaded above.
  const [set, own] = name.includes(':') ? name.split(':') : ['fluent-emoji', name]
  const data = getIconData(sets[set], own)
  // A wrong name stops the drawing instead of leaving a gap in it.
  if (!data) throw new Error(`Unknown icon: ${name}`)
  const { attributes, body } = iconToSVG(data)
  // Make gradient ids unique: several icons in one drawing may use the same.
  const apart = body.replace(/\b(id="|url\(#|href="#)/g, `$1i${++iconCount}-`)
  // The viewBox keeps the icon's own grid, so `size` only scales it. `color` is what
  // `currentColor` in the icon refers to, which is why icons with fixed colours ignore it.
  return `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="${attributes.viewBox}" color="${colour}">${apart}</svg>`
}

/**
 * `words` goes into the markup as it is, so the caller has to escape `&` and `<` first. `y` is the
 * baseline, not the upper edge. A `style` passed in `more` overrides the font family, since style
 * rules outrank attributes.
 */
export const text = (words: string, x: number, y: number, size: number, fill = '#fff', more = '') =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC" font-size="${size}" fill="${fill}" ${more}>${words}</text>`

/**
 * Runs from corner to corner, or from top to bottom if `upright`. Unlike the ids in icons, `id`
 * isn't made unique: several pictures here use "g", so two of them can't go into one document
 * unchanged.
 */
const gradient = (id: string, from: string, to: string, upright = false) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="${upright ? 0 : 1}" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** Makes a colour lighter (`by` above 0) or darker (below 0). */
export function tone(hex: string, by: number): string {
  // Each channel moves towards 255 or 0 by the share `by`, so its size must not exceed 1, or
  // channels leave the range of 0 to 255.
  const to = by > 0 ? 255 : 0
  // Reads two digits per channel, so the colour must have the long form "#rrggbb".
  const parts = [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16))
  // For "#d9a566" and 0.3, the first channel is 217 + 38 * 0.3, rounded to 228 or "e4", and the
  // result is "#e4c094". With -0.12 it is "#bf915a". The padding keeps a channel below 16 at two
  // digits.
  return (
    '#' +
    parts
      .map((part) =>
        Math.round(part + (to - part) * Math.abs(by))
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
  )
}

export const glyph = (name: string, colour: string, size = 96): Picture => ({
  width: size,
  height: size,
  content: icon('mingcute:' + name, size, colour),
})

export const emoji = (name: string, size = 160): Picture => ({ width: size, height: size, content: icon(name, size) })

/**
 * Returns a drawing function for one corner shape. `corner` is a share of the size, so 0.5 makes a
 * circle. The icon takes 0.58 of the width with 0.21 on each side, which adds up to 1 and keeps it
 * centred at any size.
 */
const iconOn =
  (corner: number) =>
  (name: string, colour: string, size = 128) => ({
    width: size,
    height: size,
    content: `<defs>${gradient('g', tone(colour, 0.28), colour)}</defs><rect width="${size}" height="${size}" rx="${size * corner}" fill="url(#g)"/>${icon('mingcute:' + name, size * 0.58, '#fff', size * 0.21, size * 0.21)}`,
  })
export const tile = iconOn(0.28)
export const disc = iconOn(0.5)

/**
 * The frame is inset by 2 because half of its stroke of 3 lies outside the rectangle and would be
 * cut off at the edge. 38 is half of the icon's 76 and centres it.
 */
export const placeholder = (name = 'add-line', width = 240, height = width): Picture => ({
  width,
  height,
  content: `<rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="20" fill="#f6f8fc" stroke="#cfd8e8" stroke-width="3" stroke-dasharray="12 9"/>${icon('mingcute:' + name, 76, '#9fb0cc', width / 2 - 38, height / 2 - 38)}`,
})

/** Header background that fades into the page's background. */
export const backdrop = (colour: string, height = 520, ground = '#f5f6fa'): Picture => ({
  width: 750,
  height,
  content: `<defs>${gradient('g', tone(colour, 0.12), tone(colour, 0.42))}<linearGradient id="f" x1="0" y1="0" x2="0" y2="1"><stop offset=".45" stop-color="${ground}" stop-opacity="0"/><stop offset="1" stop-color="${ground}"/></linearGradient>
  <radialGradient id="l"><stop stop-color="#fff" stop-opacity=".34"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
  <rect width="750" height="${height}" fill="url(#g)"/><circle cx="640" cy="40" r="300" fill="url(#l)"/><circle cx="80" cy="240" r="220" fill="url(#l)"/>
  <path d="M0 ${height * 0.5}C180 ${height * 0.36} 320 ${height * 0.66} 750 ${height * 0.4}V${height}H0Z" fill="#fff" opacity=".12"/><rect width="750" height="${height}" fill="url(#f)"/>`,
})

/** Background of a link card. The area behind the text is plain. */
export const banner = (name: string, colour: string, width = 344, height = 176): Picture => ({
  width: width * 2,
  height: height * 2,
  content: `<svg viewBox="0 0 ${width} ${height}"><defs>${gradient('g', tone(colour, 0.84), tone(colour, 0.6))}<radialGradient id="l"><stop stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
  <rect width="${width}" height="${height}" fill="url(#g)"/><circle cx="${width - 60}" cy="${height - 56}" r="110" fill="url(#l)"/>
  ${icon(name, height * 0.56, '', width - height * 0.62, height * 0.4)}</svg>`,
})

/**
 * The default corner of half the height makes round ends. The inner outline is inset by 2 and its
 * radius is 2 smaller, so it runs parallel to the edge; `corner` must be at least 2 for that.
 */
export const buttonBackground = (
  from: string,
  to: string,
  width: number,
  height: number,
  corner = height / 2,
): Picture => ({
  width,
  height,
  content: `<defs>${gradient('g', from, to, true)}</defs><rect width="${width}" height="${height}" rx="${corner}" fill="url(#g)"/><rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="${corner - 2}" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="2"/>`,
})

/**
 * Both sides share the ground and the camera button, which is painted last. Its centre, 240, 152,
 * is the middle of the card, and the icon of 44 begins 22 before it.
 */
export const identityCard = (side: 'face' | 'emblem'): Picture => ({
  width: 480,
  height: 304,
  content: `<defs>${gradient('g', '#e9f1ff', '#d3e2fd')}</defs><rect width="480" height="304" rx="24" fill="url(#g)"/>
  ${
    side === 'face'
      ? `<g fill="#b3c9f3"><rect x="40" y="56" width="70" height="16" rx="8"/><rect x="130" y="56" width="110" height="16" rx="8"/><rect x="40" y="98" width="150" height="16" rx="8"/><rect x="40" y="140" width="200" height="16" rx="8"/><rect x="40" y="170" width="160" height="16" rx="8"/><rect x="40" y="236" width="260" height="18" rx="9"/></g><rect x="312" y="48" width="124" height="152" rx="14" fill="#c5d7f8"/><circle cx="374" cy="104" r="30" fill="#fff"/><path d="M322 200c4-40 26-56 52-56s48 16 52 56Z" fill="#fff"/>`
      : `<circle cx="88" cy="92" r="44" fill="#f0a9a0"/>${icon('mingcute:star-fill', 50, '#fff3d6', 63, 66)}<g fill="#b3c9f3"><rect x="160" y="60" width="230" height="20" rx="10"/><rect x="160" y="98" width="180" height="26" rx="13"/><rect x="90" y="206" width="90" height="16" rx="8"/><rect x="200" y="206" width="180" height="16" rx="8"/><rect x="90" y="240" width="90" height="16" rx="8"/><rect x="200" y="240" width="150" height="16" rx="8"/></g>`
  }
  <circle cx="240" cy="152" r="42" fill="#408ef7"/>${icon('mingcute:camera-2-fill', 44, '#fff', 218, 130)}`,
})

/**
 * A scale of -1 mirrors the arrow out of the picture, and the shift by the full width or height
 * brings it back. With "x", the tip at 26 lands at 156 - 26 = 130.
 */
export const hintArrow = (flip: '' | 'x' | 'y' | 'xy'): Picture => ({
  width: 156,
  height: 180,
  content: `<g transform="translate(${flip.includes('x') ? 156 : 0} ${flip.includes('y') ? 180 : 0}) scale(${flip.includes('x') ? -1 : 1} ${flip.includes('y') ? -1 : 1})" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"><path d="M128 164C120 96 84 56 30 28" stroke-dasharray="20 15"/><path d="M66 18L26 26L42 64"/></g>`,
})

export const drawing = (width: number, height: number, content: string): Picture => ({ width, height, content })

/**
 * The namespaces are needed because the result stands alone as an XML document; a prefix such as
 * `xlink:` in the content would be an error without its declaration.
 */
export const svg = ({ width, height, content }: Picture) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`,
  )
