/*
 * Renders PNG files under public/static: a glowing title for each planet and the frames of a burst
 * of sparks. Both functions build SVG markup as strings, which sharp turns into pictures. They
 * share no state, so either can run first or alone.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg, tone } from './shapes'

/** Titles of the planets and their glow, by the number of their pictures. */
const titles: Record<number, [title: string, glow: string]> = {
  1: ['Dorsena', '#5fc4ff'],
  2: ['Faroshi', '#6f93ff'],
  3: ['Lunetta', '#ff6fb5'],
  4: ['Zuvira', '#f0a850'],
  5: ['Kelvaro', '#ff7a5c'],
  6: ['Pimzel', '#3fe0e8'],
  7: ['Novaru', '#9fc0ff'],
}

export async function drawTitles() {
  mkdirSync('public/static/shouye', { recursive: true })
  for (const [file, [title, glow]] of Object.entries(titles)) {
    // Estimates the width from the letter count: the 7 letters of "Dorsena" give 328, with the
    // text centred at 164.
    const width = title.length * 40 + 48
    // Left unclosed, as it starts two texts: the blurred glow, then the sharp letters over it.
    const text = `<text x="${width / 2}" y="62" font-family="Quicksand" font-weight="700" font-size="60" letter-spacing="2" text-anchor="middle"`
    const picture = drawing(
      width,
      96,
      `<defs><filter id="f" x="-20%" y="-50%" width="140%" height="200%"><feGaussianBlur stdDeviation="7"/></filter><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset=".4" stop-color="#fff"/><stop offset="1" stop-color="${tone(glow, 0.55)}"/></linearGradient></defs>
      ${text} fill="${glow}" filter="url(#f)" opacity=".9">${title}</text>${text} fill="url(#g)">${title}</text>`,
    )
    await sharp(svg(picture)).png({ compressionLevel: 9 }).toFile(`public/static/shouye/tit${file}.png`)
  }
}

/** Twelve frames of sparks that fly apart and go out. */
export async function drawSparkles() {
  const folder = 'public/static/animation/images'
  mkdirSync(folder, { recursive: true })
  // Uses no random numbers, so each run draws the same sparks. The remainder can be negative;
  // squaring it keeps the reach between 70 and 240.
  const sparks = Array.from({ length: 34 }, (_, index) => ({
    angle: index * 2.399963,
    reach: 70 + 170 * ((Math.sin(index * 91.7) * 4375.85) % 1) ** 2,
    size: 4 + ((index * 7) % 11),
    colour: ['#ffffff', '#ffe9b0', '#bfe0ff'][index % 3],
  }))
  for (let frame = 1; frame <= 12; frame++) {
    const t = frame / 12
    // Fast at first, then slowing: halfway through, sparks have covered 0.875 of their reach.
    const out = 1 - (1 - t) ** 3
    const stars = sparks.map(({ angle, reach, size, colour }) => {
      const [x, y] = [250 + Math.cos(angle) * reach * out, 250 + Math.sin(angle) * reach * out]
      const s = size * (1.4 - t)
      const star = `M${x - s * 2.4} ${y}L${x} ${y - s * 0.5}L${x + s * 2.4} ${y}L${x} ${y + s * 0.5}ZM${x} ${y - s * 2.4}L${x + s * 0.5} ${y}L${x} ${y + s * 2.4}L${x - s * 0.5} ${y}Z`
      // Without the cap at 1, the sine would turn negative in the last frame.
      return `<path d="${star}" fill="${colour}" opacity="${Math.sin(Math.PI * Math.min(1, t * 1.05)).toFixed(2)}"/>`
    })
    // Names run from 00002 to 00013.
    const name = `__1_${String(frame + 1).padStart(5, '0')}.png`
    await sharp(svg(drawing(500, 500, stars.join(''))))
      .png({ palette: true })
      .toFile(`${folder}/${name}`)
  }
}
