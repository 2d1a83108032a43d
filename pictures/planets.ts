/*
 * Paints seven planets pixel by pixel and writes them as looping GIFs and as larger AVIF stills. A
 * surface function turns a point into a colour; drawMap samples it once into a flat map, and
 * drawFrame projects that map onto a lit sphere for a given turn, reading it through lookUp.
 * Because the map closes on itself after a fifth of a turn, the animation needs only that much
 * rotation. The stills use the same path at turn 0, which is also the first GIF frame.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import sharp from 'sharp'
import { blend, clamp, colour, colourOnScale, smoothStep, type Colour } from './colours'
import { gif } from './gif'
import { layeredNoise, ridgedNoise } from './noise'

/** Returns the colour at a point on the sphere. */
type Surface = (x: number, y: number, z: number) => Colour
interface World {
  surface: Surface
  atmosphere: string
  ring?: [inner: string, outer: string]
}

/** Returns a colour scale, from low to high noise values. */
const ramp = (...hexes: string[]) => {
  const colours = hexes.map(colour)
  // Noise gathers around zero, so the scale is stretched over -0.55 to 0.6 to make use of the
  // outer colours too.
  return (height: number) => colourOnScale(colours, smoothStep(-0.55, 0.6, height))
}
const white = colour('#ffffff')
/** Returns by how much a planet's pattern is distorted at a point. */
const distortion = (x: number, y: number, z: number, scale: number, strength: number) =>
  layeredNoise(x * scale + 31, y * scale, z * scale, 3) * strength

/** Dorsena: warm seas, green coasts, white clouds. */
const seaRamp = ramp('#0a2a78', '#1450b4', '#2a86dc', '#5cc4e0')
const landRamp = ramp('#1d7347', '#3b9a57', '#6cb565', '#b4c07a', '#ead9a4')
/**
 * Height above zero is land, with a narrow coast up to 0.03. The order of the blends matters: ice
 * covers sea and land near the poles, and clouds come last so that they pass over everything.
 */
const seas: Surface = (x, y, z) => {
  const height = layeredNoise(x * 1.5 + 5, y * 1.5, z * 1.5, 3) - 0.07
  const land = landRamp(layeredNoise(x * 1.8 + 17, y * 2.4, z * 1.8, 2) + 0.18 - Math.abs(y) * 0.7)
  let surface = blend(seaRamp(height * 1.9 + 0.2), land, smoothStep(0, 0.03, height))
  surface = blend(surface, white, smoothStep(0.8, 0.87, Math.abs(y) + height * 0.16))
  const drift = distortion(x, y, z, 1.6, 0.9)
  const cloud = smoothStep(0.14, 0.42, layeredNoise(x * 1.5 + drift, y * 3.6 + drift * 0.4, z * 1.5 + 9, 3))
  return blend(surface, white, cloud * 0.92)
}

/** Faroshi: a blue gas giant with bands. */
const blueBands = ramp('#182a5e', '#27437e', '#335491', '#5d86c6', '#a8c6ee', '#e9edf4', '#f0d7a6')
const bands: Surface = (x, y, z) => {
  const wave = distortion(x, y * 2, z, 2.2, 0.14)
  const stripe = Math.sin((y + wave) * 13) * 0.24 + Math.sin((y + wave) * 29 + 1) * 0.14
  return blueBands(stripe + layeredNoise(x * 1.6, (y + wave) * 7, z * 1.6, 3) * 0.5 - 0.06)
}

/** Lunetta: pink storms. */
const roses = ramp('#7c1650', '#c22577', '#ee459c', '#ff7fbd', '#ffb9da', '#fff0f6')
/**
 * Noise bends the input of further noise twice: first shifts second, and both shift the final
 * lookup, which makes the swirls.
 */
