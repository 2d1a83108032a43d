/*
 * Builds SVG markup as plain strings for illustrated scenes: small objects on a square of 100 and
 * larger set pieces laid out in a space about 750 wide. The set pieces are constants, assembled
 * once while the module loads, so an icon name that can't be found there fails the import. Two
 * functions work on request instead: one places an object or falls back to an icon, the other puts
 * a moon where `sunAt` says. The strings are fragments without an outer document, and since SVG
 * paints in order, the order of pieces inside a string decides what covers what.
 */
import { standing } from '../icons/children'
import { icon, tone } from '../shapes'
import { repeat, sunAt } from './landscape'

/**
 * `x` and `y` are the lower end of the left wisp; the right one starts 18 further right and 2
 * higher. Each rises 31, so with y = 34 the tips end at 3 and 1, just inside the square.
 */
const steam = (x: number, y: number) =>
  `<path d="M${x} ${y}q-7-8 0-16t0-15M${x + 18} ${y - 2}q-7-8 0-16t0-15" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".85"/>`
/**
 * The `id` goes into the markup unchanged and must match the `url(#...)` in the same drawing. Ids
 * count for a whole SVG document, so each drawing below uses names that no other drawing has;
 * reusing one with other colours would make both shapes take the same gradient.
 */
const shine = (id: string, colour: string) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(colour, 0.3)}"/><stop offset="1" stop-color="${tone(colour, -0.12)}"/></linearGradient>`
/**
 * `x` is the middle and `y` the flat lower edge; the bun is 34 wide and 22 high. It is filled with
 * the `dough` gradient, so the drawing around it has to define that id. In the steamer the basket
 * is painted after the buns and hides their lower edges.
 */
const bun = (x: number, y: number) =>
  `<path d="M${x - 17} ${y}q0-22 17-22t17 22Z" fill="url(#dough)"/><path d="M${x - 5} ${y - 17}q5-4 10 0" stroke="#e6d3bd" stroke-width="2" fill="none" stroke-linecap="round"/>`

