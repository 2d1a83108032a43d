/*
 * Composes pictures of memorial days and public memorial halls from SVG fragments and saves them
 * as JPEG files. Most pictures start with a landscape from `land`, and the helpers here add
 * flowers, a stone ledge, lamps or a monument in front of it. The fragments are plain strings in
 * shared canvas coordinates, so joining them sets the painting order. They are put together when
 * the module loads, while `drawRites` only wraps, renders and saves them.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { hall } from './scenes/halls'
import { mixColours, verticalGradient, HEIGHT, land, repeat, WIDTH } from './scenes/landscape'
import { moods, type MoodName } from './scenes/moods'
import { objectWithShadow } from './scenes/rooms'
import { drawing, svg, tone } from './shapes'

/**
 * `x` and `y` mark the foot of the bunch, which grows upwards from there. The bunch is designed at
 * size 90, so a size of 104 scales it by about 1.16. The shadow lies outside the scaled group and
 * takes its measures from `size` directly, with a half-width of 57.2 in this case.
 */
function chrysanthemums(x: number, y: number, size: number): string {
  // Both rings close exactly: 16 petals at 22.5 degrees and 10 at 36 degrees make 360. The extra
  // 12 degrees turn the inner ring so that its first petal doesn't cover one behind it.
  const bloom = (dx: number, dy: number, width: number, heart: string) =>
    `<g transform="translate(${dx} ${dy}) scale(${width})">${repeat(16, (petal) => `<ellipse rx="3.4" ry="11" cy="-12" transform="rotate(${petal * 22.5})" fill="${petal % 2 ? '#fff' : '#eeeade'}"/>`)}${repeat(10, (petal) => `<ellipse rx="2.8" ry="7" cy="-6" transform="rotate(${petal * 36 + 12})" fill="#fffdf4"/>`)}<circle r="4.5" fill="${heart}"/></g>`
  // Five leaves at steps of 45 degrees run from -180 to 0, which spreads them over the upper half
  // only, since negative angles turn upwards in SVG.
  const leaves = repeat(
    5,
    (leaf) =>
      `<path d="M0 0Q16-10 34 0Q16 9 0 0Z" transform="translate(0 -8) rotate(${-180 + leaf * 45})" fill="${leaf % 2 ? '#5f8d68' : '#4b7a58'}"/>`,
  )
  return `<ellipse cx="${x}" cy="${y}" rx="${size * 0.55}" ry="${size * 0.08}" fill="#2b2233" opacity=".2"/><g transform="translate(${x} ${y}) scale(${size / 90})">${leaves}${bloom(-22, -24, 0.9, '#e3c565')}${bloom(23, -22, 0.85, '#e3c565')}${bloom(0, -40, 1.05, '#d9b24a')}</g>`
}

/**
 * The things share the base line y = 462, a little below the ledge's upper edge at 428, so they
 * seem to stand on it. The name 'flowers' is handled here; other names are passed on to
 * `objectWithShadow`.
 */
function ledge(mood: MoodName, things: [name: string, x: number, size: number][]): string {
  const stone = verticalGradient(
    mixColours('#e4dccd', moods[mood].land[1], 0.12),
    mixColours('#b4aa99', moods[mood].land[1], 0.25),
  )
  return `<defs>${stone.defs}</defs><rect y="428" width="${WIDTH}" height="${HEIGHT - 428}" fill="${stone.fill}"/><path d="M0 429H${WIDTH}" stroke="#fff" stroke-width="3" opacity=".5"/>${things.map(([name, x, size]) => (name === 'flowers' ? chrysanthemums(x, 462, size) : objectWithShadow(name, x, 462, size))).join('')}`
}

/**
 * The string is built once and used in two pictures. Lamps come in order from far to near, so
 * nearer ones are painted over those behind.
 */
const lamps = repeat(17, (lamp) => {
  const near = lamp / 16
  // Stepping by 211 and wrapping at 690 scatters the lamps without randomness: x starts with 30,
  // 241, 452, 663, 184. The exponent puts distant lamps closer together: y runs from 362 to 474,
  // and the middle lamp lies at about 407, not 418.
  const [x, y] = [30 + ((lamp * 211) % 690), 362 + near ** 1.3 * 112]
  const petal = (turn: number, colour: string) =>
    `<path d="M0 2Q-9-12 0-26Q9-12 0 2Z" transform="rotate(${turn})" fill="${colour}"/>`
  return `<g transform="translate(${x} ${y}) scale(${0.45 + near * 0.95})"><circle cy="-12" r="40" fill="#ffc873" opacity=".16"/><circle cy="-12" r="22" fill="#ffd98f" opacity=".28"/>${[-72, 72].map((turn) => petal(turn, '#e99aa6')).join('')}${[-42, 42].map((turn) => petal(turn, '#f3b4bb')).join('')}<path d="M0-34Q7-24 0-16Q-7-24 0-34Z" fill="#fff3c0"/>${[-16, 16].map((turn) => petal(turn, '#fbd3d3')).join('')}<path d="M-26 4Q0 12 26 4" stroke="#ffdf9f" stroke-width="2" fill="none" opacity=".6"/></g>`
})

