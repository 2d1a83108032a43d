/*
 * Draws the layers of memorial halls as separate images in `public/seed/halls`: scenery, building,
 * interior, picture frame, table, stele and a glow. `drawAltars` goes through `styles` and passes
 * each style to the drawing functions, which derive their colours from its wood, floor and light,
 * so the layers of one number match. Backdrops that fill their canvas become JPEG files, and
 * layers with transparent areas become PNG files. Gradients are referred to by short ids, which
 * have to be unique within one picture but may repeat in another.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { lineLotus } from '../lotus'
import { drawing, svg, tone, type Picture } from '../shapes'
import { building, type Timber } from './halls'
import { mixColours, verticalGradient, land, repeat, tree } from './landscape'
import { moods, type Mood, type MoodName } from './moods'

/** Styles for halls: colours of the building, and the landscape around it. */
const styles: (Timber & { mood: MoodName; country: string })[] = [
  { wood: '#a8493a', tiles: '#56636f', floor: '#cfc3b0', light: '#f8e7c2', mood: 'morning', country: 'pines birds' },
  { wood: '#8a5a3a', tiles: '#4b5a58', floor: '#c9c2b4', light: '#ffe9b8', mood: 'spring', country: 'water willows' },
  { wood: '#c23b32', tiles: '#d9a23e', floor: '#e6dcc8', light: '#ffefc4', mood: 'autumn', country: 'trees birds' },
  { wood: '#6d4334', tiles: '#3f4f74', floor: '#b9b6bd', light: '#ffdc8f', mood: 'night', country: 'pines' },
]

/** Y position of the courtyard's upper edge. */
const COURT = 1092

/**
 * Paints from back to front: sky, landscape, trees, courtyard and the path in its middle. The
 * courtyard comes after the trees, so it hides whatever reaches below its upper edge.
 */
function outside({ mood, country, floor }: (typeof styles)[number], seed: number): Picture {
  const { sky, land: hills, night }: Mood = moods[mood]
  // Pulls the stone colours towards the hills so that the ground fits the scenery, much more
  // strongly at night.
  const shade = (colour: string) => mixColours(colour, hills[1], night ? 0.55 : 0.16)
  const stone = verticalGradient(shade(floor), shade(tone(floor, -0.3)))
  const path = verticalGradient(shade(tone(floor, 0.25)), shade(tone(floor, -0.08)))
  const leaf = mixColours(hills[1], night ? '#1c2b3a' : '#5d8f68', 0.35)
  // The trees beside the courtyard follow the words in `country`. Willows win over pines, and a
  // country with neither, such as 'trees birds', gets round trees.
  const grown = country.includes('willows') ? 'willow' : country.includes('pines') ? 'pine' : 'round'
  // The landscape is made for 750 by 500 and enlarged 2.248 times in both directions. Starting at
  // x = -468 centres it, so roughly its part from x = 208 to 542 is visible. It ends at y = 1124,
  // which is 32 below the courtyard's edge, so no gap shows between them. The floor lines spread
  // from steps of 110 to steps of 260, and the distances between the cross lines grow from 52 to
  // 144, which gives the ground its depth.
  return drawing(
    750,
    1624,
    `<defs>${stone.defs}${path.defs}</defs><rect width="750" height="1624" fill="${sky[0]}"/><svg x="-468" y="0" width="1686" height="1124" viewBox="0 0 750 500">${land(mood, seed, country)}</svg>
    ${[-14, 96].map((x, index) => tree(x, COURT + 14, 3.4 - index, tone(leaf, index * 0.1), grown) + tree(750 - x, COURT + 14, 3.2 - index, tone(leaf, index * 0.1), grown)).join('')}
    <path d="M0 ${COURT}H750V1624H0Z" fill="${stone.fill}"/>${repeat(9, (line) => `<path d="M${375 + (line - 4) * 110} ${COURT}L${375 + (line - 4) * 260} 1624" stroke="#000" stroke-width="2" opacity=".09"/>`)}${[26, 78, 168, 312].map((depth) => `<path d="M0 ${COURT + depth}H750" stroke="#000" stroke-width="2" opacity=".09"/>`).join('')}
    <path d="M285 ${COURT}H465L640 1624H110Z" fill="${path.fill}"/><path d="M285 ${COURT}L110 1624M465 ${COURT}L640 1624" stroke="#fff" stroke-width="4" opacity=".35"/><path d="M0 ${COURT + 1}H750" stroke="#fff" stroke-width="3" opacity=".4"/>`,
  )
}