/** Drawings of objects that have no icon. They stand at the lower edge of a square of 100. */
const drawn: Record<string, string> = {
  steamer: `<defs>${shine('dough', '#fbf1e4')}${shine('bamboo', '#d9a566')}</defs>${steam(40, 34)}${bun(30, 58)}${bun(70, 58)}${bun(50, 62)}<path d="M4 58H96V90Q96 95 90 95H10Q4 95 4 90Z" fill="url(#bamboo)"/><path d="M2 54H98V65H2Z" fill="#e9bd83"/><path d="M4 77H96" stroke="#b98148" stroke-width="3"/>${repeat(5, (band) => `<path d="M${17 + band * 16.5} 66v28" stroke="#b98148" stroke-width="1.6" opacity=".6"/>`)}`,
  zongzi: `<defs>${shine('reed', '#4f9a52')}${shine('fold', '#6fb35f')}</defs><path d="M50 10Q56 10 60 17L96 82Q100 93 88 95H12Q0 93 4 82L40 17Q44 10 50 10Z" fill="url(#reed)"/><path d="M50 10Q56 10 60 17L96 82Q98 88 95 92L34 52Z" fill="url(#fold)"/><path d="M41 22L24 92M47 32L40 94M58 30L76 66" stroke="#3c7f45" stroke-width="2" opacity=".5" stroke-linecap="round"/><path d="M21 51Q50 64 80 53M14 66Q50 82 88 68" fill="none" stroke="#f3dfb4" stroke-width="4" stroke-linecap="round"/><path d="M50 60q-16-12-14 0t14 0q16-12 14 0t-14 0M50 61l-7 15M50 61l8 14" fill="none" stroke="#f3dfb4" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>`,
  'paper-umbrella': `<defs>${shine('oiled', '#e2604b')}</defs><path d="M50 30V88q0 7 7 7t7-7" fill="none" stroke="#9a6a43" stroke-width="4.5" stroke-linecap="round"/><path d="M2 52Q14 12 50 10Q86 12 98 52Q86 46 74 52Q62 46 50 52Q38 46 26 52Q14 46 2 52Z" fill="url(#oiled)"/><path d="M50 10Q30 24 26 52M50 10Q70 24 74 52M50 10V52" fill="none" stroke="#b13f33" stroke-width="2"/><path d="M11 34Q50 20 89 34" fill="none" stroke="#f7cf8a" stroke-width="3"/><path d="M50 4v8" stroke="#9a6a43" stroke-width="5" stroke-linecap="round"/>`,
  'paint-roller': `<defs>${shine('wool', '#58a8e8')}</defs><path d="M84 24h9v22H52v14" fill="none" stroke="#8d97aa" stroke-width="5" stroke-linejoin="round"/><rect x="6" y="12" width="78" height="25" rx="8" fill="url(#wool)"/><path d="M12 18h64" stroke="#fff" stroke-width="3" opacity=".5" stroke-linecap="round"/><rect x="45" y="58" width="14" height="37" rx="6" fill="#ef7d54"/>`,
  fridge: `<defs>${shine('steel', '#e4eef7')}</defs><rect x="20" y="2" width="60" height="91" rx="8" fill="url(#steel)"/><path d="M20 36H80" stroke="#a9bccf" stroke-width="3"/><path d="M28 16v12M28 44v18" stroke="#7f95ad" stroke-width="4" stroke-linecap="round"/><path d="M60 14l0 14M54 17.5l12 7M66 17.5l-12 7" stroke="#6db4ee" stroke-width="2.5" stroke-linecap="round"/><path d="M28 93v3M72 93v3" stroke="#7f95ad" stroke-width="6"/>`,
  'foot-tub': `<defs>${shine('stave', '#c98d55')}</defs>${steam(40, 40)}<ellipse cx="50" cy="54" rx="46" ry="11" fill="#a86e3d"/><ellipse cx="50" cy="55" rx="40" ry="8" fill="#9fd6ee"/><path d="M4 54Q50 76 96 54L89 88Q50 103 11 88Z" fill="url(#stave)"/>${repeat(6, (board) => `<path d="M${18 + board * 13} ${63 - Math.abs(board - 2.5) * 1.4}L${21 + board * 11.6} ${94 - Math.abs(board - 2.5) * 1.2}" stroke="#a86e3d" stroke-width="1.6"/>`)}<path d="M7 68Q50 88 93 68" fill="none" stroke="#e8c27c" stroke-width="4"/>`,
  'mung-soup': `<defs>${shine('bowl', '#f4f7fb')}</defs><ellipse cx="50" cy="50" rx="46" ry="13" fill="#dfe7f0"/><ellipse cx="50" cy="51" rx="40" ry="9.5" fill="#8db45b"/>${repeat(13, (bean) => `<ellipse cx="${22 + ((bean * 17) % 57)}" cy="${47 + ((bean * 5) % 9)}" rx="3.4" ry="2.4" fill="${bean % 2 ? '#5d8c3a' : '#b7d37f'}"/>`)}<path d="M4 50Q8 92 36 93H64Q92 92 96 50Q50 74 4 50Z" fill="url(#bowl)"/><path d="M9 68Q50 90 91 68" fill="none" stroke="#5f9be0" stroke-width="3"/><path d="M36 93h28v3H36Z" fill="#cfd9e5"/>`,
  celadon: `<defs>${shine('glaze', '#8cc4b4')}</defs><ellipse cx="50" cy="34" rx="46" ry="12" fill="#6ea596"/><ellipse cx="50" cy="35" rx="40" ry="8.5" fill="#a9d7c8"/><path d="M4 34Q10 84 38 88H62Q90 84 96 34Q50 58 4 34Z" fill="url(#glaze)"/><path d="M37 88H63L60 95H40Z" fill="#6ea596"/><path d="M64 47l-7 10 9 9-6 11" fill="none" stroke="#e9c25f" stroke-width="2.4" stroke-linejoin="round"/><path d="M16 50q4 18 14 25" fill="none" stroke="#fff" stroke-width="3.5" opacity=".5" stroke-linecap="round"/>`,
}

/**
 * A drawing made here wins over an icon of the same name. The inner viewBox scales the square of
 * 100 to `size`: at size 50, a point at 80 lands 40 from `x`. Other names go to `icon`, which
 * throws if it can't find them.
 */
export const drawObject = (name: string, size: number, x: number, y: number) =>
  drawn[name]
    ? `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 100 100">${drawn[name]}</svg>`
    : icon(name, size, '', x, y)

/**
 * The building stands on y = 434, and its pieces are 2 apart in height. The positions are written
 * as plain numbers, so changing the height of one piece means moving those above it.
 */
