/*
 * Draws the offerings as square pictures and maps each to a file named after its key. Some are a
 * single emoji, some a heap of three icons, and the rest are SVG drawings put together by the
 * functions below. Those functions are hoisted, but the constants they read are not: offerings
 * calls them while the module loads, so GOLD, turned, dish and stems have to be declared above it.
 * Shapes are painted in the order they stand in each string, with later ones covering earlier
 * ones.
 */
import { building } from '../scenes/halls'
import { drawing, emoji, icon, tone, type Picture } from '../shapes'

/**
 * The drawings below use coordinates made for a 240 square, so a new size here would change the
 * canvas but not their shapes.
 */
const SIZE = 240
const GOLD = '#e9b44c'

/**
 * Rotates copies about the origin, so callers draw around 0,0 and move the result with an outer
 * group. The first copy stands at from degrees: a count of 3 from 60 gives 60, 180 and 300.
 */
const turned = (count: number, draw: (index: number) => string, from = 0) =>
  Array.from(
    { length: count },
    (_, index) => `<g transform="rotate(${from + (index * 360) / count})">${draw(index)}</g>`,
  ).join('')
/**
 * Shared by fish() and chicken(), which put it before the food so that the food lies on it. The
 * grey ellipse 8 lower shows as the thickness of the plate.
 */
const dish = `<ellipse cx="120" cy="176" rx="116" ry="44" fill="#d5dbe4"/><ellipse cx="120" cy="168" rx="116" ry="44" fill="#fff"/><ellipse cx="120" cy="168" rx="96" ry="33" fill="#edf1f6"/><ellipse cx="120" cy="168" rx="106" ry="39" fill="none" stroke="#6f95c4" stroke-width="2.5"/>`
/**
 * The three stems end near 66,120, 120,120 and 178,126. Both bouquets place their blooms around
 * these points and paint them afterwards, which hides the ends.
 */
const stems = `<path d="M120 236Q116 180 120 120M120 226Q70 190 66 120M122 226Q172 186 178 126" fill="none" stroke="#5c8f55" stroke-width="7"/><path d="M118 206q-40 2-52-24q38-8 52 24ZM124 200q36 6 54-18q-34-14-54 18Z" fill="#6fa565"/>`

/**
 * A key becomes the file name, so renaming one changes the path that the app has to ask for. The
 * house is fitted by its viewBox: 646 units across 240 give a scale of about 0.37, so it is some
 * 136 high and centred in the 200 available.
 */
const offerings: Record<string, Picture> = {
  apples: heap('red-apple'),
  oranges: heap('tangerine'),
  peaches: heap('peach'),
  grapes: emoji('grapes', SIZE),
  bananas: emoji('banana', SIZE),
  pineapple: emoji('pineapple', SIZE),
  rice: emoji('cooked-rice', SIZE),
  dumplings: heap('dumpling'),
  cakes: heap('moon-cake'),
  fish: fish(),
  chicken: chicken(),
  chrysanthemum: chrysanthemums(),
  lilies: lilies(),
  lotus: emoji('lotus', SIZE),
  tea: tea(),
  wine: emoji('sake', SIZE),
  paper: paper(),
  ingots: ingots(),
  'paper-lotus': paperLotus(),
  clothes: robe(),
  house: drawing(
    SIZE,
    SIZE,
    `<svg y="20" width="${SIZE}" height="200" viewBox="52 92 646 366">${building({ wood: '#d8695a', tiles: '#5b8fb0', floor: '#f3e6cf', light: '#fff3cf' }, '')}</svg>`,
  ),
  car: emoji('automobile', SIZE),
  phone: emoji('mobile-phone', SIZE),
}

/**
 * Turns a key such as apples into /seed/offerings/apples.png. The two payment icons stay outside
 * offerings because their paths follow another pattern.
 */
export default {
  ...Object.fromEntries(Object.entries(offerings).map(([name, picture]) => [`/seed/offerings/${name}.png`, picture])),
  '/pages-kvr/static/pay/coins.png': emoji('coin', 96),
  '/pages-kvr/static/pay/voucher.png': emoji('admission-tickets', 96),
} satisfies Record<string, Picture>

