/*
 * Defines the camera's colour filters as data and its moving effects as functions that draw over
 * the picture already on the canvas. An effect keeps no state between frames: positions, sizes and
 * colours follow from the seconds and from `randomOf` with fixed seeds, so the same time gives the
 * same picture. Most shapes move by `drift` and are placed by `drawAt`, while fireworks and snow
 * draw directly on the context and reset its opacity themselves.
 */
import { VIDEO_FORMAT } from '@/platform/video-camera'
import type { ColourChanges } from '@/platform/colour-canvas'

/**
 * Red, green and blue from 0 to 1, spread into an `edge` ahead of its fourth number.
 */
const WHITE = [1, 1, 1] as const

export const filters: { name: string; grade: ColourChanges }[] = [
  { name: '纯真', grade: { light: 0.25, saturation: -0.08, warmth: 0.1 } },
  { name: '清新', grade: { light: 0.2, saturation: 0.15, warmth: -0.2, contrast: 0.08 } },
  { name: 'Lunetta', grade: { warmth: 0.1, tint: 0.35, light: 0.12, edge: [0.93, 0.27, 0.6, 0.3] } },
  { name: '红润', grade: { warmth: 0.25, tint: 0.3, saturation: 0.12, light: 0.1 } },
  { name: '心境', grade: { saturation: -0.35, contrast: 0.1, warmth: -0.15, fade: 0.25 } },
  { name: '香氛', grade: { warmth: 0.2, tint: 0.2, fade: 0.35, edge: [1, 0.85, 0.75, 0.4] } },
  { name: '草木绿', grade: { tint: -0.45, saturation: 0.1, light: 0.08, fade: 0.12 } },
  { name: '俏皮', grade: { saturation: 0.5, contrast: 0.2, light: 0.1 } },
  { name: '童话', grade: { tint: 0.25, saturation: 0.2, light: 0.1, edge: [0.55, 0.45, 0.95, 0.5] } },
  { name: '棉花糖', grade: { tint: 0.3, fade: 0.35, light: 0.15, edge: [1, 0.78, 0.9, 0.6] } },
  { name: '初夏', grade: { warmth: 0.15, tint: -0.2, saturation: 0.25, light: 0.15 } },
  { name: '天真', grade: { light: 0.3, contrast: -0.15, saturation: 0.1, warmth: 0.15 } },
  { name: '奇妙', grade: { warmth: -0.35, tint: 0.45, saturation: 0.25, contrast: 0.1 } },
  { name: '欣喜', grade: { warmth: 0.3, saturation: 0.35, light: 0.12, edge: [1, 0.8, 0.3, 0.35] } },
  { name: '爱乐', grade: { contrast: 0.3, saturation: -0.15, warmth: 0.2, edge: [0.1, 0.05, 0.15, 0.6] } },
  { name: '温暖', grade: { warmth: 0.6, light: 0.08, saturation: 0.08 } },
  { name: '星期四', grade: { saturation: -1, contrast: 0.2, fade: 0.1 } },
  { name: '可爱', grade: { tint: 0.25, light: 0.25, saturation: 0.15, contrast: -0.1 } },
  { name: '超脱', grade: { saturation: -0.55, warmth: -0.3, light: 0.15, fade: 0.2 } },
  { name: '雪花', grade: { warmth: -0.4, light: 0.2, saturation: -0.15, edge: [...WHITE, 0.85] } },
]

type Context = CanvasRenderingContext2D
const { width: WIDTH, height: HEIGHT } = VIDEO_FORMAT

/** Returns the same pseudo-random number from 0 to 1 for the same seed. */
const randomOf = (seed: number) => {
  // The large factor makes neighbouring seeds give unrelated fractions. Subtracting the floor also
  // works below zero: -2.3 becomes -2.3 + 3 = 0.7.
  const value = Math.sin(seed * 127.1 + 11.7) * 43758.5453
  return value - Math.floor(value)
}
const repeat = (count: number, draw: (index: number) => void) =>
  Array.from({ length: count }, (_, index) => draw(index))
/**
 * Moves the origin to the shape's position first, so it turns and scales around its own centre.
 * `restore` also brings back the colour and opacity, so `draw` may change them freely.
 */
function drawAt(context: Context, x: number, y: number, angle: number, size: number, draw: () => void) {
  context.save()
  context.translate(x, y)
  context.rotate(angle)
  context.scale(size * 0.8, size * 0.8)
  draw()
  context.restore()
}
/** Returns the position of a moving shape, which starts again after crossing the picture. */
const drift = (seconds: number, speed: number, index: number, length = HEIGHT + 200) =>
  ((seconds * speed * (0.7 + randomOf(index) * 0.6) + randomOf(index * 3) * length) % length) - 100

/**
 * `drift` runs from -100 to HEIGHT + 100. Subtracted from HEIGHT, it makes the hearts rise from
 * 100 below the picture to 100 above it, so the jump back to the start happens out of sight.
 */
function hearts(context: Context, seconds: number) {
  const heart = new Path2D('M0 30C-50-5-32-42 0-18C32-42 50-5 0 30Z')
  repeat(22, (index) => {
    const x = randomOf(index * 7) * WIDTH + Math.sin(seconds * 1.4 + index) * 30
    drawAt(
      context,
      x,
      HEIGHT - drift(seconds, 150, index),
      Math.sin(seconds + index) * 0.3,
      0.6 + randomOf(index * 5),
      () => {
        context.fillStyle = ['#ff6f91', '#ff9bb3', '#ffc2d1', '#f9486b'][index % 4]
        context.globalAlpha = 0.85
        context.fill(heart)
        context.fillStyle = '#fff'
        context.globalAlpha = 0.6
        context.beginPath()
        // The end angle of 7 is more than a full turn of about 6.28, so the ellipse closes. The
        // other round shapes use the same value.
        context.ellipse(-14, -14, 5, 3, -0.7, 0, 7)
        context.fill()
      },
    )
  })
}