/**
 * Has no background, so the picture stays transparent around the light and can lie over another
 * one.
 */
function glow(): Picture {
  // Eighteen rays at steps of 20 degrees close the circle. Their half-width at the outer end
  // cycles through 18, 30 and 42, which keeps the star from looking regular.
  const rays = repeat(
    18,
    (ray) =>
      `<path d="M0 0L-${18 + (ray % 3) * 12}-900H${18 + (ray % 3) * 12}Z" transform="rotate(${ray * 20 + 7})" fill="url(#r)"/>`,
  )
  // The gradient `r` runs from the bottom of a ray's own box to its top. As rays are drawn upwards
  // before they are turned, they are bright at the centre and fade out at the tip.
  return drawing(
    750,
    1624,
    `<defs><radialGradient id="l"><stop stop-color="#ffe39a" stop-opacity=".95"/><stop offset=".45" stop-color="#ffc65c" stop-opacity=".5"/><stop offset="1" stop-color="#ffb648" stop-opacity="0"/></radialGradient><linearGradient id="r" x1="0" y1="1" x2="0" y2="0"><stop stop-color="#ffe9ad" stop-opacity=".55"/><stop offset="1" stop-color="#ffe9ad" stop-opacity="0"/></linearGradient></defs><g transform="translate(375 900)">${rays}</g><circle cx="375" cy="900" r="560" fill="url(#l)"/>`,
  )
}

/** Draws a part of a hall. The parts have to join without a gap. */
const tier = (timber: Timber, top: number, height: number): Picture =>
  drawing(750, Math.round((height / 630) * 750), `<svg viewBox="60 ${top} 630 ${height}">${building(timber, '')}</svg>`)

/**
 * Mixes the colour half and half with a dark brown before adjusting it by `by`. Floors pass
 * through it too, which keeps the interior in one range of colours.
 */
const darkened = (wood: string, by = 0) => tone(mixColours(wood, '#2a1a14', 0.5), by)
const GOLD = '#c9a05a'

/**
 * The number of rows comes from the height, and the rows are then spread to fill it: a height of
 * 700 gives 10 rows, 68.8 apart. The pattern in a row takes up to 46 units from its top, so it
 * never runs into the next row. A height below 64 leaves only the border.
 */
const lattice = (x: number, y: number, width: number, height: number, colour: string) =>
  `<g fill="none" stroke="${colour}" stroke-width="5"><rect x="${x}" y="${y}" width="${width}" height="${height}"/>${repeat(
    Math.floor(height / 64),
    (row) => {
      const top = y + 6 + row * ((height - 12) / Math.floor(height / 64))
      const middle = x + width / 2
      return `<path d="M${x} ${top + 14}H${middle - 14}V${top + 46}H${x + 14}V${top + 30}H${middle - 30}M${x + width} ${top + 14}H${middle + 14}V${top + 46}H${x + width - 14}V${top + 30}H${middle + 30}"/>`
    },
  )}</g>`

/**
 * The glow refers to the gradient `l`, which isn't defined here, so the lantern only works in a
 * picture that defines one, as `inside` does. `y` is the top of the lantern, and the cord reaches
 * 60 units above it.
 */
