/*
 * Writes looping GIFs from pictures that depend on a moment in time. A table gives for each path a
 * function from a moment to a picture; the exported function samples it at even steps, turns the
 * samples into pixels and hands them to the encoder. The last sample stops one step short of 1,
 * because 1 would repeat the first picture and make the loop stutter. Helpers that draw a motion
 * keep no state, so their frames can be made in any order.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'
import { gif } from './gif'
import { brazier } from './names/host'
import { standing } from './names/children'
import { drawing, icon, svg, type Picture } from './shapes'

/**
 * Frames and delay fall back to the defaults in `drawMoving`, 16 and 80.
 */
interface Motion {
  frames?: number
  delay?: number
  /** The picture at a moment from 0 to 1; 1 looks like 0. */
  at: (moment: number) => Picture
}

/**
 * A sine from -1 to 1. Keep `turns` a whole number, or the value at moment 1 won't meet the one at
 * 0. `from` shifts the start by a part of a turn: wave(0) is 0, while wave(0, 1, 0.25) is 1.
 */
const wave = (moment: number, turns = 1, from = 0) => Math.sin((moment * turns + from) * 2 * Math.PI)

/**
 * The foot stays at (x, y) and the flame rises from it. Its height swings twice in a loop while it
 * leans once, so the two don't move in step.
 */
const flame = (moment: number, x: number, y: number, size: number, from = 0) => {
  const [lean, high] = [wave(moment, 1, from) * 9, wave(moment, 2, from) * 10]
  // The sway moves the tip in full and lower points by a smaller share, so the flame bends instead
  // of sliding sideways.
  const tongue = (wide: number, tall: number, fill: string, sway: number) =>
    `<path d="M0 0C${-wide} ${-8} ${-wide * 1.15 + sway * 0.3} ${-tall * 0.46} ${-wide * 0.3 + sway * 0.5} ${-tall * 0.66}C${-wide * 0.1 + sway * 0.8} ${-tall * 0.82} ${sway} ${-tall * 0.9} ${sway} ${-tall}C${wide * 0.5 + sway} ${-tall * 0.76} ${wide * 1.2 + sway * 0.4} ${-tall * 0.42} ${wide} ${-tall * 0.2}C${wide * 0.8} ${-6} ${wide * 0.4} 0 0 0Z" fill="${fill}"/>`
  return `<g transform="translate(${x} ${y}) scale(${size})">${tongue(36, 128 + high, '#f2602f', lean)}${tongue(26, 92 + high, '#ff9d3c', lean * 0.8)}${tongue(15, 56 + high * 0.6, '#ffe58a', lean * 0.5)}</g>`
}

const smoke = (moment: number, width: number, height: number): Picture =>
  drawing(
    width,
    height,
    [0, 1, 2, 3, 4, 5]
      .map((puff) => {
        // Six puffs share one path, each a sixth of the loop ahead of the one before. At moment
        // 0.5 puff 3 is at (0.5 + 0.5) % 1 = 0 and starts again at the bottom. The opacity is 0 at
        // both ends of a puff's life, which hides that jump.
        const age = (moment + puff / 6) % 1
        const x = width / 2 + Math.sin(age * 6 + puff) * width * 0.13 * (0.3 + age)
        return `<ellipse cx="${x}" cy="${height * (0.96 - age * 0.86)}" rx="${width * (0.05 + age * 0.17)}" ry="${height * (0.08 + age * 0.07)}" fill="#e4e3ea" opacity="${(Math.sin(age * Math.PI) * 0.62).toFixed(2)}"/>`
      })
      .join(''),
  )

