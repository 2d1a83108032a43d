import { mkdirSync, writeFileSync } from 'node:fs'
import gifenc from 'gifenc'
import { layered } from './noise'

const { GIFEncoder, quantize, applyPalette } = gifenc

type Colour = [number, number, number]
interface World {
  file: number
  /** Colours from the lowest ground to the highest. */
  ramp: string[]
  /** How much the pattern is drawn out along the equator: 1 land, 4 bands. */
  bands: number
  scale: number
  /** How strongly currents bend the pattern. */
  swirl: number
  clouds?: string
  ice?: boolean
  ring?: string
  rim: string
}

const worlds: World[] = [
  // Dorsena: seas, green land and clouds
  {
    file: 1,
    ramp: ['#123a8c', '#1d5fc4', '#2f8fe0', '#6cc7b0', '#4fae6a', '#cfe8a8'],
    bands: 1,
    scale: 1.7,
    swirl: 0.5,
    clouds: '#ffffff',
    ice: true,
    rim: '#9fd6ff',
  },
  // Faroshi: a blue giant with a golden ring
  {
    file: 2,
    ramp: ['#14224f', '#27407d', '#335491', '#5c83c4', '#a9c4ec', '#f2d9a0'],
    bands: 5,
    scale: 1.5,
    swirl: 0.35,
    ring: '#e8c887',
    rim: '#8fb2ff',
  },
  // Lunetta: rose storms
  {
    file: 3,
    ramp: ['#8c1f62', '#c92d80', '#ee459c', '#ff7dba', '#ffb3d6', '#fff0f7'],
    bands: 2.2,
    scale: 1.6,
    swirl: 1.3,
    rim: '#ffc2e2',
  },
  // Zuvira: amber and jade
  {
    file: 4,
    ramp: ['#43260f', '#7d532c', '#b07a3e', '#dcae6a', '#f2dcae', '#8fcfa8'],
    bands: 3,
    scale: 1.5,
    swirl: 0.8,
    rim: '#ffe2b0',
  },
  // Kelvaro: red earth with polar ice
  {
    file: 5,
    ramp: ['#5e160f', '#93291c', '#cf4f3a', '#e8795a', '#f5ab83', '#ffdcbc'],
    bands: 1.2,
    scale: 1.9,
    swirl: 0.6,
    ice: true,
    rim: '#ffb59c',
  },
  // Pimzel: a turquoise toy world
  {
    file: 6,
    ramp: ['#0c6478', '#1490a3', '#21b0c2', '#5fd8d8', '#b4f3e4', '#fff3a8'],
    bands: 2,
    scale: 1.3,
    swirl: 1,
    ring: '#ffd76a',
    rim: '#a8fbff',
  },
  // Novaru: ice and silver light
  {
    file: 7,
    ramp: ['#5a74a8', '#8fa8d6', '#bccdf0', '#e3ecff', '#ffffff', '#ffe9b8'],
    bands: 1.5,
    scale: 1.8,
    swirl: 0.9,
    clouds: '#ffffff',
    rim: '#dff0ff',
  },
]

const SIDE = 200
const FRAMES = 32
const DELAY = 100
/** The ground repeats three times around, so a third of a turn ends where it began. */
const REPEATS = 3
/** A phone loads a planet at a glance: as many colours as this size allows. */
const MOST_BYTES = 300_000
const COLOURS = [64, 56, 48, 40, 32]
const LIGHT = [-0.5, -0.55, 0.67]

const parse = (hex: string): Colour => [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16)) as Colour
const blend = (a: Colour, b: Colour, t: number) => a.map((value, index) => value + (b[index] - value) * t) as Colour
const clamp = (value: number) => Math.min(1, Math.max(0, value))
const step = (low: number, high: number, value: number) => {
  const t = clamp((value - low) / (high - low))
  return t * t * (3 - 2 * t)
}
const onRamp = (ramp: Colour[], height: number) => {
  const place = clamp(height) * (ramp.length - 1.001)
  return blend(ramp[Math.floor(place)], ramp[Math.floor(place) + 1], place % 1)
}

/** A value that repeats around the axis: two samples a third apart fade into each other. */
function ground(world: World, longitude: number, y: number, seed: number): number {
  const period = (2 * Math.PI) / REPEATS
  const phase = (((longitude % period) + period) % period) / period
  const sample = (angle: number) => {
    const r = Math.sqrt(1 - y * y)
    const [x, z] = [Math.cos(angle) * r, Math.sin(angle) * r]
    const bend = layered(x * 1.3 + seed, y * 1.3, z * 1.3, 2) * world.swirl
    const s = world.scale
    return layered(
      (x * s) / Math.sqrt(world.bands) + bend,
      y * s * world.bands + bend * 0.6 + seed,
      (z * s) / Math.sqrt(world.bands),
      4,
    )
  }
  const t = step(0, 1, phase)
  const [here, before] = [sample(phase * period), sample((phase - 1) * period)]
  const strength = Math.sqrt((1 - t) ** 2 + t ** 2)
  return (here * (1 - t) + before * t) / strength
}

