/*
 * Renders 36 sepia JPEGs by setting a generated bust on a grey radial backdrop and toning the
 * raster with sharp. Portraits are made one at a time, as each write is awaited before the next
 * begins.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { bust } from '../faces'
import { drawing, svg } from '../shapes'

const ANCESTORS = 36
const ELDERS = 10

/** Portraits of ancestors as old photos. Odd numbers are women, even ones men, and the first ten are older people. */
export async function drawAncestors() {
  mkdirSync('public/seed/ancestors', { recursive: true })
  for (let number = 1; number <= ANCESTORS; number++) {
    // Elders get busts 51 to 60 and the rest 19 to 44, so nobody shares a bust. Both offsets are
    // even, which keeps odd numbers odd and so preserves the alternation of women and men.
    const person = bust(number <= ELDERS ? number + 50 : number + 8)
    const photograph = drawing(
      400,
      500,
      `<defs><radialGradient id="l" cy=".42"><stop stop-color="#fff"/><stop offset=".7" stop-color="#cfcfcf"/><stop offset="1" stop-color="#8f8f8f"/></radialGradient></defs>
      <rect width="400" height="500" fill="url(#l)"/><svg x="-10" y="80" width="420" height="420" viewBox="0 0 240 240">${person}</svg>`,
    )
    // The linear step maps black to 22 and white to about 241, which gives the faded contrast
    // before the brown tint goes on.
    await sharp(svg(photograph))
      .flatten()
      .linear(0.86, 22)
      .tint('#a98a66')
      .jpeg({ quality: 82, mozjpeg: true })
      .toFile(`public/seed/ancestors/${String(number).padStart(2, '0')}.jpg`)
  }
}
