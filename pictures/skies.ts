/*
 * Renders starry skies pixel by pixel and writes them as image files below `public/static`,
 * relative to the working directory. `sky` fills an array of RGBA bytes from three colours and a
 * seed, and `raw` hands such bytes to sharp for scaling and encoding. One export writes the
 * numbered backgrounds; the other two compute a sky at half size, enlarge it and lay planets and
 * an SVG layer over it.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { blend, clamp, colour, smoothStep, type Colour } from './colours'
import { layeredNoise, ridgedNoise } from './noise'
import { planetPicture } from './planets'

/**
 * From back to front: the dark ground, the colour of the clouds, and the colour of the bright
 * threads in them. `sky` takes them apart by position.
 */
type Sky = [night: string, veil: string, light: string]

/**
 * The key is the number in the file name and, times 5, the seed of the sky. Changing a key
 * therefore changes the pattern too.
 */
const skies: Record<number, Sky> = {
  1: ['#050a1f', '#1b4f9c', '#4fc3b4'],
  2: ['#060a1e', '#2f4fa3', '#d2a865'],
  3: ['#12061f', '#8d2c80', '#ff8ac4'],
  4: ['#100b18', '#a8682c', '#ffd183'],
  5: ['#12061a', '#a83330', '#ffa66c'],
  6: ['#03101c', '#127a90', '#8fe6c8'],
  7: ['#070c22', '#4a66b0', '#cfdcff'],
}

/** Draws stars and a nebula that is brightest in the middle. */
function sky(colours: Sky, width: number, height: number, seed: number): Uint8Array {
  const [night, veil, light] = colours.map(colour)
  const pixels = new Uint8Array(width * height * 4)
  // Star light is summed here first, so that stars close together add up; the sum is clamped when
  // it is mixed into the picture.
  const stars = new Float32Array(width * height)
  // Gives a number from 0 up to 1 that depends on its argument and the seed alone. The offsets 0.5
  // and 0.25 below give each star further numbers of its own.
  const random = (number: number) => Math.abs((Math.sin(number * 127.1 + seed * 31.7) * 43758.5453) % 1)
  for (let star = 0; star < 240; star++) {
    const [x, y] = [random(star) * width, random(star + 0.5) * height]
    // The sixth power keeps most stars small: 0.5 gives a size of about 0.37, and only numbers
    // near 1 come close to 1.45.
    const size = 0.35 + 1.1 * random(star + 0.25) ** 6
    // Only pixels within about 4 of the star are visited, where even the largest star has faded to
    // almost nothing. The check of the column matters: without it, light past one edge would land
    // in a neighbouring row.
    for (let row = Math.floor(y - 4); row < y + 4; row++)
      for (let column = Math.floor(x - 4); column < x + 4; column++)
        if (row >= 0 && row < height && column >= 0 && column < width)
          stars[row * width + column] +=
            Math.exp(-((column - x) ** 2 + (row - y) ** 2) / size ** 2) * (0.35 + size * 0.45)
  }
  for (let row = 0; row < height; row++)
    for (let column = 0; column < width; column++) {
      // Both are divided by the width, so the noise isn't stretched in tall pictures; `y` runs
      // past 1 there.
      const [x, y] = [column / width, row / width]
      const bend = layeredNoise(x * 1.1, y * 1.1, seed, 3)
      // Zero on a slanting line through the middle of the picture, from lower left to upper right,
      // which `bend` makes wavy. `river` is 1 on that line and falls to 0.37 at a distance of 0.5.
      const along = y - height / width / 2 + (x - 0.5) * 0.9 + bend * 0.7
      const river = Math.exp(-((along / 0.5) ** 2))
      const cloud = clamp(layeredNoise(x * 1.5 + bend, y * 1.3 - bend, seed + 4, 4) + 0.42)
      const thread = smoothStep(0.35, 1, ridgedNoise(x * 1.3 + bend * 0.8, y * 1.3, seed + 9))
      // With a full cloud, the veil has a weight of 0.65 on the river and only 0.1 far from it.
      let shown: Colour = blend(night, veil, cloud * (0.1 + 0.55 * river))
      shown = blend(shown, light, thread * river * cloud * 0.3)
      // Stars come last, so the clouds don't cover them.
      shown = blend(shown, [255, 255, 255], clamp(stars[row * width + column]) * 0.85)
      pixels.set([...shown, 255], (row * width + column) * 4)
    }
  return pixels
}

/**
 * `pixels` must hold width * height * 4 bytes. Planets are square and leave out the height.
 */
const raw = (pixels: Uint8Array, width: number, height = width) =>
  sharp(Buffer.from(pixels), { raw: { width, height, channels: 4 } })

export async function drawSkies() {
  mkdirSync('public/static/shouye', { recursive: true })
  const [width, height] = [360, 780]
  for (const [file, colours] of Object.entries(skies)) {
    const pixels = sky(colours, width, height, Number(file) * 5)
    await raw(pixels, width, height).gif({ dither: 0.8, effort: 10 }).toFile(`public/static/shouye/bg${file}.gif`)
  }
}

/**
 * Expects `public/static` to exist, since writing a file doesn't create its directory.
 */
export async function drawBootPicture() {
  const [width, height] = [750, 1624]
  // `x` and `y` are the middle of a planet; sharp wants the upper left corner, so half the side is
  // taken off below. The first one goes to 375 - 200 = 175 and 760 - 200 = 560.
  const places: [file: number, side: number, x: number, y: number][] = [
    [7, 400, 375, 760],
    [5, 150, 150, 480],
    [2, 210, 610, 470],
    [3, 120, 655, 790],
    [6, 180, 100, 905],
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
  // Computing 375 by 812 pixels takes a quarter of the work. Width and height must be even for
  // this, as the pixel array needs whole numbers.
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

export async function drawLoginPictures() {
  mkdirSync('public/static/login', { recursive: true })
  const [width, height] = [750, 1624]
  const background = sky(['#1b2a6b', '#3f6fe0', '#8fb8ff'], width / 2, height / 2, 17)
  const planet = await raw(planetPicture(7, 420), 420).png().toBuffer()
  // Clear down to 30% of the height and plain from 55%, about y = 893. It is laid over the planet
  // and the sky, so the lower part shows the plain colour alone.
  const ground =
    Buffer.from(`<svg width="${width}" height="${height}"><defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1">
    <stop offset=".3" stop-color="#f5f6fa" stop-opacity="0"/><stop offset=".55" stop-color="#f5f6fa"/></linearGradient></defs>
    <rect width="750" height="1624" fill="url(#g)"/></svg>`)
  // The planet is 420 wide and begins at 420, so its last 90 pixels are cut off at the right edge.
  const picture = sharp(
    await raw(background, width / 2, height / 2)
      .resize(width, height)
      .png()
      .toBuffer(),
  ).composite([{ input: planet, left: 420, top: 60 }, { input: ground }])
  // Both names get the same picture, reduced to a palette of 96 colours.
  for (const name of ['dlbg', 'loginbg'])
    await picture.clone().png({ palette: true, colours: 96, quality: 70 }).toFile(`public/static/login/${name}.png`)
}
