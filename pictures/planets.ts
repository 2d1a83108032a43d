import { mkdirSync, writeFileSync } from 'node:fs'
import sharp from 'sharp'
import { blend, clamp, colour, onRamp, smooth, type Colour } from './colours'
import { gif } from './gif'
import { layered, ridged } from './noise'

/** Returns the colour at a point on the sphere. */
type Ground = (x: number, y: number, z: number) => Colour
interface World {
  ground: Ground
  air: string
  ring?: [inner: string, outer: string]
}

/** Returns a colour scale, from low to high noise values. */
const ramp = (...hexes: string[]) => {
  const colours = hexes.map(colour)
  return (height: number) => onRamp(colours, smooth(-0.55, 0.6, height))
}
const white = colour('#ffffff')
/** Noise that distorts the position. */
const bent = (x: number, y: number, z: number, scale: number, strength: number) =>
  layered(x * scale + 31, y * scale, z * scale, 3) * strength

/** Dorsena: warm seas, green coasts, white clouds. */
const seaRamp = ramp('#0a2a78', '#1450b4', '#2a86dc', '#5cc4e0')
const landRamp = ramp('#1d7347', '#3b9a57', '#6cb565', '#b4c07a', '#ead9a4')
const seas: Ground = (x, y, z) => {
  const height = layered(x * 1.5 + 5, y * 1.5, z * 1.5, 3) - 0.07
  const land = landRamp(layered(x * 1.8 + 17, y * 2.4, z * 1.8, 2) + 0.18 - Math.abs(y) * 0.7)
  let ground = blend(seaRamp(height * 1.9 + 0.2), land, smooth(0, 0.03, height))
  ground = blend(ground, white, smooth(0.8, 0.87, Math.abs(y) + height * 0.16))
  const drift = bent(x, y, z, 1.6, 0.9)
  const cloud = smooth(0.14, 0.42, layered(x * 1.5 + drift, y * 3.6 + drift * 0.4, z * 1.5 + 9, 3))
  return blend(ground, white, cloud * 0.92)
}

/** Faroshi: a blue gas giant with bands. */
const blueBands = ramp('#182a5e', '#27437e', '#335491', '#5d86c6', '#a8c6ee', '#e9edf4', '#f0d7a6')
const bands: Ground = (x, y, z) => {
  const wave = bent(x, y * 2, z, 2.2, 0.14)
  const stripe = Math.sin((y + wave) * 13) * 0.24 + Math.sin((y + wave) * 29 + 1) * 0.14
  return blueBands(stripe + layered(x * 1.6, (y + wave) * 7, z * 1.6, 3) * 0.5 - 0.06)
}

/** Lunetta: pink storms. */
const roses = ramp('#7c1650', '#c22577', '#ee459c', '#ff7fbd', '#ffb9da', '#fff0f6')
const storms: Ground = (x, y, z) => {
  const first = bent(x, y, z, 1.5, 0.8)
  const second = layered(x * 1.5 + first, y * 1.9 + first * 0.7, z * 1.5 + 13, 3)
  return roses(layered(x * 1.2 + second * 1.5, y * 2.4 + first * 0.5, z * 1.2 + second, 2) * 1.05 - 0.08)
}

/** Zuvira: cream and brown bands, one of them jade green. */
const earths = ramp('#3f2510', '#7d532c', '#ab7843', '#d3a468', '#efd9ae', '#fbf1dc')
const jades = ramp('#2f7d62', '#5fb08c', '#a9dcc0')
const belts: Ground = (x, y, z) => {
  const wave = bent(x, y, z, 2.6, 0.2)
  const stripe = Math.sin((y + wave) * 11) * 0.34 + layered(x * 2, (y + wave) * 6, z * 2, 2) * 0.55
  const current = smooth(0.11, 0.03, Math.abs(y - 0.36 + wave * 1.3))
  return blend(earths(stripe + 0.05), jades(stripe), current * 0.85)
}

