/*
 * Draws one seeded landscape per solar term, with weather on top where the table asks for it, and
 * makes three JPEGs from it: the whole scene, a square card and a titled banner. Each file is
 * awaited before the next is started. File numbers follow the order of the table, so moving a row
 * renumbers the pictures.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg } from '../shapes'
import { random, HEIGHT, land, repeat, WIDTH } from './landscape'
import type { MoodName } from './moods'

type Sky = 'rain' | 'snow' | ''
/** The solar terms of the Chinese calendar, starting with spring: name, light, landscape and weather. */
const terms: [name: string, mood: MoodName, things: string, sky: Sky][] = [
  ['立春', 'morning', 'village blossom birds', ''],
  ['雨水', 'spring', 'water willows boat', 'rain'],
  ['惊蛰', 'spring', 'field blossom village', ''],
  ['春分', 'spring', 'pagoda blossom birds', ''],
  ['清明', 'morning', 'water bridge willows', 'rain'],
  ['谷雨', 'spring', 'field trees village', 'rain'],
  ['立夏', 'summer', 'water pavilion willows', ''],
  ['小满', 'summer', 'field village trees', ''],
  ['芒种', 'summer', 'field village birds', 'rain'],
  ['夏至', 'summer', 'water lotus willows', ''],
  ['小暑', 'summer', 'water lotus pavilion', ''],
  ['大暑', 'summer', 'water boat trees', ''],
  ['立秋', 'autumn', 'village trees birds', ''],
  ['处暑', 'autumn', 'water boat willows', ''],
  ['白露', 'morning', 'water willows birds', ''],
  ['秋分', 'night', 'water pavilion trees', ''],
  ['寒露', 'autumn', 'pagoda trees birds', ''],
  ['霜降', 'autumn', 'village trees', ''],
  ['立冬', 'winter', 'village pines', ''],
  ['小雪', 'winter', 'pavilion pines', 'snow'],
  ['大雪', 'winter', 'village pines', 'snow'],
  ['冬至', 'winter', 'pagoda pines', 'snow'],
  ['小寒', 'winter', 'water bridge blossom', 'snow'],
  ['大寒', 'winter', 'village pines birds', 'snow'],
]

/**
 * The type demands an entry for each `Sky`; the empty one adds nothing to the landscape.
 */
const falling: Record<Sky, (seed: number) => string> = {
  '': () => '',
  rain: (seed) =>
    repeat(110, (drop) => {
      const [x, y] = [random(seed + drop) * WIDTH, random(seed + drop * 3) * HEIGHT]
      // The opacity leaves out the seed, so a given drop is equally faint in every rainy picture
      // while its position changes.
      return `<path d="M${x} ${y}l-5 24" stroke="#fff" stroke-width="2" opacity="${0.25 + random(drop) * 0.4}" stroke-linecap="round"/>`
    }),
  snow: (seed) =>
    repeat(150, (flake) => {
      const [x, y] = [random(seed + flake) * WIDTH, random(seed + flake * 3) * HEIGHT]
      return `<circle cx="${x}" cy="${y}" r="${1.5 + random(flake * 5) * 3.5}" fill="#fff" opacity="${0.5 + random(flake) * 0.5}"/>`
    }),
}

/**
 * Draws a scene, a card and a banner for each solar term of the Chinese calendar, such as
 * `public/seed/terms/01-scene.jpg`.
 */
export async function drawTerms() {
  mkdirSync('public/seed/terms', { recursive: true })
  for (const [place, [name, mood, things, sky]] of terms.entries()) {
    // Landscape seeds run 3, 10, 17 and so on, while the weather is seeded by the place alone. It
    // is added last so that it falls in front of the landscape.
    const scene = land(mood, place * 7 + 3, things) + falling[sky](place)
    // Crops through the view box: the card keeps x 125 to 625, and the banner shows 640 by 260
    // units at their own size.
    const part = (box: string, width: number, height: number) =>
      `<svg width="${width}" height="${height}" viewBox="${box}" preserveAspectRatio="xMidYMid slice">${scene}</svg>`
    // The veil has faded out at 75% of 640, x 480. It lies between landscape and title to keep the
    // name readable.
    const veil = `<defs><linearGradient id="veil"><stop stop-color="#fffaf0" stop-opacity=".95"/><stop offset=".75" stop-color="#fffaf0" stop-opacity="0"/></linearGradient></defs><rect width="640" height="260" fill="url(#veil)"/>`
    const title = `<text x="52" y="158" font-family="Noto Serif CJK SC" font-weight="700" font-size="78" letter-spacing="10" fill="#5b2a1c">${name}</text>`
    const drawings = {
      scene: drawing(WIDTH, HEIGHT, scene),
      card: drawing(300, 300, part('125 0 500 500', 300, 300)),
      banner: drawing(640, 260, part('55 150 640 260', 640, 260) + veil + title),
    }
    for (const [kind, picture] of Object.entries(drawings))
      await sharp(svg(picture))
        .jpeg({ quality: 80, mozjpeg: true })
        .toFile(`public/seed/terms/${String(place + 1).padStart(2, '0')}-${kind}.jpg`)
  }
}
