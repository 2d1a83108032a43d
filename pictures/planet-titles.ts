/*
 * Renders two sets of PNG files for the planet screen: a title image for each planet and twelve
 * frames of sparkles flying outwards. Both build SVG text, wrap it with the shape helpers and let
 * sharp write it out, creating their folder first. Nothing is shared between the two functions, so
 * they can run in any order.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { miniApps, purposes } from 'records/mini-apps'
import { drawing, svg, tone } from './shapes'

/** Mini-apps and glow colours of the planets, by the number of their picture. */
const planets: Record<number, [area: keyof typeof purposes, glow: string]> = {
  1: ['dvq', '#5fc4ff'],
  2: ['frs', '#6f93ff'],
  3: ['lnq', '#ff6fb5'],
  4: ['zvra', '#f0a850'],
  5: ['kvr', '#ff7a5c'],
  6: ['pmz', '#3fe0e8'],
  7: ['vq', '#9fc0ff'],
}
const [WIDTH, HEIGHT] = [240, 96]

/** Draws the planets' purposes and names. A dark shadow keeps them readable in front of the central planet. */
export async function drawTitles() {
  mkdirSync('public/static/shouye', { recursive: true })
  for (const [file, [area, glow]] of Object.entries(planets)) {
    const line = (words: string, y: number, size: number, font: string) =>
      `<text x="${WIDTH / 2}" y="${y}" font-family="${font}" font-weight="700" font-size="${size}" text-anchor="middle">${words}</text>`
    const lines = line(purposes[area], 49, 48, 'Noto Sans CJK SC') + line(miniApps[area].name, 83, 32, 'Quicksand')
    // The same lines are drawn twice: first as a blurred, thickly outlined shadow, then in the
    // light glow colour on top.
    const picture = drawing(
      WIDTH,
      HEIGHT,
      `<defs><filter id="f" x="-20%" y="-50%" width="140%" height="200%"><feGaussianBlur stdDeviation="5"/></filter></defs>
      <g fill="#050818" stroke="#050818" stroke-width="10" stroke-linejoin="round" filter="url(#f)">${lines}</g>
      <g fill="${tone(glow, 0.75)}">${lines}</g>`,
    )
    await sharp(svg(picture))
      .png({ palette: true, quality: 90, effort: 10 })
      .toFile(`public/static/shouye/tit${file}.png`)
  }
}

/**
 * Places 52 stars around a ring that widens quickly at first and then slows, from a radius of
 * about 129 in the first frame to 223 in the last.
 */
export async function drawSparkles() {
  const folder = 'public/static/animation/images'
  mkdirSync(folder, { recursive: true })
  const [side, count] = [640, 52]
  // Depends only on its argument, so a star keeps its angle, distance and size factors from frame
  // to frame. Fractional offsets to the index give each property its own value.
  const random = (number: number) => Math.abs((Math.sin(number * 91.7) * 4375.85) % 1)
  for (let frame = 1; frame <= 12; frame++) {
    const time = frame / 13
    const edge = 112 + 112 * (1 - (1 - time) ** 2)
    const stars = Array.from({ length: count }, (_, index) => {
      const angle = (index + random(index)) * ((2 * Math.PI) / count)
      const far = edge + (6 + 100 * random(index + 0.3) ** 1.6) * (0.35 + time)
      // Each star starts up to 0.35 late, then brightens and fades over 0.65. Clamping keeps the
      // sine from going negative, which the power of 0.7 would turn into NaN.
      const light = Math.sin(Math.PI * Math.min(1, Math.max(0, (time - 0.35 * random(index + 0.6)) / 0.65))) ** 0.7
      const size = (9 + 30 * random(index + 0.8) ** 3) * (0.5 + 0.5 * light)
      const [x, y] = [side / 2 + Math.cos(angle) * far, side / 2 + Math.sin(angle) * far]
      const star = `M${x} ${y - size}Q${x} ${y} ${x + size} ${y}Q${x} ${y} ${x} ${y + size}Q${x} ${y} ${x - size} ${y}Q${x} ${y} ${x} ${y - size}`
      const colour = ['#ffffff', '#fff0c8', '#d4e8ff'][index % 3]
      return `<g opacity="${light.toFixed(2)}"><circle cx="${x}" cy="${y}" r="${size * 0.8}" fill="url(#g)"/><path d="${star}" fill="${colour}"/></g>`
    })
    const glow = `<defs><radialGradient id="g"><stop stop-color="#cfe2ff" stop-opacity=".7"/><stop offset="1" stop-color="#9fc0ff" stop-opacity="0"/></radialGradient></defs>`
    // The numbering runs from 00002 to 00013.
    const name = `__1_${String(frame + 1).padStart(5, '0')}.png`
    await sharp(svg(drawing(side, side, glow + stars.join(''))))
      .png({ palette: true, colours: 128 })
      .toFile(`${folder}/${name}`)
  }
}