function drawFrame(world: World, turn: number, side = SIDE): Uint8Array {
  const radius = (side / 2) * (world.ring ? 0.61 : 0.97)
  const pixels = new Uint8Array(side * side * 4)
  const ramp = world.ramp.map(parse)
  const rim = parse(world.rim)
  const ring = world.ring && parse(world.ring)
  for (let row = 0; row < side; row++) {
    for (let column = 0; column < side; column++) {
      const px = (column + 0.5 - side / 2) / radius
      const py = (row + 0.5 - side / 2) / radius
      // The axis leans a little.
      const [x, y] = [px * 0.94 - py * 0.34, px * 0.34 + py * 0.94]
      const distance = x * x + y * y
      let colour: Colour | undefined
      if (distance <= 1) {
        const z = Math.sqrt(1 - distance)
        const longitude = Math.atan2(x, z) + turn
        const height = ground(world, longitude, y, world.file * 7.3) * 0.5 + 0.5
        colour = onRamp(ramp, step(0.12, 0.9, height))
        if (world.ice) colour = blend(colour, [245, 250, 255], step(0.78, 0.92, Math.abs(y) + (height - 0.5) * 0.25))
        if (world.clouds) {
          const cloud = step(0.56, 0.8, ground({ ...world, bands: 2, swirl: 1.2 }, longitude + 0.4, y, 31) * 0.5 + 0.5)
          colour = blend(colour, parse(world.clouds), cloud * 0.85)
        }
        const facing = px * LIGHT[0] + py * LIGHT[1] + z * LIGHT[2]
        const light = 0.16 + 0.98 * step(-0.25, 0.95, facing)
        colour = colour.map((value) => value * light) as Colour
        colour = blend(colour, rim, step(0.55, 1, Math.sqrt(distance)) ** 2 * (0.25 + 0.6 * clamp(facing + 0.35)))
        const shine = clamp(facing) ** 18 * 0.28
        colour = blend(colour, [255, 255, 255], shine)
      }
      if (ring) {
        const across = Math.hypot(x / 1.62, y / 0.36)
        const inFront = y > 0
        if (across > 0.74 && across < 1 && (distance > 1 || inFront)) {
          const groove = 0.72 + 0.28 * Math.sin(across * 70)
          colour = blend([40, 34, 60], ring, groove * (0.55 + 0.45 * clamp(0.6 - px)))
        }
      }
      if (colour)
        pixels.set(
          [...colour.map((value) => Math.max(0, Math.min(255, Math.round(value)))), 255],
          (row * side + column) * 4,
        )
    }
  }
  return pixels
}

/** Only what changes from frame to frame is stored; the rest stays as it was. */
function encode(frames: Uint8Array[], colours: number): Uint8Array {
  const sample = new Uint8Array(frames.filter((_, index) => index % 8 === 0).flatMap((frame) => [...frame]))
  const palette = quantize(sample, colours, { format: 'rgb565' }) as number[][]
  const clear = palette.length
  const gif = GIFEncoder()
  let shown: Uint8Array | undefined
  for (const frame of frames) {
    const indexed = applyPalette(frame, palette, 'rgb565') as Uint8Array
    for (let pixel = 0; pixel < indexed.length; pixel++) if (!frame[pixel * 4 + 3]) indexed[pixel] = clear
    const changes = shown ? indexed.map((index, pixel) => (index === shown![pixel] ? clear : index)) : indexed
    gif.writeFrame(changes, SIDE, SIDE, {
      palette: [...palette, [0, 0, 0]],
      delay: DELAY,
      transparent: true,
      transparentIndex: clear,
      dispose: 1,
    })
    shown = indexed
  }
  gif.finish()
  return gif.bytes()
}

/** One planet standing still, at any size. */
export const planetPicture = (file: number, side: number, turn = 0.6) =>
  drawFrame(
    worlds.find((world) => world.file === file)!,
    turn,
    side,
  )

export function drawPlanets(only?: number) {
  mkdirSync('public/static/shouye', { recursive: true })
  for (const world of worlds) {
    if (only && world.file !== only) continue
    const frames = Array.from({ length: FRAMES }, (_, frame) =>
      drawFrame(world, (frame / FRAMES) * ((2 * Math.PI) / REPEATS)),
    )
    const file = COLOURS.map((colours) => encode(frames, colours)).find(({ length }) => length <= MOST_BYTES)!
    writeFileSync(`public/static/shouye/${world.file}.gif`, file)
    console.log(`${world.file}.gif`, Math.round(file.length / 1000), 'kB')
  }
}