const storms: Surface = (x, y, z) => {
  const first = distortion(x, y, z, 1.5, 0.8)
  const second = layeredNoise(x * 1.5 + first, y * 1.9 + first * 0.7, z * 1.5 + 13, 3)
  return roses(layeredNoise(x * 1.2 + second * 1.5, y * 2.4 + first * 0.5, z * 1.2 + second, 2) * 1.05 - 0.08)
}

/** Zuvira: cream and brown bands, one of them jade green. */
const earths = ramp('#3f2510', '#7d532c', '#ab7843', '#d3a468', '#efd9ae', '#fbf1dc')
const jades = ramp('#2f7d62', '#5fb08c', '#a9dcc0')
const belts: Surface = (x, y, z) => {
  const wave = distortion(x, y, z, 2.6, 0.2)
  const stripe = Math.sin((y + wave) * 11) * 0.34 + layeredNoise(x * 2, (y + wave) * 6, z * 2, 2) * 0.55
  // Strongest within 0.03 of y = 0.36 and gone beyond 0.11; wave shifts that centre so the jade
  // band meanders.
  const current = smoothStep(0.11, 0.03, Math.abs(y - 0.36 + wave * 1.3))
  return blend(earths(stripe + 0.05), jades(stripe), current * 0.85)
}

/** Kelvaro: red rock with canyons, and polar ice. */
const rocks = ramp('#4d1511', '#8d2a1d', '#c8442f', '#de6a43', '#ec9765', '#f7c592')
const canyons: Surface = (x, y, z) => {
  const height = layeredNoise(x * 2 + 3, y * 2.5, z * 2, 3)
  // Ridged noise is 1 where the layered noise crosses zero, so a lower bound of 0.72 keeps only
  // places where that noise is within 0.14 of zero. Squaring narrows the lines further.
  const canyon = smoothStep(0.72, 1, ridgedNoise(x * 1.3, y * 2.2 + 7, z * 1.3)) ** 2
  const surface = blend(rocks(height * 1.1 - 0.08), colour('#5e1710'), canyon * 0.55)
  return blend(surface, colour('#fff4ec'), smoothStep(0.8, 0.87, Math.abs(y) + height * 0.16))
}

/** Pimzel: turquoise water, golden sandbanks and a ring. */
const waters = ramp('#0b6a80', '#1592a6', '#21b0c2', '#56d0d4', '#a5eee2', '#f6fbe2')
const playground: Surface = (x, y, z) => {
  const drift = distortion(x, y, z, 1.5, 0.7)
  const wave = layeredNoise(x * 1.7 + drift, y * 3.4, z * 1.7 + drift, 3)
  const gold = smoothStep(0.2, 0.5, layeredNoise(x * 1.6 + 8, y * 4.2 + drift + 4, z * 1.6, 3))
  return blend(waters(wave * 1.05), colour('#ffdf95'), gold * 0.8)
}

/** Novaru: silver ice with blue cracks and a little gold. */
const ices = ramp('#6f8cc4', '#9db6e2', '#cbdaf4', '#eaf1fd', '#ffffff', '#fff4d6')
const ice: Surface = (x, y, z) => {
  const drift = distortion(x, y, z, 1.4, 0.5)
  const crack = smoothStep(0.7, 1, ridgedNoise(x * 1.3 + drift, y * 1.9 + 2, z * 1.3)) ** 2
  const surface = ices(layeredNoise(x * 1.6 + drift, y * 3.8 + 6, z * 1.6, 3) * 1.1 + 0.16)
  return blend(surface, colour('#5b8ad8'), crack * 0.55)
}

/** Planets by the number of their picture. */
const worlds: Record<number, World> = {
  1: { surface: seas, atmosphere: '#a9dcff' },
  2: { surface: bands, atmosphere: '#9dbcff', ring: ['#8f7a5c', '#f2d9a2'] },
  3: { surface: storms, atmosphere: '#ffc9e4' },
  4: { surface: belts, atmosphere: '#ffe6bd' },
  5: { surface: canyons, atmosphere: '#ffb79c' },
  6: { surface: playground, atmosphere: '#b5fbff', ring: ['#c98f3f', '#ffe08a'] },
  7: { surface: ice, atmosphere: '#e2efff' },
}

