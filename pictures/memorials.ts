import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { bust } from './faces'
import { drawing, svg } from './shapes'

const PORTRAITS = 10
/** Number that `bust` gets for the first portrait. Lower numbers belong to test users. */
const FIRST = 61

/** Draws portraits of the dead for altars. Odd numbers are women, even ones men. */
export async function drawMemorials() {
  mkdirSync('public/seed/memorials', { recursive: true })
  for (let number = 1; number <= PORTRAITS; number++) {
    const content = `<defs><radialGradient id="g" cy=".4"><stop stop-color="#ddd3c0"/><stop offset="1" stop-color="#857c6d"/></radialGradient></defs><rect width="480" height="640" fill="url(#g)"/><svg x="-75" y="50" width="630" height="630" viewBox="0 0 240 240">${bust(FIRST - 1 + number)}</svg>`
    await sharp(svg(drawing(480, 640, content)))
      .modulate({ saturation: 0.45 })
      .jpeg({ quality: 82, mozjpeg: true })
      .toFile(`public/seed/memorials/${String(number).padStart(2, '0')}.jpg`)
  }
}
