import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg, tone } from './shapes'

/** Titles and glow colours of the planets, by the number of their picture. */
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
    const width = title.length * 40 + 48
    const text = `<text x="${width / 2}" y="62" font-family="Quicksand" font-weight="700" font-size="60" letter-spacing="2" text-anchor="middle"`
    const picture = drawing(
      width,
      96,
      `<defs><filter id="f" x="-20%" y="-50%" width="140%" height="200%"><feGaussianBlur stdDeviation="7"/></filter><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset=".4" stop-color="#fff"/><stop offset="1" stop-color="${tone(glow, 0.55)}"/></linearGradient></defs>
      ${text} fill="${glow}" filter="url(#f)" opacity=".9">${title}</text>${text} fill="url(#g)">${title}</text>`,
    )
    await sharp(svg(picture))
      .png({ palette: true, quality: 90, effort: 10 })
      .toFile(`public/static/shouye/tit${file}.png`)
  }
}

export async function drawSparkles() {
  const folder = 'public/static/animation/images'
  mkdirSync(folder, { recursive: true })
  const [side, count] = [640, 52]
  const random = (number: number) => Math.abs((Math.sin(number * 91.7) * 4375.85) % 1)
  for (let frame = 1; frame <= 12; frame++) {
    const time = frame / 13
    const edge = 112 + 112 * (1 - (1 - time) ** 2)
    const stars = Array.from({ length: count }, (_, index) => {
      const angle = (index + random(index)) * ((2 * Math.PI) / count)
      const far = edge + (6 + 100 * random(index + 0.3) ** 1.6) * (0.35 + time)
      const light = Math.sin(Math.PI * Math.min(1, Math.max(0, (time - 0.35 * random(index + 0.6)) / 0.65))) ** 0.7
      const size = (9 + 30 * random(index + 0.8) ** 3) * (0.5 + 0.5 * light)
      const [x, y] = [side / 2 + Math.cos(angle) * far, side / 2 + Math.sin(angle) * far]
      const star = `M${x} ${y - size}Q${x} ${y} ${x + size} ${y}Q${x} ${y} ${x} ${y + size}Q${x} ${y} ${x - size} ${y}Q${x} ${y} ${x} ${y - size}`
      const colour = ['#ffffff', '#fff0c8', '#d4e8ff'][index % 3]
      return `<g opacity="${light.toFixed(2)}"><circle cx="${x}" cy="${y}" r="${size * 0.8}" fill="url(#g)"/><path d="${star}" fill="${colour}"/></g>`
    })
    const glow = `<defs><radialGradient id="g"><stop stop-color="#cfe2ff" stop-opacity=".7"/><stop offset="1" stop-color="#9fc0ff" stop-opacity="0"/></radialGradient></defs>`
    const name = `__1_${String(frame + 1).padStart(5, '0')}.png`
    await sharp(svg(drawing(side, side, glow + stars.join(''))))
      .png({ palette: true, colours: 128 })
      .toFile(`${folder}/${name}`)
  }
}
