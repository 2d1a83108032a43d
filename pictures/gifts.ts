/*
 * Draws each gift as a still PNG, a swaying WebP and, if it has flying icons, a larger WebP
 * effect. `drawGifts` hands `animate` a function from a moment, 0 up to but not including 1, to a
 * picture. The motions are built so that moment 1 would look like moment 0, which makes the
 * endless loop seamless.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { random, repeat } from './scenes/landscape'
import { drawing, icon, svg, tone, type Picture } from './shapes'

interface Gift {
  name: string
  colour: string
  /** Icons that fly around the gift. Empty for gifts with a video. */
  icons: string[]
}
/** Gifts that users can send, by their number. */
const gifts: Record<string, Gift> = {
  1: { name: 'hibiscus', colour: '#f2637a', icons: ['cherry-blossom', 'blossom'] },
  2: { name: 'lollipop', colour: '#f08bc0', icons: ['candy', 'sparkles'] },
  3: { name: 'clapping-hands', colour: '#f5b63f', icons: ['party-popper', 'sparkles'] },
  4: { name: 'glowing-star', colour: '#f3b12f', icons: ['star', 'sparkles'] },
  5: { name: 'balloon', colour: '#ef5b5b', icons: ['balloon', 'cloud'] },
  6: { name: 'soft-ice-cream', colour: '#f0a36b', icons: ['cherries', 'sparkles'] },
  7: { name: 'hatching-chick', colour: '#f2bd3c', icons: ['front-facing-baby-chick', 'sunflower'] },
  8: { name: 'growing-heart', colour: '#ee5a8d', icons: ['two-hearts', 'sparkles'] },
  9: { name: 'teddy-bear', colour: '#c98a54', icons: ['heart-with-ribbon', 'paw-prints'] },
  10: { name: 'birthday-cake', colour: '#f18aa7', icons: ['wrapped-gift', 'confetti-ball'] },
  11: { name: 'rainbow', colour: '#5fb7ee', icons: ['cloud', 'sparkles'] },
  12: { name: 'carousel-horse', colour: '#b48af0', icons: ['musical-note', 'star'] },
  13: { name: 'sauropod', colour: '#57b871', icons: ['herb', 'palm-tree'] },
  14: { name: 'ferris-wheel', colour: '#4f9df0', icons: ['balloon', 'sparkles'] },
  15: { name: 'castle', colour: '#8c7bea', icons: [] },
  16: { name: 'rocket', colour: '#4a6fe0', icons: [] },
}

/**
 * Sine counted in full turns: a moment of 0.25 gives 1, and 0 and 1 both give 0. `from` shifts the
 * phase, also in turns. The absolute value of half a turn, as in `badge`, makes one hop per loop.
 */
const turn = (moment: number, from = 0) => Math.sin((moment + from) * 2 * Math.PI)
const iconAt = (name: string, x: number, y: number, size: number, angle = 0, opacity = 1) =>
  `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${angle.toFixed(1)})" opacity="${opacity.toFixed(2)}">${icon(name, size, '', -size / 2, -size / 2)}</g>`

/** A gift's icon in the list of gifts. It sways while the gift is selected. */
const badge = ({ name, colour }: Gift, moment = 0): Picture =>
  drawing(
    150,
    150,
    `<defs><radialGradient id="g" cx=".5" cy=".32" r=".75"><stop stop-color="${tone(colour, 0.92)}"/><stop offset="1" stop-color="${tone(colour, 0.62)}"/></radialGradient></defs><circle cx="75" cy="75" r="75" fill="url(#g)"/>${iconAt(name, 75, 75 - Math.abs(turn(moment / 2)) * 9, 100 + Math.abs(turn(moment / 2)) * 8, turn(moment) * 9)}`,
  )

const [SIDE, FLYING] = [360, 12]
/** Animation shown after giving the gift. */
function effect({ name, icons: icons }: Gift, moment: number): Picture {
  // The random seeds depend on the index and not on the moment, because this runs again for each
  // frame and an icon has to keep its column, size and start.
  const rising = (index: number) => {
    // The remainder sends an icon from the top (y = 26) back to the bottom (y = 326). The jump
    // can't be seen, because the opacity, a half sine of `rise`, is 0 at both ends.
    const rise = (moment + random(index * 5 + 1)) % 1
    const side = (random(index * 3 + 2) - 0.5) * 330
    const x = 180 + side * (0.55 + rise * 0.45) + turn(moment, index / 7) * 8
    const size = 26 + random(index * 7 + 3) * 22
    return iconAt(
      icons[index % icons.length],
      x,
      326 - rise * 300,
      size,
      turn(moment, index / 5) * 24,
      Math.sin(rise * Math.PI),
    )
  }
  // Two jumps per loop. At moment 0.25 the gift is at y = 170 and 194 wide, at 0 and 0.5 it rests
  // at 190 and 184.
  const jump = Math.abs(turn(moment))
  return drawing(
    SIDE,
    SIDE,
    `${repeat(FLYING, rising)}${iconAt(name, 180, 190 - jump * 20, 184 + jump * 10, turn(moment) * 7)}`,
  )
}

async function animate(file: string, frames: number, delay: number, frameAt: (moment: number) => Picture) {
  // Dividing by the number of frames leaves out moment 1, which would show the first picture twice
  // in a row.
  const pictures = Array.from({ length: frames }, (_, index) => frameAt(index / frames))
  // Effects shrink from 360 to 300 pixels, while badges stay at 150.
  const drawn = await Promise.all(
    pictures.map((picture) => sharp(svg(picture)).resize({ width: 300, withoutEnlargement: true }).png().toBuffer()),
  )
  await sharp(drawn, { join: { animated: true } })
    .webp({ quality: 55, alphaQuality: 80, effort: 6, loop: 0, minSize: true, delay: pictures.map(() => delay) })
    .toFile(file)
}

export async function drawGifts() {
  mkdirSync('public/seed/gifts', { recursive: true })
  for (const [id, gift] of Object.entries(gifts)) {
    const file = `public/seed/gifts/${id}`
    await sharp(svg(badge(gift)))
      .png({ palette: true, quality: 90 })
      .toFile(`${file}.png`)
    // 12 frames of 100 ms make a loop of 1.2 seconds; the effect below takes 24 × 125 ms = 3
    // seconds.
    await animate(`${file}.webp`, 12, 100, (moment) => badge(gift, moment))
    // Without icons, `effect` would take a remainder by zero and find no icon name.
    if (gift.icons.length) await animate(`${file}-effect.webp`, 24, 125, (moment) => effect(gift, moment))
  }
}