/** A crane on the wing, its feet behind it. */
const crane = (moment: number) => {
  const beat = wave(moment)
  // At a beat of 1 the wing tips are 92 above the body, which itself sinks by 8; at -1 both are
  // reversed. The darker far wing is drawn before the body and the white near one after it.
  const tip = -92 * beat
  const wing = (x: number, shade: string) =>
    `<path d="M${x - 34} 0Q${x - 30} ${tip * 0.7} ${x - 84} ${tip}Q${x - 10} ${tip * 0.92} ${x + 34} -2Z" fill="${shade}"/><path d="M${x - 84} ${tip}Q${x - 58} ${tip * 0.98} ${x - 44} ${tip * 0.84}L${x - 46} ${tip * 0.62}Q${x - 56} ${tip * 0.9} ${x - 84} ${tip}Z" fill="#2e3346"/>`
  return drawing(
    320,
    240,
    `<g transform="translate(160 ${124 + beat * 8})"><path d="M-52 8L-140 22M-50 12L-136 32" stroke="#3b4055" stroke-width="4" stroke-linecap="round"/>${wing(16, '#dfe5ee')}<path d="M-66 6Q-30-22 30-12Q52-8 62-18C86-40 92-58 118-58" fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round"/><path d="M-76 4Q-30-34 46-10Q20 26-30 20T-76 4Z" fill="#fff"/><path d="M66-22C88-42 94-58 112-58" fill="none" stroke="#2e3346" stroke-width="6" stroke-linecap="round"/><circle cx="119" cy="-58" r="10" fill="#fff"/><path d="M112-66a9 9 0 0 1 14 0Z" fill="#d8382f"/><circle cx="122" cy="-58" r="2" fill="#2e3346"/><path d="M128-60l30 6-30 4Z" fill="#d9a14a"/>${wing(0, '#ffffff')}</g>`,
  )
}

const lotus = (moment: number) => {
  const open = 1 + wave(moment) * 0.07
  const petals = (count: number, spread: number, tall: number, from: string) =>
    Array.from({ length: count }, (_, index) => {
      // Angles are counted from the middle petal, which stays upright. Seven petals 25 degrees
      // apart reach 75 degrees to either side, and 80.25 when the flower is widest open.
      const angle = (index - (count - 1) / 2) * spread * open
      return `<path d="M0 0C-34 ${-tall * 0.4} -22 ${-tall * 0.86} 0 ${-tall}C22 ${-tall * 0.86} 34 ${-tall * 0.4} 0 0Z" transform="rotate(${angle})" fill="${from}" stroke="#fff" stroke-opacity=".5" stroke-width="2"/>`
    }).join('')
  return drawing(
    260,
    200,
    `<ellipse cx="130" cy="174" rx="112" ry="17" fill="#4d9a74"/><g transform="translate(130 172)">${petals(7, 25, 112, '#f5a3bf')}${petals(5, 24, 126, '#f9bfd2')}${petals(3, 22, 116, '#fddde6')}</g>`,
  )
}

/**
 * The gradient makes one full turn in a loop. The symbol runs half a turn behind the circle, so
 * one shrinks while the other grows. Its corner moves by half of its change in size, which keeps
 * the centre at 56: at its largest it is 66 wide and starts at 23.
 */
const thinker = (moment: number, colour: [string, string]) =>
  drawing(
    112,
    112,
    `<defs><linearGradient id="g" gradientTransform="rotate(${moment * 360} .5 .5)"><stop stop-color="${colour[0]}"/><stop offset="1" stop-color="${colour[1]}"/></linearGradient></defs><circle cx="56" cy="56" r="${51 + wave(moment) * 3}" fill="url(#g)"/>${icon('mingcute:sparkles-2-fill', 60 + wave(moment, 1, 0.5) * 6, '#fff', 26 - wave(moment, 1, 0.5) * 3, 26 - wave(moment, 1, 0.5) * 3)}`,
  )