const lantern = (x: number, y: number, light: string) =>
  `<g transform="translate(${x} ${y})"><path d="M0-60V0" stroke="#2a1a14" stroke-width="3"/><circle cy="52" r="120" fill="url(#l)" opacity=".5"/><path d="M-34 6h68l10 84h-88Z" fill="${light}" opacity=".92"/><path d="M-12 6l-5 84M12 6l5 84M-39 48h78" stroke="#6d4425" stroke-width="3"/><path d="M-44-4h88l6 12h-100ZM-48 88h96l-8 12h-80Z" fill="#4a2c1c"/><path d="M0 100v46" stroke="#9c3a2c" stroke-width="5"/></g>`

/**
 * The order matters for the light: the glow lies over the wall panel, the lattices over the glow,
 * and the dark gradient `d` comes after the lanterns to dim the upper part of the room with them.
 */
function inside({ wood, floor, light }: Timber): Picture {
  const panel = verticalGradient(darkened(wood, -0.3), darkened(wood, 0.05))
  const ground = verticalGradient(mixColours(darkened(floor, -0.45), darkened(wood), 0.4), darkened(floor, -0.75))
  const bar = darkened(wood, -0.5)
  // Wall and floor overlap around y = 1080, and the skirting board from 1060 to 1082 covers their
  // seam. The two lattices mirror each other: the left one ends at 126, the right one starts at
  // 624, and together these make 750.
  return drawing(
    750,
    1624,
    `<defs>${panel.defs}${ground.defs}<radialGradient id="l"><stop stop-color="${light}" stop-opacity=".62"/><stop offset=".5" stop-color="${light}" stop-opacity=".2"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient><linearGradient id="d" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#140c0a" stop-opacity=".7"/><stop offset="1" stop-color="#140c0a" stop-opacity="0"/></linearGradient></defs>
    <rect width="750" height="1624" fill="${panel.fill}"/>${repeat(6, (board) => `<path d="M${board * 150} 0V1080" stroke="${bar}" stroke-width="4" opacity=".6"/><path d="M${board * 150 + 4} 0V1080" stroke="${darkened(wood, 0.2)}" stroke-width="2" opacity=".35"/>`)}
    <rect x="150" y="270" width="450" height="700" rx="8" fill="${darkened(wood, 0.12)}"/><rect x="150" y="270" width="450" height="700" rx="8" fill="none" stroke="${GOLD}" stroke-width="4" opacity=".55"/><rect x="166" y="286" width="418" height="668" rx="4" fill="none" stroke="${GOLD}" stroke-width="2" opacity=".4"/>
    <circle cx="375" cy="610" r="470" fill="url(#l)"/>${lattice(14, 270, 112, 700, bar)}${lattice(624, 270, 112, 700, bar)}
    <rect width="750" height="176" fill="${darkened(wood, -0.45)}"/><path d="M0 176H750" stroke="${GOLD}" stroke-width="5" opacity=".6"/><path d="M0 128H750" stroke="${GOLD}" stroke-width="2" opacity=".4"/>${repeat(9, (bracket) => `<path d="M${bracket * 94 - 24} 176h46l-9 18h-28ZM${bracket * 94 - 34} 156h66l-8 20h-50Z" fill="${darkened(wood, -0.2)}" stroke="${GOLD}" stroke-opacity=".35" stroke-width="2"/>`)}
    ${lantern(72, 152, light)}${lantern(678, 152, light)}<rect width="750" height="420" fill="url(#d)"/>
    <rect y="1076" width="750" height="548" fill="${ground.fill}"/><path d="M0 1060H750V1082H0Z" fill="${darkened(wood, -0.35)}"/>${repeat(7, (line) => `<path d="M${375 + (line - 3) * 130} 1082L${375 + (line - 3) * 330} 1624" stroke="#000" stroke-width="3" opacity=".28"/>`)}<path d="M0 1180H750M0 1330H750M0 1540H750" stroke="#000" stroke-width="3" opacity=".22"/><ellipse cx="375" cy="1120" rx="360" ry="90" fill="url(#l)" opacity=".5"/>`,
  )
}