/** Kelvaro: red rock with craters and canyons, and polar ice. */
const rocks = ramp('#4d1511', '#8d2a1d', '#c8442f', '#de6a43', '#ec9765', '#f7c592')
const canyons: Ground = (x, y, z) => {
  const height = layered(x * 2 + 3, y * 2.5, z * 2, 3)
  const canyon = smooth(0.72, 1, ridged(x * 1.3, y * 2.2 + 7, z * 1.3)) ** 2
  const ground = blend(rocks(height * 1.1 - 0.08), colour('#5e1710'), canyon * 0.55)
  return blend(ground, colour('#fff4ec'), smooth(0.8, 0.87, Math.abs(y) + height * 0.16))
}

/** Pimzel: turquoise water, golden sandbanks and a ring. */
const waters = ramp('#0b6a80', '#1592a6', '#21b0c2', '#56d0d4', '#a5eee2', '#f6fbe2')
const playground: Ground = (x, y, z) => {
  const drift = bent(x, y, z, 1.5, 0.7)
  const wave = layered(x * 1.7 + drift, y * 3.4, z * 1.7 + drift, 3)
  const gold = smooth(0.2, 0.5, layered(x * 1.6 + 8, y * 4.2 + drift + 4, z * 1.6, 3))
  return blend(waters(wave * 1.05), colour('#ffdf95'), gold * 0.8)
}

/** Novaru: silver ice with blue cracks and a little gold. */
const ices = ramp('#6f8cc4', '#9db6e2', '#cbdaf4', '#eaf1fd', '#ffffff', '#fff4d6')
const ice: Ground = (x, y, z) => {
  const drift = bent(x, y, z, 1.4, 0.5)
  const crack = smooth(0.7, 1, ridged(x * 1.3 + drift, y * 1.9 + 2, z * 1.3)) ** 2
  const ground = ices(layered(x * 1.6 + drift, y * 3.8 + 6, z * 1.6, 3) * 1.1 + 0.16)
  return blend(ground, colour('#5b8ad8'), crack * 0.55)
}

/** Planets by the number of their picture. */
const worlds: Record<number, World> = {
  1: { ground: seas, air: '#a9dcff' },
  2: { ground: bands, air: '#9dbcff', ring: ['#8f7a5c', '#f2d9a2'] },
  3: { ground: storms, air: '#ffc9e4' },
  4: { ground: belts, air: '#ffe6bd' },
  5: { ground: canyons, air: '#ffb79c' },
  6: { ground: playground, air: '#b5fbff', ring: ['#c98f3f', '#ffe08a'] },
  7: { ground: ice, air: '#e2efff' },
}

const [SIDE, RINGED_SIDE] = [240, 290]
const [FRAMES, DELAY, COLOURS] = [28, 100, 64]
/** The surface repeats five times, so the animation can loop after a fifth of a turn. */
const REPEATS = 5
const PERIOD = (2 * Math.PI) / REPEATS
const MAX_BYTES = 300_000
const LIGHT = [-0.52, -0.55, 0.65]
/** Colour of the night side. The edge also fades to it, because GIFs have no semi-transparent pixels. */
const NIGHT = colour('#10152c')

/** Draws the surface of one period as a flat map, so that frames only have to look up colours. */
const MAP = { width: 480, height: 640 }
function drawMap(ground: Ground): Float32Array {
  const map = new Float32Array(MAP.width * MAP.height * 3)
  for (let row = 0; row < MAP.height; row++)
    for (let column = 0; column < MAP.width; column++) {
      const y = ((row + 0.5) / MAP.height) * 2 - 1
      const around = (column / MAP.width) * 2 * Math.PI
      const radius = Math.sqrt(1 - y * y) / REPEATS
      map.set(ground(Math.cos(around) * radius, y, Math.sin(around) * radius), (row * MAP.width + column) * 3)
    }
  return map
}
function lookUp(map: Float32Array, longitude: number, y: number): Colour {
  const column = ((((longitude / PERIOD) % 1) + 1) % 1) * MAP.width
  const row = clamp((y + 1) / 2) * (MAP.height - 2)
  const [left, top] = [Math.floor(column), Math.floor(row)]
  const at = (dx: number, dy: number) => {
    const place = ((top + dy) * MAP.width + ((left + dx) % MAP.width)) * 3
    return [map[place], map[place + 1], map[place + 2]] as Colour
  }
  return blend(blend(at(0, 0), at(1, 0), column - left), blend(at(0, 1), at(1, 1), column - left), row - top)
}