function butterflies(context: Context, seconds: number) {
  const wing = new Path2D('M0 0C10-46 62-52 56-14C52 6 22 8 0 2C24 10 44 24 32 40C20 52 4 28 0 6Z')
  repeat(9, (index) => {
    const x = drift(seconds, 90, index, WIDTH + 200)
    const y = HEIGHT * (0.1 + randomOf(index * 9) * 0.75) + Math.sin(seconds * 1.7 + index * 2) * 70
    // Varies between 0.25 and 1, so the wings seem to flap without closing completely.
    const wingWidth = 0.25 + Math.abs(Math.sin(seconds * 9 + index)) * 0.75
    drawAt(context, x, y, 0.5 + Math.sin(seconds + index) * 0.3, 0.7 + randomOf(index) * 0.7, () => {
      // A negative horizontal scale mirrors the one wing path for the other side.
      for (const side of [-1, 1]) {
        context.save()
        context.scale(side * wingWidth, 1)
        context.fillStyle = ['#ffb347', '#7fc8f8', '#f78fb3', '#b79cf2'][index % 4]
        context.fill(wing)
        context.fillStyle = 'rgb(255 255 255 / 70%)'
        context.beginPath()
        context.arc(38, -22, 7, 0, 7)
        context.arc(22, 24, 5, 0, 7)
        context.fill()
        context.restore()
      }
      context.fillStyle = '#4a3b52'
      context.beginPath()
      context.ellipse(0, 2, 4, 22, 0, 0, 7)
      context.fill()
    })
  })
}

const BURST_SECONDS = 1.6
function fireworks(context: Context, seconds: number) {
  repeat(5, (rocket) => {
    // The five rockets are a fifth of a burst apart, which is 0.32 seconds.
    const time = seconds / BURST_SECONDS + rocket / 5
    // The whole part counts the bursts and the fraction is the current one's age. At 2 seconds,
    // rocket 1 has 1.25 + 0.2 = 1.45: round 1, age 0.45, and seed 1 * 5 + 1 = 6.
    const [round, age] = [Math.floor(time), time % 1]
    // `rocket` stays below 5, so no two bursts share a seed, and each new round moves to another
    // place.
    const seed = round * 5 + rocket
    const [x, y] = [WIDTH * (0.15 + randomOf(seed) * 0.7), HEIGHT * (0.1 + randomOf(seed * 3) * 0.45)]
    // Fast at first, then slowing: halfway through its life a burst already has a radius of 170 *
    // 0.875, about 149.
    const radius = 170 * (1 - (1 - age) ** 3)
    repeat(26, (index) => {
      const angle = (index / 26) * Math.PI * 2
      const distance = radius * (0.6 + randomOf(seed + index) * 0.4)
      context.globalAlpha = (1 - age) ** 1.3
      context.fillStyle = ['#ffc02e', '#ff5f4c', '#45b8ff', '#ee6bff', '#6fe05a'][seed % 5]
      context.beginPath()
      context.arc(
        x + Math.cos(angle) * distance,
        y + Math.sin(angle) * distance + age * age * 90,
        5 * (1 - age * 0.6),
        0,
        7,
      )
      context.fill()
    })
  })
  // There is no `save` and `restore` here, so the faded opacity would otherwise carry over into
  // the next drawing.
  context.globalAlpha = 1
}

function petals(context: Context, seconds: number) {
  const petal = new Path2D('M0-24C22-16 20 14 0 26C-20 14-22-16 0-24Z')
  repeat(30, (index) => {
    const x = randomOf(index * 7) * WIDTH + Math.sin(seconds * 1.1 + index) * 60
    drawAt(context, x, drift(seconds, 120, index), seconds * 1.3 + index, 0.6 + randomOf(index * 5) * 0.7, () => {
      // Narrows the petal to between half and full width, which looks like tumbling.
      context.scale(0.5 + Math.abs(Math.sin(seconds * 1.8 + index)) * 0.5, 1)
      context.fillStyle = ['#ffc9d9', '#ffb0c8', '#ffe3ea'][index % 3]
      context.globalAlpha = 0.9
      context.fill(petal)
    })
  })
}

function snow(context: Context, seconds: number) {
  context.fillStyle = '#fff'
  repeat(90, (index) => {
    // One number ties the flake's looks together: from 0 to 1, opacity grows from 0.45 to 0.95,
    // base speed from 70 to 190 and radius from 2 to 9, so large flakes seem nearer.
    const closeness = randomOf(index * 5)
    context.globalAlpha = 0.45 + closeness * 0.5
    context.beginPath()
    const x = randomOf(index * 7) * WIDTH + Math.sin(seconds * 0.8 + index) * 40
    context.arc(x, drift(seconds, 70 + closeness * 120, index), 2 + closeness * 7, 0, 7)
    context.fill()
  })
  context.globalAlpha = 1
}

export const effects: { name: string; draw: (context: Context, seconds: number) => void }[] = [
  { name: '爱心泡泡', draw: hearts },
  { name: '蝴蝶', draw: butterflies },
  { name: '花火', draw: fireworks },
  { name: '飘花瓣', draw: petals },
  { name: '下雪', draw: snow },
]