export const castleOfBlocks = (() => {
  const [red, blue, yellow, green, wood] = ['#ee6a62', '#5aa2ee', '#f8c64f', '#63bd7d', '#e9b27a']
  const block = (x: number, y: number, width: number, height: number, colour: string) =>
    `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="6" fill="${colour}"/><rect x="${x}" y="${y}" width="${width}" height="10" rx="5" fill="#fff" opacity=".3"/>`
  // `x` and `y` are the left end of the lower edge. The roof is 88 wide and 62 high, the width of
  // a tower block.
  const roof = (x: number, y: number, colour: string) => `<path d="M${x} ${y}l44-62 44 62Z" fill="${colour}"/>`
  // The first colour is the roof, the others are blocks from the bottom up. Blocks are 54 high in
  // steps of 56, so the lowest ends at 380 + 54 = 434. With three blocks the highest begins at 380
  // - 112 = 268, the roof rests at 434 - 168 = 266, and its tip is at 204.
  const tower = (x: number, top: string, ...blocks: string[]) =>
    blocks.map((colour, index) => block(x, 380 - index * 56, 88, 54, colour)).join('') +
    roof(x, 434 - blocks.length * 56, top)
  // The wall between the towers is stacked by hand: the gate begins at 330, the row of three ends
  // at 276 + 52 = 328, the green block ends at 220 + 54 = 274, and its roof rests at 218. The arch
  // has a radius of 49 because its opening runs from 326 to 424.
  return `<ellipse cx="375" cy="438" rx="230" ry="14" opacity=".14"/>${tower(190, red, blue, yellow, green)}${tower(472, blue, red, green, yellow)}
    <path d="M282 434V330H468V434H424a49 49 0 0 0-98 0Z" fill="${wood}"/>${block(282, 276, 58, 52, red)}${block(346, 276, 58, 52, yellow)}${block(410, 276, 58, 52, blue)}${block(331, 220, 88, 54, green)}${roof(331, 218, red)}
    <path d="M375 158V112l42 15-42 15" fill="${yellow}" stroke="${wood}" stroke-width="5" stroke-linejoin="round"/>${block(96, 410, 60, 40, yellow)}${block(600, 404, 44, 44, green)}`
})()

/**
 * The string is painted first and ends at 520, 166, inside the kite's square of 170 that begins at
 * 470, 30. The kite therefore covers the loose end.
 */
export const kiteInSky = `<path d="M236 392Q380 330 520 166" fill="none" stroke="#fff" stroke-width="3"/>${icon('kite', 170, '', 470, 30)}<g transform="translate(110 284) scale(.34)">${standing('boy-light', '#4c9bf5', 0.6).content}</g>`

export const oldTree = (() => {
  // Painted from first to last, so the darker circles at the sides lie behind the lighter ones in
  // the middle.
  const crown: [x: number, y: number, size: number, colour: string][] = [
    [300, 190, 92, '#b9793b'],
    [452, 188, 96, '#b9793b'],
    [240, 236, 70, '#c98a44'],
    [514, 234, 72, '#c07f3c'],
    [376, 130, 104, '#d29a4e'],
    [330, 214, 84, '#d9a558'],
    [428, 220, 80, '#cd9248'],
  ]
  // The light spots are scattered by remainders instead of random numbers, so the tree looks the
  // same in each run. Leaf 6 lies at 250 + 282 % 250 = 282 and 90 + 426 % 170 = 176. The same two
  // formulas appear again in `rotate`, which makes a leaf turn about its own centre; change them
  // together, or the leaves swing away from their places.
  return `<ellipse cx="376" cy="452" rx="170" ry="18" opacity=".16"/><path d="M336 452Q352 380 344 300L288 236M416 452Q400 380 408 300L470 232M344 452Q372 360 376 220" fill="none" stroke="#6b4a38" stroke-width="26" stroke-linecap="round"/><path d="M340 452Q356 372 348 290H404Q396 372 412 452Z" fill="#7a5643"/>${crown.map(([x, y, size, colour]) => `<circle cx="${x}" cy="${y}" r="${size}" fill="${colour}"/>`).join('')}${repeat(26, (leaf) => `<ellipse cx="${250 + ((leaf * 47) % 250)}" cy="${90 + ((leaf * 71) % 170)}" rx="11" ry="6" fill="#fff" opacity=".14" transform="rotate(${leaf * 31} ${250 + ((leaf * 47) % 250)} ${90 + ((leaf * 71) % 170)})"/>`)}<path d="M270 428H482M292 430v26M460 430v26" stroke="#a8744a" stroke-width="13" stroke-linecap="round"/>`
})()