function frame({ wood }: Timber): Picture {
  // Has no stroke colour of its own and takes it from the group around it. It is drawn for the
  // upper left corner only.
  const corner = '<path d="M6 62V6H62M6 44H26V26H44V6" fill="none" stroke-width="4"/>'
  // The even-odd rule turns the inner rectangle into a hole of 264 by 364, so whatever lies behind
  // the frame shows through. The corner is repeated by mirroring: odd turns go to the right, turns
  // above 1 to the bottom, so turn 3 sits at 348, 448 with both scales negative.
  return drawing(
    360,
    460,
    `<defs><linearGradient id="w" x2="1" y2="1"><stop stop-color="${darkened(wood, 0.22)}"/><stop offset=".5" stop-color="${darkened(wood, -0.25)}"/><stop offset="1" stop-color="${darkened(wood, -0.5)}"/></linearGradient><linearGradient id="o" x2="1" y2="1"><stop stop-color="#f0d69a"/><stop offset=".5" stop-color="${GOLD}"/><stop offset="1" stop-color="#86602a"/></linearGradient></defs>
    <path fill-rule="evenodd" d="M8 0H352Q360 0 360 8V452Q360 460 352 460H8Q0 460 0 452V8Q0 0 8 0ZM48 48V412H312V48Z" fill="url(#w)"/><rect x="3" y="3" width="354" height="454" rx="6" fill="none" stroke="url(#o)" stroke-width="4"/><rect x="44" y="44" width="272" height="372" fill="none" stroke="url(#o)" stroke-width="8"/>
    <g stroke="url(#o)" opacity=".9">${[0, 1, 2, 3].map((turn) => `<g transform="translate(${turn % 2 ? 348 : 12} ${turn > 1 ? 448 : 12}) scale(${turn % 2 ? -0.5 : 0.5} ${turn > 1 ? -0.5 : 0.5})">${corner}</g>`).join('')}</g>`,
  )
}

function table({ wood }: Timber): Picture {
  const [top, front] = [
    verticalGradient(darkened(wood, -0.2), darkened(wood, 0.08)),
    verticalGradient(darkened(wood, -0.05), darkened(wood, -0.55)),
  ]
  // The top is a trapezoid, 638 wide at the back and 750 at the front, so the table is seen
  // slightly from above. The cloth hangs from the front edge, and its point at x = 375 is the
  // middle on which the lotus is placed too. The side panels at 52 and 592 are mirrored about the
  // same line.
  return drawing(
    750,
    600,
    `<defs>${top.defs}${front.defs}<radialGradient id="s" cy=".9"><stop stop-color="#ffdfa4" stop-opacity=".3"/><stop offset="1" stop-color="#ffdfa4" stop-opacity="0"/></radialGradient></defs><path d="M56 0H694L750 356H0Z" fill="${top.fill}"/><path d="M56 0H694L750 356H0Z" fill="url(#s)"/><path d="M70 12H680L726 336H24Z" fill="none" stroke="${GOLD}" stroke-width="3" opacity=".35"/>
    <path d="M0 356H750V384H0Z" fill="${darkened(wood, 0.2)}"/><path d="M0 358H750" stroke="${GOLD}" stroke-width="4" opacity=".6"/><path d="M0 384H750" stroke="#000" stroke-width="4" opacity=".35"/><rect x="26" y="386" width="698" height="214" fill="${front.fill}"/>
    <path d="M190 384H560V540L375 590L190 540Z" fill="#7e2420"/><path d="M204 384V530L375 576L546 530V384" fill="none" stroke="${GOLD}" stroke-width="4"/><g transform="translate(375 498)">${lineLotus(GOLD)}</g>
    ${[52, 592].map((x) => `<g fill="none" stroke="${GOLD}" stroke-width="3" opacity=".5"><rect x="${x}" y="410" width="106" height="150" rx="4"/><path d="M${x + 18} 486v-30h28v48h-28M${x + 88} 486v-30h-28v48h28"/></g>`).join('')}`,
  )
}

