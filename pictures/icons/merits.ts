/*
 * Draws five round medals, written as /seed/merits/1.png to 5.png. Each row of flowers becomes a
 * lotus with optional water lines and rays, and medal() clips that group to its inner circle. The
 * row's index also sets how many petals surround the medal and how long they are, so the order of
 * the rows is the order of rank.
 */
import { lineLotus } from '../lotus'
import { repeat } from '../scenes/landscape'
import { drawing, type Picture } from '../shapes'

/**
 * The centre, 280, is written out in the coordinates below, so changing this alone would move the
 * drawing off centre.
 */
const SIZE = 560
const LINE = '#9a5a24'

/** Lotus flowers for the badges, from a bud to an open one with rays. */
const flowers = [
  { rings: 0, scale: 2.3, height: 274, waves: 2, rays: 0 },
  { rings: 1, scale: 2.2, height: 306, waves: 0, rays: 0 },
  { rings: 2, scale: 1.9, height: 304, waves: 0, rays: 0 },
  { rings: 2, scale: 1.7, height: 272, waves: 3, rays: 0 },
  { rings: 2, scale: 1.6, height: 290, waves: 2, rays: 9 },
]

/** Badges for titles that users earn by inviting others to register. */
export default Object.fromEntries(
  flowers.map(({ rings, scale, height, waves, rays }, index) => {
    // Dividing by scale cancels the group's enlargement: 7 / 2.3 is about 3.04, which comes out as
    // 7 again.
    const lotus = `<g transform="translate(280 ${height}) scale(${scale})">${lineLotus(LINE, rings, 7 / scale)}</g>`
    // Each further wave starts 26 to the right and has four arcs that are 13 shorter, which keeps
    // it centred on 280: wave 0 runs from 176 to 384, wave 1 from 202 to 358.
    const water = repeat(
      waves,
      (wave) =>
        `<path d="M${176 + wave * 26} ${height + 74 + wave * 26}q${26 - wave * 6.5}-16 ${52 - wave * 13} 0t${52 - wave * 13} 0t${52 - wave * 13} 0t${52 - wave * 13} 0"/>`,
    )
    // Subtracting 4 centres nine rays on the upright one, from -68 to 68 degrees. Another number
    // of rays needs another offset.
    const light = repeat(rays, (ray) => `<path d="M280 146v-28" transform="rotate(${(ray - 4) * 17} 280 280)"/>`)
    const around = `<g fill="none" stroke="${LINE}" stroke-width="6" stroke-linecap="round" opacity=".65">${water}${light}</g>`
    return [`/seed/merits/${index + 1}.png`, medal(around + lotus, index)]
  }),
) satisfies Record<string, Picture>

function medal(content: string, index: number): Picture {
  // Spreads copies evenly about the centre; a count of 12 turns each by 30 degrees more than the
  // last.
  const around = (count: number, draw: string) =>
    Array.from({ length: count }, (_, at) => `<g transform="rotate(${(at * 360) / count} 280 280)">${draw}</g>`).join(
      '',
    )
  // Paint order matters: the gold disc of radius 206 hides the petals' inner ends, and the 24 dots
  // come last to lie on its rim, at radius 195. Petals grow from 12 to 28 over the five medals.
  return drawing(
    SIZE,
    SIZE,
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#ffeeb8"/><stop offset=".45" stop-color="#dfa544"/><stop offset=".7" stop-color="#f8d98a"/><stop offset="1" stop-color="#b97a2a"/></linearGradient><radialGradient id="l"><stop stop-color="#fffdf4"/><stop offset="1" stop-color="#f8e2b2"/></radialGradient><clipPath id="c"><circle cx="280" cy="280" r="180"/></clipPath></defs>
    ${around(12 + index * 4, `<path d="M280 ${44 - index * 5}Q${304} 70 280 104Q256 70 280 ${44 - index * 5}Z" fill="url(#g)"/>`)}
    <circle cx="280" cy="280" r="206" fill="url(#g)"/><circle cx="280" cy="280" r="184" fill="#a96c26"/><circle cx="280" cy="280" r="180" fill="url(#l)"/><g clip-path="url(#c)">${content}</g>
    ${around(24, '<circle cx="280" cy="85" r="5" fill="#fff6d6"/>')}`,
  )
}