/**
 * The steps are symmetrical about x = 375. Flowers or candles placed in front, such as at 290 and
 * 460, keep the same middle.
 */
function monument(mood: MoodName): string {
  const stone = verticalGradient(
    mixColours('#f7f3ea', moods[mood].sky[0], 0.15),
    mixColours('#c2b8a8', moods[mood].land[1], 0.2),
  )
  return `<defs>${stone.defs}</defs><path d="M346 92L375 66L404 92V96H346ZM340 96H410L416 336H334Z" fill="${stone.fill}"/><rect x="362" y="120" width="26" height="190" rx="3" fill="#c79a3f" opacity=".75"/><path d="M296 336H454V384H296Z" fill="${stone.fill}"/><path d="M250 384H500V408H250ZM196 408H554V432H196Z" fill="${stone.fill}"/><path d="M296 336H454M250 384H500M196 408H554" stroke="#fff" stroke-width="3" opacity=".6"/>`
}

function stele(mood: MoodName): string {
  const stone = verticalGradient(
    mixColours('#8b8f93', moods[mood].land[1], 0.15),
    mixColours('#4e5458', moods[mood].land[1], 0.2),
  )
  return `<defs>${stone.defs}</defs><path d="M300 424V180Q375 90 450 180V424Z" fill="${stone.fill}"/><path d="M318 414V190Q375 122 432 190V414Z" fill="none" stroke="${tone('#8b8f93', 0.35)}" stroke-width="3"/><rect x="356" y="200" width="38" height="180" rx="3" fill="#d8b36a" opacity=".7"/><path d="M270 424H480V440H270Z" fill="${stone.fill}"/>`
}

/** Pictures of memorial days in `public/seed/rites`. */
const days = {
  'new-year': hall('night', 5, '', 'burner'),
  'clear-bright':
    land('spring', 31, 'water bridge willows') +
    ledge('spring', [
      ['flowers', 250, 104],
      ['candle', 500, 92],
    ]),
  lanterns: land('night', 12, 'water pavilion') + lamps,
  'double-ninth':
    land('autumn', 18, 'pagoda trees birds') +
    ledge('autumn', [
      ['flowers', 250, 104],
      ['sake', 520, 92],
    ]),
  'winter-clothes':
    land('dusk', 9, 'village pines') +
    ledge('dusk', [
      ['candle', 260, 92],
      ['coat', 490, 104],
    ]),
  solstice:
    land('winter', 24, 'pagoda pines') +
    ledge('winter', [
      ['steaming-bowl', 250, 96],
      ['candle', 500, 92],
    ]),
  'own-day':
    land('morning', 27, 'pines birds') +
    ledge('morning', [
      ['candle', 190, 96],
      ['flowers', 375, 112],
      ['candle', 560, 96],
    ]),
}

/** Pictures of public memorial halls in `public/seed/public-halls`. */
const publicHalls = {
  heroes:
    land('morning', 41, 'pines') + monument('morning') + chrysanthemums(290, 470, 70) + chrysanthemums(460, 470, 70),
  resistance: land('dusk', 44, 'pines') + stele('dusk') + chrysanthemums(375, 478, 80),
  nanjing: land('night', 47, 'water bridge') + lamps,
  wenchuan:
    land('spring', 52, 'village birds') + stele('spring') + chrysanthemums(300, 478, 74) + chrysanthemums(450, 478, 74),
  tangshan:
    land('dusk', 57, 'birds') +
    monument('dusk') +
    objectWithShadow('candle', 290, 470, 64) +
    objectWithShadow('candle', 460, 470, 64),
  firefighters:
    land('winter', 61, 'pines birds') + stele('winter') + chrysanthemums(300, 478, 78) + chrysanthemums(450, 478, 78),
  quyuan: land('summer', 66, 'water boat willows'),
  yuefei: hall('spring', 9, '', 'burner'),
}

export async function drawRites() {
  // The keys here are folder names, so the `days` pictures land in `rites`. The inner keys become
  // file names, and existing files are overwritten.
  for (const [folder, pictures] of Object.entries({ rites: days, 'public-halls': publicHalls })) {
    mkdirSync(`public/seed/${folder}`, { recursive: true })
    for (const [name, content] of Object.entries(pictures))
      await sharp(svg(drawing(WIDTH, HEIGHT, content)))
        .jpeg({ quality: 80, mozjpeg: true })
        .toFile(`public/seed/${folder}/${name}.jpg`)
  }
}