function heap(name: string): Picture {
  // Two icons side by side overlap by 12, from 2 to 126 and from 114 to 238. The third is centred
  // above them and painted first, so the lower two stand in front of it.
  return drawing(SIZE, SIZE, icon(name, 124, '', 58, 12) + icon(name, 124, '', 2, 104) + icon(name, 124, '', 114, 104))
}

function fish(): Picture {
  // Fifteen small arcs fill a grid of five columns and three rows on the flank.
  const scales = Array.from({ length: 15 }, (_, index) => {
    // The remainder gives the column and the quotient the row: index 7 is column 2, row 1, which
    // puts it at 132,146.
    const [x, y] = [96 + (index % 5) * 18, 132 + Math.floor(index / 5) * 14]
    return `<path d="M${x} ${y}q8 6 0 13" fill="none" stroke="#7d8c9c" stroke-width="2"/>`
  })
  // The tail precedes the body, which covers where they join. Scales, gill and eye need the body
  // beneath them, and the garnish goes over everything.
  return drawing(
    SIZE,
    SIZE,
    `<defs><linearGradient id="f" x2="0" y2="1"><stop stop-color="#8797a8"/><stop offset=".55" stop-color="#c9d3dc"/><stop offset="1" stop-color="#f3f1ea"/></linearGradient></defs>${dish}
    <path d="M188 146l42-28q-8 30 0 58Z" fill="#8797a8"/><path d="M18 152C44 104 148 96 200 148C150 196 48 192 18 152Z" fill="url(#f)"/><path d="M104 114q26-22 56 6Z" fill="#76879a"/>${scales.join('')}
    <path d="M72 122q16 28 0 60" fill="none" stroke="#76879a" stroke-width="3"/><circle cx="48" cy="146" r="8" fill="#fff"/><circle cx="47" cy="146" r="4.5" fill="#27303b"/>
    <g fill="none" stroke-width="5" stroke-linecap="round"><path d="M92 128l44 34M110 118l50 36M140 118l-30 50" stroke="#5fa55a"/><path d="M126 122l28 40M98 160l40-34" stroke="#d8493a"/></g>`,
  )
}

function chicken(): Picture {
  // The leg comes before the body so that its joint is hidden. The five leaves reach 22 to either
  // side of their x and are at most 38 apart, so they overlap into one garnish along the lower
  // edge.
  return drawing(
    SIZE,
    SIZE,
    `<defs><radialGradient id="c" cx=".4" cy=".25" r=".9"><stop stop-color="#ffe6a0"/><stop offset=".6" stop-color="#eeb552"/><stop offset="1" stop-color="#c98330"/></radialGradient></defs>${dish}
    <path d="M170 128q34-6 46-30l8 8q-6 36-44 46Z" fill="#e0a043"/><circle cx="220" cy="98" r="9" fill="#fff3dc"/><circle cx="228" cy="108" r="8" fill="#fff3dc"/>
    <path d="M28 158C26 92 82 56 130 64C184 72 208 116 196 158C170 190 60 190 28 158Z" fill="url(#c)"/><path d="M84 104Q138 92 164 128Q132 124 122 150Q92 146 84 104Z" fill="#f4c666" stroke="#cf9440" stroke-width="3" stroke-linejoin="round"/>
    <path d="M54 104q20-24 48-26" fill="none" stroke="#fff6d8" stroke-width="7" stroke-linecap="round" opacity=".8"/>
    ${[40, 74, 112, 150, 186].map((x) => `<path d="M${x} 186q-12-12-22-4q8 14 22 4q14 10 22-4q-12-8-22 4Z" fill="#62a35c"/>`).join('')}`,
  )
}