export const waterfall = `<path d="M190 470L214 330 246 236 292 168 340 132 366 150V470Z" fill="#4f8f7c"/><path d="M190 470L214 330 246 236 292 168 316 300 300 470Z" fill="#63a28c"/><path d="M560 470L538 340 512 250 470 176 420 140 390 152V470Z" fill="#458471"/><path d="M560 470L538 340 512 250 470 176 452 310 468 470Z" fill="#3a7664"/><path d="M352 152Q378 140 404 152L430 446H326Z" fill="#eef8fc"/>${repeat(7, (line) => `<path d="M${358 + line * 6.5} 158Q${352 + line * 9} 300 ${338 + line * 13.5} 440" fill="none" stroke="#a8d5e8" stroke-width="3" opacity=".7"/>`)}${repeat(11, (spray) => `<circle cx="${298 + spray * 16}" cy="${448 + (spray % 3) * 7}" r="${20 - (spray % 3) * 4}" fill="#fff" opacity=".85"/>`)}`

export const plumBranch = (() => {
  // Petals are the same circle, moved 11 up and turned about the origin in steps of 72 degrees, so
  // five close the ring. The group must therefore be moved as a whole. A flower reaches 21 times
  // `size` from its middle, about 40 at 1.9.
  const flower = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y}) scale(${size})">${repeat(5, (petal) => `<circle cy="-11" r="10" fill="${petal % 2 ? '#e2536b' : '#d8405b'}" transform="rotate(${petal * 72})"/>`)}<circle r="5" fill="#ffe08a"/></g>`
  // The middle and the scale of each flower, in the order in which `flower` takes them.
  const places: [number, number, number][] = [
    [182, 118, 1.7],
    [262, 196, 1.4],
    [330, 150, 1.8],
    [404, 232, 1.5],
    [472, 176, 1.9],
    [560, 250, 1.5],
    [612, 196, 1.3],
    [118, 190, 1.3],
    [520, 322, 1.2],
  ]
  // The white line is the main branch again, thinner and with each y lowered by 6, so it lies
  // along the upper side. If the curve of the branch changes, this copy has to change too. The
  // branch begins at x = -20 so that its round end stays out of sight.
  return `<path d="M-20 90Q160 130 300 190T640 236M250 172Q300 120 350 132M420 214Q470 300 540 330M130 128Q110 170 116 196" fill="none" stroke="#4c3836" stroke-width="15" stroke-linecap="round"/><path d="M-20 84Q160 124 300 184T640 230" fill="none" stroke="#fff" stroke-width="5" opacity=".85" stroke-linecap="round"/>${places.map((place) => flower(...place)).join('')}`
})()

/**
 * The factors 53 and 97 share no divisor with 750 and 440, so no two of the 60 drops start at the
 * same place. Drop 15 starts at 795 % 750 = 45 and 1455 % 440 = 135. The opacity goes through four
 * steps from 0.3 to 0.66.
 */
export const rain = repeat(
  60,
  (drop) =>
    `<path d="M${(drop * 53) % 750} ${(drop * 97) % 440}l-7 26" stroke="#fff" stroke-width="3" opacity="${0.3 + (drop % 4) * 0.12}" stroke-linecap="round"/>`,
)

/** Draws a large moon with a `figure` in front of it. */
export function largeMoon(seed: number, figure = ''): string {
  // The group is moved to this point, 50 lower, so the circles are drawn around 0, 0. A figure 120
  // wide begins at -60 and is centred across; its middle is 6 below that of the moon, and it fits
  // inside the disc of 140.
  const [x, y] = sunAt(seed)
  return `<g transform="translate(${x} ${y + 50})"><circle r="186" fill="#ffe9b0" opacity=".18"/><circle r="140" fill="#fff2cd"/><circle cx="-66" cy="-40" r="26" fill="#f0dca6"/><circle cx="70" cy="48" r="34" fill="#f0dca6"/><circle cx="48" cy="-78" r="15" fill="#f0dca6"/>${figure && icon(figure, 120, '', -60, -54)}</g>`
}
