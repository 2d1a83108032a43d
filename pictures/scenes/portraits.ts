/*
 * Writes JPEG portraits of numbered people: `portrait` sets a sharp bust before a blurred
 * landscape or city, and the two exported functions pick who is drawn and where the files go. Each
 * picture is awaited before the next starts, and the target folder is made first because sharp
 * doesn't create it.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { bust, face, FACES, SINGLES } from '../faces'
import { drawing, svg } from '../shapes'
import { city, land } from './landscape'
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

async function portrait(number: number, index: number, file: string) {
  const [kind, mood, things] = places[index % places.length]
  const scene = kind === 'land' ? land(mood, number, things) : city(mood, number)
  const far = `<svg x="-300" width="1200" height="800" viewBox="0 0 750 500">${scene}</svg>`
  const near = `<svg x="-70" y="120" width="740" height="740" viewBox="0 0 240 240">${bust(number)}</svg>`
  // The blur touches only the backdrop, as the bust is composited afterwards.
  await sharp(svg(drawing(600, 800, far)))
    .blur(2.2)
    .composite([{ input: svg(drawing(600, 800, near)) }])
    .jpeg({ quality: 80, mozjpeg: true })
    .toFile(file)
}

/** Numbers of the test users with a large portrait. */
const PORTRAYED = [2, 3, 7, 8, 12, 15, 19, 20, 24, 26, 27, 29, 33, 36, 40, 41, 51, 54]

export async function drawPortraits() {
  mkdirSync('public/seed/portraits', { recursive: true })
  for (const number of PORTRAYED) {
    const file = `public/seed/portraits/${String(number).padStart(2, '0')}.jpg`
    // With the factor 5 alone, 12 and 20 would share a place (60 % 8 and 100 % 8 are both 4). The
    // added eighths part them: 61 % 8 is 5, 102 % 8 is 6.
    await portrait(number, number * 5 + Math.floor(number / 8), file)
  }
}

export async function drawSingles() {
  mkdirSync('public/seed/singles', { recursive: true })
  for (let single = 1; single <= SINGLES; single++) {
    const number = FACES + single
    const file = `public/seed/singles/${String(single).padStart(2, '0')}`
    await sharp(svg(face(number)), { density: 144 })
      .jpeg({ quality: 82, mozjpeg: true })
      .toFile(`${file}.jpg`)
    await portrait(number, single * 3, `${file}-large.jpg`)
  }
}