const [SIDE, RINGED_SIDE] = [240, 290]
const [FRAMES, DELAY, COLOURS] = [28, 100, 64]
/** The surface repeats five times, so the animation can loop after a fifth of a turn. */
const REPEATS = 5
/**
 * The longitude covered by one map, and the whole rotation of one loop.
 */
const PERIOD = (2 * Math.PI) / REPEATS
const MAX_BYTES = 300_000
const LIGHT = [-0.52, -0.55, 0.65]
/** Colour of the night side. */
const NIGHT = colour('#10152c')

/** Size of a flat map of the surface. */
const MAP = { width: 480, height: 640 }
/**
 * Each row runs once around a circle in noise space, so its last column meets its first without a
 * seam. Dividing the radius by REPEATS makes that circle as long as the fifth of the planet it
 * covers, which keeps the pattern from being stretched. Surfaces therefore get points with x and z
 * within 0.2 of zero.
 */
function drawMap(surface: Surface): Float32Array {
  const map = new Float32Array(MAP.width * MAP.height * 3)
  for (let row = 0; row < MAP.height; row++)
    for (let column = 0; column < MAP.width; column++) {
      const y = ((row + 0.5) / MAP.height) * 2 - 1
      const around = (column / MAP.width) * 2 * Math.PI
      const radius = Math.sqrt(1 - y * y) / REPEATS
      map.set(surface(Math.cos(around) * radius, y, Math.sin(around) * radius), (row * MAP.width + column) * 3)
    }
  return map
}
function lookUp(map: Float32Array, longitude: number, y: number): Colour {
  // The double remainder brings negative longitudes into range: -0.1 periods becomes 0.9, which is
  // column 432.
  const column = ((((longitude / PERIOD) % 1) + 1) % 1) * MAP.width
  // Stops at row 638, because the blend below also reads the next row and the map ends at 639.
  // Columns wrap around instead.
  const row = clamp((y + 1) / 2) * (MAP.height - 2)
  const [left, top] = [Math.floor(column), Math.floor(row)]
  const at = (dx: number, dy: number) => {
    const place = ((top + dy) * MAP.width + ((left + dx) % MAP.width)) * 3
    return [map[place], map[place + 1], map[place + 2]] as Colour
  }
  return blend(blend(at(0, 0), at(1, 0), column - left), blend(at(0, 1), at(1, 1), column - left), row - top)
}

