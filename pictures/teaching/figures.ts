/*
 * Builds SVG fragments for lesson slides as constant strings, put together once when the module
 * loads. Small helpers supply centred text, open strokes and arrows, and the exported figures join
 * them with raw shapes in a shared palette. Horizontal coordinates run from 0 to about 800, while
 * the height is stated per figure. Later pieces of a template paint over earlier ones, so their
 * order is also the stacking order.
 */
import { text } from '../shapes'
import type { Figure } from './cards'

const [INK, RED, BLUE, GREEN, GOLD, GREY] = ['#262b3a', '#e0573f', '#4a7cec', '#35a376', '#e7a63a', '#9aa3b5']
const label = (words: string, x: number, y: number, size = 26, colour = INK) =>
  text(words, x, y, size, colour, 'text-anchor="middle"')
/**
 * The last parameter is pasted into the tag as raw attributes, which is how callers add dash
 * patterns.
 */
const line = (d: string, colour = INK, width = 4, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" ${more}/>`
/**
 * The first pair is the tail and the second is the vector from it, not an end point.
 */
const arrow = (x: number, y: number, dx: number, dy: number, colour: string) => {
  // With y pointing down, a vector of 0, -72 gives -90 degrees, which turns the right-pointing
  // head upwards.
  const turn = (Math.atan2(dy, dx) * 180) / Math.PI
  // The head has its tip at 0,0 and is moved to 1.06 times the vector, so it hides the round end
  // of the shaft. For a length of 92 the tip lies about 5.5 units beyond the shaft.
  return `${line(`M${x} ${y}l${dx} ${dy}`, colour, 6)}<path d="M0 0l-20 -10v20Z" fill="${colour}" transform="translate(${x + dx * 1.06} ${y + dy * 1.06}) rotate(${turn})"/>`
}

/**
 * Numbering the thirds 0 to 5 across both bars and halving gives colours 0, 0, 1, 1, 2, 2. The
 * blue pair therefore spans the gap: the last third of one bar and the first of the next.
 */
export const thirds: Figure = {
  height: 190,
  content: `${[0, 1]
    .map((bar) =>
      [0, 1, 2]
        .map((third) => {
          const place = bar * 3 + third
          const colour = [RED, BLUE, GREEN][Math.floor(place / 2)]
          return `<rect x="${bar * 410 + third * 126}" y="10" width="122" height="80" rx="8" fill="${colour}" opacity=".85"/>${label('⅓', bar * 410 + third * 126 + 61, 62, 34, '#fff')}`
        })
        .join(''),
    )
    .join('')}${label('2 里面有 3 个 ⅔（同一种颜色是一个 ⅔）', 400, 150)}`,
}

/**
 * The tick on the upper bar, the end of the lower bar and the dashed link share x = 460 and must
 * move together.
 */
export const segments: Figure = {
  height: 250,
  content: `${text('甲', 0, 62, 32, INK)}${text('乙', 0, 162, 32, INK)}${line('M60 50H660M60 36v28M460 36v28M660 36v28', BLUE, 6)}${line('M60 150H460M60 136v28M460 136v28', GREEN, 6)}${line('M460 64V136', GREY, 3, 'stroke-dasharray="8 8"')}${label('多 12', 560, 28, 28, RED)}${label('一样长', 260, 28, 28, GREY)}${line('M700 40q24 60 0 120', GOLD, 5)}${label('共 48', 762, 112, 28, GOLD)}${label('去掉多出的 12，剩下的正好是两个乙', 360, 226)}`,
}

/**
 * The red stroke runs from 150 to 400, the x of the first two points, so it has to follow if they
 * move.
 */
export const timeline: Figure = {
  height: 270,
  content: `${line('M10 130H770', INK, 5)}<path d="M790 130l-24-12v24Z" fill="${INK}"/>${(
    [
      [150, '过去', 'did', GREY],
      [400, '现在', 'do / does', BLUE],
      [650, '将来', 'will do', GREEN],
    ] as const
  )
    .map(
      ([x, name, form, colour]) =>
        `<circle cx="${x}" cy="130" r="15" fill="${colour}"/>${label(name, x, 90, 30)}${label(form, x, 184, 28, colour)}`,
    )
    .join(
      '',
    )}${line('M150 218H400', RED, 6)}<circle cx="400" cy="218" r="10" fill="${RED}"/>${label('have done：从过去连到现在', 330, 258, 26, RED)}`,
}

/**
 * The numbers obey the lens equation with a focal length of 160. The object stands 370 left of the
 * lens, so the image lies 160 * 370 / 210, about 282, to the right at x = 682. An 80 high object
 * gives an image 61 high, hence y = 191. Both dashed rays end there, one through the right focal
 * point and one through the centre, so these values can't be changed separately.
 */
export const lens: Figure = {
  height: 260,
  content: `${line('M0 130H800', GREY, 3)}<path d="M400 10Q452 130 400 250Q348 130 400 10Z" fill="${BLUE}" opacity=".35" stroke="${BLUE}" stroke-width="3"/>${[
    [80, '2f'],
    [240, 'f'],
    [560, 'f'],
    [720, '2f'],
  ]
    .map(
      ([x, name]) =>
        `<circle cx="${x}" cy="130" r="7" fill="${RED}"/>${label(String(name), Number(x), Number(x) > 400 ? 108 : 172, 28)}`,
    )
    .join(
      '',
    )}${arrow(30, 130, 0, -80, GREEN)}${label('物体', 84, 62, 26, GREEN)}${arrow(682, 130, 0, 57, GOLD)}${label('像', 682, 232, 26, GOLD)}${line('M30 50H400L682 191M30 50L682 191', GREY, 2, 'stroke-dasharray="7 7"')}`,
}

/**
 * Highest first: rings puts the first entry on the innermost ring, which makes a peak. The basin
 * reverses a copy, because reversing this array itself would also upset bends.
 */
const heights = ['300', '200', '100']
const rings = (x: number, numbers: string[]) =>
  [28, 56, 84]
    .map(
      (size, index) =>
        `<ellipse cx="${x}" cy="105" rx="${size}" ry="${size * 0.82}" fill="none" stroke="#8a6a3c" stroke-width="3"/>${label(numbers[index], x, 105 - size * 0.82 + 20, 18, '#8a6a3c')}`,
    )
    .join('')
/**
 * A quadratic curve reaches only half way to its control point, so a bend of 70 dips 35 in the
 * middle. Heights fall down the page, so a positive bend points to lower ground and a negative one
 * to higher ground.
 */
const bends = (x: number, bend: number) =>
  heights
    .map((height, index) => {
      const y = 55 + index * 48
      return `${line(`M${x - 84} ${y}Q${x} ${y + bend} ${x + 84} ${y}`, '#8a6a3c', 3)}${label(height, x - 66, y - 8, 18, '#8a6a3c')}`
    })
    .join('')
export const contours: Figure = {
  height: 480,
  content: `${rings(110, heights)}${label('山顶：中间高', 110, 228)}${rings(400, [...heights].reverse())}${label('盆地：中间低', 400, 228)}<g>${[
    330, 470,
  ]
    .map((x) => x + 275)
    .map(
      (x) =>
        `<ellipse cx="${x}" cy="105" rx="40" ry="44" fill="none" stroke="#8a6a3c" stroke-width="3"/>${label('300', x, 112, 18, '#8a6a3c')}`,
    )
    .join(
      '',
    )}${line('M555 40Q675 90 795 40M555 170Q675 120 795 170', '#8a6a3c', 3)}</g>${label('鞍部：两山之间', 675, 228)}<g transform="translate(0 250)">${bends(200, 70)}${label('山脊：向低处凸', 200, 222)}${bends(590, -70)}${label('山谷：向高处凸', 590, 222)}</g>`,
}

export const forces: Figure = {
  height: 210,
  content: `<rect x="250" y="110" width="300" height="14" rx="5" fill="#b98a56"/><rect x="330" y="76" width="140" height="34" rx="5" fill="${BLUE}"/>${arrow(400, 92, 0, 92, RED)}${arrow(400, 92, 0, -72, GREEN)}${text('重力', 424, 190, 26, RED)}${text('支持力', 424, 38, 26, GREEN)}`,
}

/**
 * Dashes of 2 with round caps show as dots. Names are kept between x = 70 and 750 so that they
 * don't run off the edge, while their circles stay in place: the one at 765 has its name at 750.
 */
export const silkRoad: Figure = {
  height: 170,
  content: `${line('M770 110C640 40 560 130 430 80S200 120 30 60', GOLD, 7, 'stroke-dasharray="2 15"')}${(
    [
      [765, 110, '长安'],
      [560, 92, '河西走廊'],
      [400, 74, '敦煌'],
      [220, 98, '西域'],
      [40, 62, '中亚、欧洲'],
    ] as const
  )
    .map(
      ([x, y, name]) =>
        `<circle cx="${x}" cy="${y}" r="11" fill="${RED}"/>${label(name, Math.min(Math.max(x, 70), 750), y + 46)}`,
    )
    .join('')}`,
}