const motions: Record<string, Motion> = {
  '/static/home/AI.gif': { at: (moment) => thinker(moment, ['#8f7bff', '#3fa2f5']) },
  '/pages-frs/static/home/AI.gif': { at: (moment) => thinker(moment, ['#6fa0ff', '#3a62cf']) },
  '/static/gif/he.gif': { at: crane },
  '/static/gif/hehua.gif': { delay: 120, at: lotus },
  '/static/gif/huoyan.gif': { at: (moment) => drawing(120, 170, flame(moment, 60, 164, 1.1)) },
  '/static/gif/yan.gif': { frames: 24, at: (moment) => smoke(moment, 120, 260) },
  '/pages-kvr/static/lazhuxiang/yan2.gif': { frames: 24, at: (moment) => smoke(moment, 160, 260) },
  '/static/gif/youzhu.gif': {
    at: (moment) =>
      drawing(
        60,
        140,
        `<path d="M30 ${6 + moment * 84}c12 18 15 25 15 32a15 15 0 0 1-30 0c0-7 3-14 15-32Z" fill="#f0b548"/><ellipse cx="25" cy="${40 + moment * 84}" rx="3" ry="7" fill="#fff3cf"/>`,
      ),
  },
  '/pages-kvr/static/gongde/shuiliu2.gif': {
    // Three drops follow each other a third of the loop apart, at y -5, 15 and 35 at the start.
    // They travel from -5 to 55 in a picture 50 high, so the jump back happens with their centres
    // outside it.
    at: (moment) =>
      drawing(
        30,
        50,
        `<path d="M10 0h10q3 26 1 50H9Q7 26 10 0Z" fill="#8fcdf2"/>${[0, 1, 2].map((drop) => `<ellipse cx="15" cy="${((moment + drop / 3) % 1) * 60 - 5}" rx="2.5" ry="7" fill="#fff"/>`).join('')}`,
      ),
  },
  '/huopendong.gif': {
    // Different starting points keep the three flames from moving alike; the largest is drawn
    // last, in front of the others.
    at: (moment) =>
      drawing(
        260,
        300,
        `<g transform="translate(0 100)">${brazier().content}</g>${flame(moment, 84, 190, 0.85, 0.3)}${flame(moment, 178, 190, 0.9, 0.7)}${flame(moment, 130, 196, 1.25)}`,
      ),
  },
  '/static/gif/nan.gif': { at: (moment) => standing('boy-light', '#4c9bf5', (1 + wave(moment)) / 2) },
  '/static/gif/nv.gif': { at: (moment) => standing('girl-light', '#ff6494', (1 + wave(moment)) / 2) },
}

/** Where a half-clear pixel is shown: a GIF knows only clear and solid ones. */
const GRID = [0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5]

/**
 * Makes each pixel fully clear or solid by comparing its alpha with a threshold from a repeating 4
 * by 4 pattern. Thresholds run from 8 to 248, so 0 stays clear and 255 stays solid. An alpha of
 * 128 exceeds those for the values 0 to 7, which leaves 8 of 16 pixels solid and looks half clear.
 * The raster has to be exactly as wide as the picture says, or the pattern would be read at the
 * wrong places.
 */
async function frame(picture: Picture): Promise<Uint8Array> {
  const pixels = new Uint8Array(await sharp(svg(picture)).ensureAlpha().raw().toBuffer())
  for (let pixel = 0; pixel < pixels.length / 4; pixel++) {
    const [x, y] = [pixel % picture.width, Math.floor(pixel / picture.width)]
    pixels[pixel * 4 + 3] = pixels[pixel * 4 + 3] > (GRID[(y % 4) * 4 + (x % 4)] + 0.5) * 16 ? 255 : 0
  }
  return pixels
}

export async function drawMoving() {
  for (const [path, { frames = 16, delay = 80, at }] of Object.entries(motions)) {
    const pictures = Array.from({ length: frames }, (_, index) => at(index / frames))
    // Frames of one GIF are rendered together, but the GIFs themselves one after another. The
    // result keeps the order of the moments, whichever frame is ready first.
    const drawn = await Promise.all(pictures.map(frame))
    const file = 'public' + path
    mkdirSync(dirname(file), { recursive: true })
    // Width and height come from the first picture, so a motion has to keep its size throughout.
    writeFileSync(file, gif(drawn, pictures[0].width, pictures[0].height, { delay, mostBytes: 160_000 }))
  }
}
