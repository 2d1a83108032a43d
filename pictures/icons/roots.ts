/*
 * Maps two image paths to SVG pictures: a banner written inline and a compass put together by a
 * function. Both are drawn while the module loads, so the list of trigrams has to stand above the
 * export; the function can stand below it because its declaration is hoisted.
 */
import { drawing, type Picture } from '../shapes'

/** The eight trigrams clockwise from the top (south), each with its lines from outside to inside. */
const trigrams = ['111', '110', '010', '100', '000', '001', '101', '011']

export default {
  '/pages-kvr/static/laohuangli/banner.png': drawing(
    686,
    240,
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#c9462f"/><stop offset="1" stop-color="#8c2418"/></linearGradient></defs><rect width="686" height="240" fill="url(#g)"/>
    <g fill="none" stroke="#f3c56b" stroke-width="4" opacity=".28" stroke-linecap="round">${[0, 1, 2, 3, 4].map((wave) => `<path d="M${wave * 160 - 40} 240a70 70 0 0 1 140 0M${wave * 160 - 14} 240a44 44 0 0 1 88 0"/>`).join('')}</g>`,
  ),
  '/pages-kvr/static/laohuangli/compass.png': compass(),
} satisfies Record<string, Picture>

function compass(): Picture {
  // A sign is drawn upright at the top, then turned about the centre (150, 150): index 2 gives 90
  // degrees, the right-hand side. Its three lines lie at y 30, 43 and 56, a '1' unbroken and
  // anything else with a gap of 8 in the middle.
  const sign = (lines: string, index: number) =>
    `<g transform="rotate(${index * 45} 150 150)">${[...lines]
      .map((line, at) => {
        const y = 30 + at * 13
        return line === '1' ? `<path d="M126 ${y}h48"/>` : `<path d="M126 ${y}h20M154 ${y}h20"/>`
      })
      .join('')}</g>`
  return drawing(
    300,
    300,
    `<circle cx="150" cy="150" r="146" fill="#fff3d6"/><circle cx="150" cy="150" r="138" fill="none" stroke="#b5803a" stroke-width="4"/><circle cx="150" cy="150" r="78" fill="none" stroke="#b5803a" stroke-width="3"/>
    <g stroke="#7a3412" stroke-width="8">${trigrams.map(sign).join('')}</g>
    <circle cx="150" cy="150" r="60" fill="#fff"/><path d="M150 90a60 60 0 0 1 0 120a30 30 0 0 1 0-60a30 30 0 0 0 0-60Z" fill="#2c2a33"/><circle cx="150" cy="120" r="9" fill="#2c2a33"/><circle cx="150" cy="180" r="9" fill="#fff"/><circle cx="150" cy="150" r="60" fill="none" stroke="#2c2a33" stroke-width="3"/>`,
  )
}