function chrysanthemums(): Picture {
  // Passing count as the starting angle as well turns each ring differently, 20 degrees for 20
  // petals and 17 for 17, so petals of neighbouring rings don't all line up. A petal's inner end
  // touches the centre and its tip reaches length.
  const ring = (count: number, length: number, colour: string) =>
    turned(
      count,
      () =>
        `<ellipse cy="${-length / 2}" rx="${length * 0.15}" ry="${length / 2}" fill="${colour}" stroke="#d9dccb" stroke-width="1.2"/>`,
      count,
    )
  // Rings go from long to short, because each shorter one must lie on top of the last. At scale
  // 1.05 the outer ring reaches 63 from the centre, which still fits above y 70.
  const bloom = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y}) scale(${size})">${ring(20, 60, '#f4f5ea')}${ring(17, 48, '#fbfbf4')}${ring(13, 35, '#fffffb')}${ring(9, 22, '#f7f3c9')}<circle r="8" fill="#e6d27a"/></g>`
  // The middle bloom is the largest and comes last, in front of the other two.
  return drawing(SIZE, SIZE, stems + bloom(66, 104, 0.86) + bloom(178, 108, 0.82) + bloom(122, 70, 1.05))
}

function lilies(): Picture {
  // The petal points up from the origin, with its tip at -length; the vein stops at 80 percent of
  // that.
  const petal = (length: number, colour: string) =>
    `<path d="M0 0C${-length * 0.36} ${-length * 0.4} ${-length * 0.2} ${-length * 0.8} 0 ${-length}C${length * 0.2} ${-length * 0.8} ${length * 0.36} ${-length * 0.4} 0 0Z" fill="${colour}" stroke="#dfe3da" stroke-width="1.5"/><path d="M0 -8V${-length * 0.8}" stroke="#cfe0b8" stroke-width="3" stroke-linecap="round"/>`
  // Three petals stand at 0, 120 and 240 degrees, and three slightly shorter ones in front at 60,
  // 180 and 300. The six stamens start at 30, so they fall in the gaps.
  const bloom = (x: number, y: number, size: number, turn: number) =>
    `<g transform="translate(${x} ${y}) scale(${size}) rotate(${turn})">${turned(3, () => petal(72, '#f3f4ee'))}${turned(3, () => petal(68, '#ffffff'), 60)}${turned(6, () => `<path d="M0 0V-26" stroke="#a9c27e" stroke-width="2.5"/><ellipse cy="-28" rx="5" ry="3" fill="#c9772e"/>`, 30)}</g>`
  return drawing(SIZE, SIZE, stems + bloom(66, 112, 0.8, 12) + bloom(178, 116, 0.78, -14) + bloom(122, 74, 1, 0))
}

function tea(): Picture {
  // The lid is painted over the tea, leaving a strip of it visible at the rim. Gradient t names no
  // end points and therefore runs from left to right.
  return drawing(
    SIZE,
    SIZE,
    `<defs><linearGradient id="t"><stop stop-color="#dfe7f0"/><stop offset=".35" stop-color="#fff"/><stop offset="1" stop-color="#c9d5e2"/></linearGradient></defs>
    <ellipse cx="120" cy="206" rx="92" ry="20" fill="#c3cfdd"/><ellipse cx="120" cy="200" rx="92" ry="20" fill="url(#t)"/><path d="M84 184h72l-8 18H92Z" fill="#d4deea"/>
    <path d="M42 100h156q-6 86-60 92h-36Q48 186 42 100Z" fill="url(#t)"/><ellipse cx="120" cy="100" rx="78" ry="17" fill="#b9823f"/><path d="M48 96Q64 56 120 54Q176 56 192 96Q120 116 48 96Z" fill="url(#t)"/><ellipse cx="120" cy="52" rx="19" ry="9" fill="#fff" stroke="#6f95c4" stroke-width="3"/>
    <g fill="none" stroke="#4f7db4" stroke-width="4" stroke-linecap="round"><path d="M66 146q18-18 30 0t30 0t30 0t22-6M72 84q44 14 96 0"/><path d="M104 166q16-12 32 0"/></g>`,
  )
}

function paper(): Picture {
  // Each sheet lies 5 higher than the one before, from y 70 up to 40. Odd sheets shift 4 to the
  // right and change colour, which keeps the edges apart.
  const sheets = Array.from(
    { length: 7 },
    (_, sheet) =>
      `<rect x="${36 + (sheet % 2) * 4}" y="${70 - sheet * 5}" width="164" height="140" rx="3" fill="${sheet % 2 ? '#f0cd6b' : '#e6bd55'}"/>`,
  )
  // The top sheet ends at y 178 and the lowest at 210, so the stack shows below it.
  return drawing(
    SIZE,
    SIZE,
    `${sheets.join('')}<rect x="36" y="38" width="164" height="140" rx="3" fill="#f8dd85"/><rect x="82" y="72" width="72" height="72" fill="#d8493a"/><rect x="90" y="80" width="56" height="56" fill="${GOLD}"/><path d="M100 94h36M100 108h36M100 122h36" stroke="#b97f25" stroke-width="4"/><path d="M36 158h164v12H36Z" fill="#c23b32"/><path d="M118 164q-30-18-34 2q6 14 34-2q28 16 36 2q-6-20-36-2Z" fill="#dc5546"/>`,
  )
}

