import { mkdirSync, writeFileSync } from 'node:fs'
import gifenc from 'gifenc'
import sharp from 'sharp'
import { layered } from './noise'
import { planetPicture } from './planets'

const { GIFEncoder, quantize, applyPalette } = gifenc
type Colour = [number, number, number]
const hex = (text: string): Colour => [1, 3, 5].map((at) => parseInt(text.slice(at, at + 2), 16)) as Colour

/** Deep space in the mood of a planet: night, its veil, and a far light. */
const skies: Record<number, [night: string, veil: string, light: string]> = {
  1: ['#070d24', '#1a4a8f', '#3fa98a'],
  2: ['#080c22', '#2c4a94', '#b58f4a'],
  3: ['#140822', '#8a2f7a', '#e46bb0'],
  4: ['#120c14', '#6b4526', '#3f8f78'],
  5: ['#12080f', '#7a2a26', '#c9744a'],
  6: ['#04121f', '#126f86', '#7fd6c0'],
  7: ['#080e24', '#4a62a0', '#c9d6f5'],
}

export function sky(colours: [string, string, string], width: number, height: number, seed: number): Uint8Array {
  const [night, veil, light] = colours.map(hex)
  const pixels = new Uint8Array(width * height * 4)
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const [x, y] = [column / width, row / width]
      const bend = layered(x * 1.5, y * 1.5, seed, 3)
      const cloud = Math.max(0, layered(x * 1.8 + bend, y * 1.4 - bend * 0.6, seed + 4, 5) + 0.25)
      const glow = Math.max(0, layered(x * 2.6 - bend, y * 2.2, seed + 9, 4))
      const edge = 1 - 0.45 * Math.abs(y - height / width / 2)
      const spark = Math.abs((Math.sin(column * 127.1 + row * 311.7 + seed) * 43758.5453) % 1)
      const star = spark > 0.9982 ? 60 + 190 * ((spark * 1e4) % 1) : 0
      const grain = (((column * 7 + row * 13) % 5) - 2) * 0.6
      const colour = night.map(
        (value, index) =>
          value + (veil[index] - value) * cloud * 0.75 * edge + light[index] * glow * 0.22 * edge + star + grain,
      )
      pixels.set(
        [...colour.map((value) => Math.min(255, Math.max(0, Math.round(value)))), 255],
        (row * width + column) * 4,
      )
    }
  }
  return pixels
}

export function drawSkies() {
  mkdirSync('public/static/shouye', { recursive: true })
  const [width, height] = [300, 650]
  for (const [file, colours] of Object.entries(skies)) {
    const pixels = sky(colours, width, height, Number(file) * 5)
    const palette = quantize(pixels, 128, { format: 'rgb565' })
    const gif = GIFEncoder()
    gif.writeFrame(applyPalette(pixels, palette, 'rgb565'), width, height, { palette })
    gif.finish()
    writeFileSync(`public/static/shouye/bg${file}.gif`, gif.bytes())
  }
}

const raw = (pixels: Uint8Array, width: number, height = width) =>
  sharp(Buffer.from(pixels), { raw: { width, height, channels: 4 } })

/** The picture with which the app starts: all worlds in one sky. */
export async function drawBootPicture() {
  const [width, height] = [750, 1624]
  const places: [file: number, side: number, x: number, y: number][] = [
    [7, 400, 375, 760],
    [5, 150, 150, 480],
    [2, 210, 610, 470],
    [3, 120, 655, 790],
    [6, 190, 110, 850],
    [1, 130, 240, 1090],
    [4, 110, 545, 1070],
  ]
  const planets = await Promise.all(
    places.map(async ([file, side, x, y]) => ({
      input: await raw(planetPicture(file, side), side).png().toBuffer(),
      left: Math.round(x - side / 2),
      top: Math.round(y - side / 2),
    })),
  )
  const words =
    Buffer.from(`<svg width="${width}" height="${height}" font-family="Quicksand" fill="#fff" text-anchor="middle">
    <text x="375" y="270" font-size="92" font-weight="700" letter-spacing="6">Novaru</text>
    <text x="375" y="345" font-size="32" font-family="Noto Sans CJK SC" letter-spacing="10" opacity=".8">一个账号，七个世界</text></svg>`)
  const background = sky(['#070b22', '#2b3f8f', '#8f6bc9'], width / 2, height / 2, 3)
  await sharp(
    await raw(background, width / 2, height / 2)
      .resize(width, height)
      .png()
      .toBuffer(),
  )
    .composite([...planets, { input: words }])
    .jpeg({ quality: 74, mozjpeg: true })
    .toFile('public/static/boot.jpg')
}

/** A calm evening sky above a white card: login, registration, password reset. */
export async function drawLoginPictures() {
  mkdirSync('public/static/login', { recursive: true })
  const [width, height] = [750, 1624]
  const background = sky(['#1b2a6b', '#3f6fe0', '#8fb8ff'], width / 2, height / 2, 17)
  const planet = await raw(planetPicture(7, 420), 420).png().toBuffer()
  const ground =
    Buffer.from(`<svg width="${width}" height="${height}"><defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1">
    <stop offset=".3" stop-color="#f5f6fa" stop-opacity="0"/><stop offset=".55" stop-color="#f5f6fa"/></linearGradient></defs>
    <rect width="750" height="1624" fill="url(#g)"/></svg>`)
  const picture = sharp(
    await raw(background, width / 2, height / 2)
      .resize(width, height)
      .png()
      .toBuffer(),
  ).composite([{ input: planet, left: 420, top: 60 }, { input: ground }])
  for (const name of ['dlbg', 'loginbg'])
    await picture.clone().png({ palette: true, colours: 96, quality: 70 }).toFile(`public/static/login/${name}.png`)
}