function drawFrame(world: World, map: Float32Array, turn: number, side: number): Uint8Array {
  // A ringed planet takes less of its picture to leave room for the ring, whose outer edge at
  // 1.255 radii then reaches 0.99 of the half side. With the larger RINGED_SIDE, both kinds of
  // planet come out nearly the same size in the GIFs.
  const radius = (side / 2) * (world.ring ? 0.79 : 0.985)
  const pixel = 1 / radius
  const atmosphere = colour(world.atmosphere)
  const ring = world.ring?.map(colour)
  const pixels = new Uint8Array(side * side * 4)
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++) {
      const px = (column + 0.5 - side / 2) / radius
      const py = (row + 0.5 - side / 2) / radius
      // Tilts the axis by about 18 degrees. The map and ring use the tilted x and y, while the
      // light uses px and py and so stays at the upper left.
      const [x, y] = [px * 0.95 - py * 0.31, px * 0.31 + py * 0.95]
      const distance = Math.hypot(x, y)
      let [shown, cover]: [Colour, number] = [NIGHT, 0]
      if (distance < 1 + pixel) {
        // Pixels just outside the edge are drawn too, for a soft rim; the lower bound of 0 avoids
        // the root of a negative number there.
        const z = Math.sqrt(Math.max(0, 1 - distance * distance))
        const facing = px * LIGHT[0] + py * LIGHT[1] + z * LIGHT[2]
        const day = 0.03 + 0.99 * smoothStep(-0.38, 0.8, facing)
        shown = blend(NIGHT, lookUp(map, Math.atan2(x, z) + turn, Math.max(-1, Math.min(1, y))), day)
        shown = blend(
          shown,
          atmosphere,
          smoothStep(0.66, 1, distance) ** 2 * (0.05 + 0.75 * smoothStep(-0.3, 0.7, facing)),
        )
        shown = blend(shown, white, clamp(facing) ** 14 * 0.22)
        cover = smoothStep(1 + pixel * 0.7, 1 - pixel * 0.9, distance)
      }
      if (ring) {
        // Dividing y by 0.24 flattens the circle into an ellipse, as if the ring were seen from a
        // low angle.
        const across = Math.hypot(x, y / 0.24)
        const band =
          smoothStep(1.06, 1.08, across) *
          smoothStep(1.255, 1.235, across) *
          (1 - 0.8 * smoothStep(0.018, 0.008, Math.abs(across - 1.17)))
        // Over the planet's disc only the lower half of the ring is drawn, so the upper half seems
        // to pass behind it.
        if (band > 0.02 && (distance > 1 || y > 0)) {
          const grain = 0.5 + 0.5 * Math.sin(across * 90) * Math.sin(across * 41)
          const lit = blend(ring[0], ring[1], grain * 0.7 + 0.3 * clamp(0.5 - px / 2))
          shown = blend(cover ? shown : NIGHT, lit, band * 0.95)
          cover = Math.max(cover, band)
        }
      }
      // GIF pixels are either opaque or transparent, so faint edge pixels are dropped and the rest
      // are darkened towards NIGHT and written with full alpha.
      if (cover < 0.3) continue
      const solid = blend(NIGHT, shown, smoothStep(0, 1, cover))
      // A Uint8Array wraps instead of capping, so without the clamp a value of 260 would be stored
      // as 4.
      pixels.set([...solid.map((value) => clamp(value / 255) * 255), 255], (row * side + column) * 4)
    }
  return pixels
}

/**
 * Builds a new map on each call. The file number must be a key of worlds, otherwise reading its
 * surface throws.
 */
export function planetPicture(file: number, side: number, turn = 0.6): Uint8Array {
  return drawFrame(worlds[file], drawMap(worlds[file].surface), turn, side)
}

/** Draws the first frame of each planet in high resolution. It is shown while the animation loads. */
export async function drawStills() {
  for (const [file, world] of Object.entries(worlds)) {
    const side = world.ring ? 3 * RINGED_SIDE : 3 * SIDE
    // Draw it larger and scale it down for smooth edges.
    const raw = { width: 2 * side, height: 2 * side, channels: 4 as const }
    // The side passed here has to equal the width and height in raw, since the pixel array carries
    // no size of its own.
    await sharp(planetPicture(Number(file), 2 * side, 0), { raw })
      .resize(side)
      .avif({ quality: 42, effort: 8 })
      .toFile(`public/static/shouye/${file}.avif`)
  }
}

export function drawPlanets() {
  mkdirSync('public/static/shouye', { recursive: true })
  for (const [file, world] of Object.entries(worlds)) {
    const map = drawMap(world.surface)
    const side = world.ring ? RINGED_SIDE : SIDE
    // One map serves all frames, since only the turn changes. The last frame stops at 27/28 of the
    // period, so the loop does not show its starting position twice.
    const frames = Array.from({ length: FRAMES }, (_, frame) => drawFrame(world, map, (frame / FRAMES) * PERIOD, side))
    writeFileSync(
      `public/static/shouye/${file}.gif`,
      gif(frames, side, side, { delay: DELAY, maxBytes: MAX_BYTES, colours: COLOURS }),
    )
  }
}