function drawFrame(world: World, map: Float32Array, turn: number, side: number): Uint8Array {
  const radius = (side / 2) * (world.ring ? 0.79 : 0.985)
  const pixel = 1 / radius
  const air = colour(world.air)
  const ring = world.ring?.map(colour)
  const pixels = new Uint8Array(side * side * 4)
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++) {
      const px = (column + 0.5 - side / 2) / radius
      const py = (row + 0.5 - side / 2) / radius
      const [x, y] = [px * 0.95 - py * 0.31, px * 0.31 + py * 0.95]
      const distance = Math.hypot(x, y)
      let [shown, cover]: [Colour, number] = [NIGHT, 0]
      if (distance < 1 + pixel) {
        const z = Math.sqrt(Math.max(0, 1 - distance * distance))
        const facing = px * LIGHT[0] + py * LIGHT[1] + z * LIGHT[2]
        const day = 0.03 + 0.99 * smooth(-0.38, 0.8, facing)
        shown = blend(NIGHT, lookUp(map, Math.atan2(x, z) + turn, Math.max(-1, Math.min(1, y))), day)
        shown = blend(shown, air, smooth(0.66, 1, distance) ** 2 * (0.05 + 0.75 * smooth(-0.3, 0.7, facing)))
        shown = blend(shown, white, clamp(facing) ** 14 * 0.22)
        cover = smooth(1 + pixel * 0.7, 1 - pixel * 0.9, distance)
      }
      if (ring) {
        const across = Math.hypot(x, y / 0.24)
        const band =
          smooth(1.06, 1.08, across) *
          smooth(1.255, 1.235, across) *
          (1 - 0.8 * smooth(0.018, 0.008, Math.abs(across - 1.17)))
        if (band > 0.02 && (distance > 1 || y > 0)) {
          const grain = 0.5 + 0.5 * Math.sin(across * 90) * Math.sin(across * 41)
          const lit = blend(ring[0], ring[1], grain * 0.7 + 0.3 * clamp(0.5 - px / 2))
          shown = blend(cover ? shown : NIGHT, lit, band * 0.95)
          cover = Math.max(cover, band)
        }
      }
      if (cover < 0.3) continue
      const solid = blend(NIGHT, shown, smooth(0, 1, cover))
      pixels.set([...solid.map((value) => clamp(value / 255) * 255), 255], (row * side + column) * 4)
    }
  return pixels
}

export function planetPicture(file: number, side: number, turn = 0.6): Uint8Array {
  return drawFrame(worlds[file], drawMap(worlds[file].ground), turn, side)
}

/** Draws the first frame of each planet in high resolution. It is shown while the animation loads. */
export async function drawStills() {
  for (const [file, world] of Object.entries(worlds)) {
    const side = world.ring ? 3 * RINGED_SIDE : 3 * SIDE
    // Draw it larger and scale it down for smooth edges.
    const raw = { width: 2 * side, height: 2 * side, channels: 4 as const }
    await sharp(planetPicture(Number(file), 2 * side, 0), { raw })
      .resize(side)
      .avif({ quality: 42, effort: 8 })
      .toFile(`public/static/shouye/${file}.avif`)
  }
}

export function drawPlanets() {
  mkdirSync('public/static/shouye', { recursive: true })
  for (const [file, world] of Object.entries(worlds)) {
    const map = drawMap(world.ground)
    const side = world.ring ? RINGED_SIDE : SIDE
    const frames = Array.from({ length: FRAMES }, (_, frame) => drawFrame(world, map, (frame / FRAMES) * PERIOD, side))
    writeFileSync(
      `public/static/shouye/${file}.gif`,
      gif(frames, side, side, { delay: DELAY, maxBytes: MAX_BYTES, colours: COLOURS }),
    )
  }
}
