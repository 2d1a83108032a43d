import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { bust, FACES } from '../faces'
import { drawing, svg } from '../shapes'
import { city, land } from './land'
import type { MoodName } from './moods'

const places: [kind: 'land' | 'city', mood: MoodName, things: string][] = [
  ['land', 'spring', 'blossom'],
  ['city', 'morning', ''],
  ['land', 'summer', 'water willows'],
  ['land', 'autumn', 'trees'],
  ['city', 'rose', ''],
  ['land', 'morning', 'pines'],
  ['city', 'dusk', ''],
  ['land', 'rose', 'water blossom'],
]

/** The seeded people again, upright and large before a place they like: for profiles that show a whole card. */
export async function drawPortraits() {
  mkdirSync('public/seed/portraits', { recursive: true })
  for (let number = 1; number <= FACES; number++) {
    const [kind, mood, things] = places[(number * 5 + Math.floor(number / 8)) % places.length]
    const place = kind === 'land' ? land(mood, number, things) : city(mood, number)
    const far = `<svg x="-300" width="1200" height="800" viewBox="0 0 750 500">${place}</svg>`
    const near = `<svg x="-70" y="120" width="740" height="740" viewBox="0 0 240 240">${bust(number)}</svg>`
    await sharp(svg(drawing(600, 800, far)))
      .blur(2.2)
      .composite([{ input: svg(drawing(600, 800, near)) }])
      .jpeg({ quality: 80, mozjpeg: true })
      .toFile(`public/seed/portraits/${String(number).padStart(2, '0')}.jpg`)
  }
}