function ingots(): Picture {
  // An ingot is 124 wide from its own origin, so x 58 centres the upper one on 120. Its fills
  // refer to gradient i, which the drawing below has to define.
  const ingot = (x: number, y: number) =>
    `<g transform="translate(${x} ${y})"><path d="M0 20Q16 34 34 34H90Q108 34 124 20Q116 76 96 84H28Q8 76 0 20Z" fill="url(#i)"/><ellipse cx="62" cy="34" rx="40" ry="13" fill="#d99a2b"/><path d="M26 32Q32 2 62 2T98 32Q62 48 26 32Z" fill="url(#i)"/><path d="M40 20q8-10 20-11" fill="none" stroke="#fff6cf" stroke-width="5" stroke-linecap="round"/></g>`
  return drawing(
    SIZE,
    SIZE,
    `<defs><linearGradient id="i" x2=".6" y2="1"><stop stop-color="#ffe793"/><stop offset=".5" stop-color="#f3bd45"/><stop offset="1" stop-color="#c9821f"/></linearGradient></defs>${ingot(58, 38)}${ingot(0, 118)}${ingot(116, 118)}`,
  )
}

function paperLotus(): Picture {
  // Petals are kites turned about 120,186, widest halfway up. For length 148 the tip is at y 38
  // and the sides lie about 35.5 from the middle. The second path shades the right half as a fold.
  const row = (angles: number[], length: number, colour: string) =>
    angles
      .map(
        (angle) =>
          `<path transform="rotate(${angle} 120 186)" d="M120 186L${120 - length * 0.24} ${186 - length * 0.5}L120 ${186 - length}L${120 + length * 0.24} ${186 - length * 0.5}Z" fill="${colour}" stroke="${tone(colour, -0.16)}" stroke-width="2"/><path transform="rotate(${angle} 120 186)" d="M120 186V${186 - length}L${120 + length * 0.24} ${186 - length * 0.5}Z" fill="#000" opacity=".08"/>`,
      )
      .join('')
  // Rows run from back to front. Within the pink row the upright petal comes last, and the orange
  // row's angles fall between the pink ones.
  return drawing(
    SIZE,
    SIZE,
    `${row([-84, 84, -66, 66], 112, '#6fa565')}${row([-52, 52, -26, 26, 0], 148, '#f0a5a0')}${row([-64, 64, -38, 38, -13, 13], 122, '#f6c46a')}${row([-50, 50, -25, 25, 0], 92, '#fbe08e')}`,
  )
}

function robe(): Picture {
  // The fold lines and the belt derive their shades from this, so one change recolours the whole
  // robe.
  const blue = '#41689b'
  return drawing(
    SIZE,
    SIZE,
    `<path d="M88 20L6 86L30 134L66 112V136L40 226H200L174 136V112L210 134L234 86L152 20Z" fill="${blue}"/><path d="M6 86L30 134L44 125L20 75ZM234 86L210 134L196 125L220 75ZM45 208L40 226H200L195 208Z" fill="${GOLD}"/>
    <path d="M66 112V78M174 112V78M92 148L76 208M148 148L164 208M120 148V208" stroke="${tone(blue, -0.3)}" stroke-width="4" stroke-linecap="round"/><path d="M88 20L136 118M152 20L104 104" fill="none" stroke="#fff" stroke-width="16"/><path d="M88 20L136 118M152 20L104 104" fill="none" stroke="${GOLD}" stroke-width="5"/><path d="M66 116H174V138H66Z" fill="${tone(blue, -0.4)}"/><path d="M112 112h16v30h-16Z" fill="${GOLD}"/>`,
  )
}
