/*
 * Builds five medals, each with its own motif inside a golden rim, and stores them under numbered
 * paths. The position in the list does double duty: plus one it is the file number, and medal uses
 * it to set how rich the rim is. Reordering the motifs therefore changes both.
 */
import { building } from '../scenes/halls'
import { land } from '../scenes/land'
import { drawing, icon, type Picture } from '../shapes'

/**
 * Has to be initialised before the export below, which calls medal while the module loads. The
 * centre 280 in the drawing is half of it.
 */
const SIZE = 560

/** What stands for each title that someone earns by inviting relatives: from a light to a view over the land. */
export default Object.fromEntries(
  [
    icon('candle', 270, '', 145, 135),
    icon('lotus', 270, '', 145, 145),
    icon('deciduous-tree', 270, '', 145, 140),
    `<svg x="130" y="160" width="300" height="230" viewBox="52 92 646 366">${building({ wood: '#b5483b', tiles: '#d9a23e', floor: '#e6dcc8', light: '#ffefc4' }, '')}</svg>`,
    `<svg x="100" y="100" width="360" height="360" viewBox="130 0 490 490">${land('autumn', 5, 'pines birds')}</svg>`,
  ].map((content, place) => [`/seed/merits/${place + 1}.png`, medal(content, place)]),
) satisfies Record<string, Picture>

/** The rim grows richer with each title. */
function medal(content: string, place: number): Picture {
  // Repeats a shape drawn at the top, turned about the centre in equal steps: 12 copies stand 30
  // degrees apart.
  const around = (count: number, draw: string) =>
    Array.from({ length: count }, (_, at) => `<g transform="rotate(${(at * 360) / count} 280 280)">${draw}</g>`).join(
      '',
    )
  // The rim has 12 points for the first medal and 28 for the fifth, whose tips reach up to y 24
  // instead of 44.
  return drawing(
    SIZE,
    SIZE,
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#ffeeb8"/><stop offset=".45" stop-color="#dfa544"/><stop offset=".7" stop-color="#f8d98a"/><stop offset="1" stop-color="#b97a2a"/></linearGradient><radialGradient id="l"><stop stop-color="#fffdf4"/><stop offset="1" stop-color="#f8e2b2"/></radialGradient><clipPath id="c"><circle cx="280" cy="280" r="180"/></clipPath></defs>
    ${around(12 + place * 4, `<path d="M280 ${44 - place * 5}Q${304} 70 280 104Q256 70 280 ${44 - place * 5}Z" fill="url(#g)"/>`)}
    <circle cx="280" cy="280" r="206" fill="url(#g)"/><circle cx="280" cy="280" r="184" fill="#a96c26"/><circle cx="280" cy="280" r="180" fill="url(#l)"/><g clip-path="url(#c)">${content}</g>
    ${around(24, '<circle cx="280" cy="85" r="5" fill="#fff6d6"/>')}`,
  )
}