function stele({ floor, wood }: Timber): Picture {
  // Half of the colour comes from the floor, so the stone suits its hall without matching the
  // ground exactly.
  const stone = mixColours(floor, '#8d8a86', 0.5)
  const [body, foot] = [
    verticalGradient(tone(stone, 0.1), tone(stone, -0.42)),
    verticalGradient(tone(stone, -0.12), tone(stone, -0.55)),
  ]
  const cloud =
    '<path d="M0 30h92M10 30a18 18 0 0 1 4-34 26 26 0 0 1 48 4 18 18 0 0 1 26 16" fill="none" stroke-width="4" stroke-linecap="round"/>'
  // The second cloud is flipped with a negative x scale. As 112 and 308 add up to the width of
  // 420, the two mirror each other about the tablet's centre at 210. The foot starts at 610, 2
  // units above the end of the body, to avoid a gap.
  return drawing(
    420,
    720,
    `<defs>${body.defs}${foot.defs}</defs><path d="M66 120Q210-50 354 120V612H66Z" fill="${body.fill}"/><path d="M90 134Q210 0 330 134V592H90Z" fill="none" stroke="${tone(stone, 0.36)}" stroke-width="4" opacity=".8"/><g stroke="${tone(stone, 0.34)}" opacity=".8"><g transform="translate(112 96)">${cloud}</g><g transform="translate(308 96) scale(-1 1)">${cloud}</g></g>
    <rect x="152" y="160" width="116" height="410" rx="4" fill="${darkened(wood, -0.35)}"/><rect x="160" y="168" width="100" height="394" rx="2" fill="none" stroke="${GOLD}" stroke-width="3"/><path d="M34 610H386V646H34Z" fill="${foot.fill}"/><path d="M10 646H410L420 720H0Z" fill="${foot.fill}"/><path d="M34 612H386M10 648H410" stroke="${tone(stone, 0.3)}" stroke-width="3" opacity=".7"/>`,
  )
}

export async function drawAltars() {
  // The extension decides the format. JPEG has no transparency, so such pictures are flattened
  // first; a layer that has to show what lies behind it needs a `.png` path. The palette limits
  // PNG files to 256 colours to keep them small.
  const save = async (path: string, picture: Picture) => {
    const drawn = sharp(svg(picture))
    if (path.endsWith('.jpg'))
      await drawn
        .flatten()
        .jpeg({ quality: 78, mozjpeg: true })
        .toFile('public/seed/' + path)
    else await drawn.png({ palette: true, quality: 90 }).toFile('public/seed/' + path)
  }
  mkdirSync('public/seed/halls', { recursive: true })
  // Saved once without a number, since its colours don't depend on a style.
  await save('halls/glow.png', glow())
  for (const [index, style] of styles.entries()) {
    // The position in `styles` becomes the number in the file names, so a new style belongs at the
    // end; inserted earlier, it would change the numbers of those after it.
    const number = index + 1
    // Gives the landscapes different but repeatable seeds: 2, 9, 16 and 23.
    await save(`halls/outside-${number}.jpg`, outside(style, index * 7 + 2))
    // The whole building covers y from 92 to 458. The three parts below cut the same range at 232
    // and 274 without gaps: 140 + 42 + 184 = 366. In pixels they are 167, 50 and 219 high, which
    // again adds up to the 436 of the whole. Moving one cut means changing both of its neighbours.
    await save(`halls/hall-${number}.png`, tier(style, 92, 366))
    await save(`halls/roof-${number}.png`, tier(style, 92, 140))
    await save(`halls/name-${number}.png`, tier(style, 232, 42))
    await save(`halls/base-${number}.png`, tier(style, 274, 184))
    await save(`halls/inside-${number}.jpg`, inside(style))
    await save(`halls/frame-${number}.png`, frame(style))
    await save(`halls/table-${number}.png`, table(style))
    await save(`halls/stele-${number}.png`, stele(style))
  }
}
