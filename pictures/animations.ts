/*
 * Draws the app's animations from vector pictures and writes them below `public`. Each motion is a
 * function of a moment in its loop, sampled at even steps. Motions with soft edges are scaled and
 * saved as animated WebP, while the others have their transparency dithered and become GIFs. Both
 * ways create the folders they need and replace existing files.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'
import { gif } from './gif'
import { flame, smoke } from './icons/altar'
import { standing } from './icons/children'
import { owl } from './icons/education'
import { drawing, icon, svg, type Picture } from './shapes'

interface Motion {
  frames?: number
  delay?: number
  /** How long the first frame is shown, in ms. */
  firstDelay?: number
  scale?: number
  /** Returns the frame at a moment from 0 to 1. The frame at 1 has to match the one at 0. */
  at: (moment: number) => Picture
}

/**
 * Swings between -1 and 1. Whole numbers of turns make the end match the beginning, and `from`
 * shifts the start by a part of a turn.
 */
const wave = (moment: number, turns = 1, from = 0) => Math.sin((moment * turns + from) * 2 * Math.PI)

/**
 * The sparkle shrinks while the circle grows. Its offset changes by half of its size, which keeps
 * it centred: at size 66 the offset is 23, and 23 + 33 = 56.
 */
const thinker = (moment: number, colour: [string, string]) =>
  drawing(
    112,
    112,
    `<defs><linearGradient id="g" gradientTransform="rotate(${moment * 360} .5 .5)"><stop stop-color="${colour[0]}"/><stop offset="1" stop-color="${colour[1]}"/></linearGradient></defs><circle cx="56" cy="56" r="${51 + wave(moment) * 3}" fill="url(#g)"/>${icon('mingcute:sparkles-2-fill', 60 + wave(moment, 1, 0.5) * 6, '#fff', 26 - wave(moment, 1, 0.5) * 3, 26 - wave(moment, 1, 0.5) * 3)}`,
  )

const motions: Record<string, Motion> = {
  '/static/home/AI.gif': { delay: 160, at: (moment) => thinker(moment, ['#8f7bff', '#3fa2f5']) },
  '/pages-frs/static/home/AI.gif': { delay: 160, at: (moment) => thinker(moment, ['#6fa0ff', '#3a62cf']) },
  '/static/gif/nan.gif': { at: (moment) => standing('boy-light', '#4c9bf5', (1 + wave(moment)) / 2) },
  '/static/gif/nv.gif': { at: (moment) => standing('girl-light', '#ff6494', (1 + wave(moment)) / 2) },
}

const waving = (name: string, cloth: string): Motion => ({
  frames: 12,
  scale: 1,
  // Stays between 0.6 and 1.
  at: (moment) => standing(name, cloth, 0.8 + wave(moment) * 0.2),
})

/** Animations with semi-transparent pixels. */
const softAnimations: Record<string, Motion> = {
  '/pages-pmz/static/baby/nan.webp': waving('boy-light', '#4c9bf5'),
  '/pages-pmz/static/baby/nv.webp': waving('girl-light', '#ff6494'),
  '/pages-dvq/static/home/owl.webp': { scale: 1, delay: 60, firstDelay: 3600, at: owl },
  '/pages-kvr/static/altar/flame.webp': { delay: 180, firstDelay: 4500, at: flame },
  '/pages-kvr/static/altar/smoke.webp': { frames: 24, delay: 300, at: smoke },
}

const SOFT_SCALE = 0.6

/** Dither pattern for semi-transparent pixels, because GIFs only support transparent and opaque ones. */
const DITHER_PATTERN = [0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5]

/**
 * Makes each pixel fully opaque or fully transparent. The picture has to be rendered at exactly
 * its stated width, because positions are derived from it.
 */
async function frame(picture: Picture): Promise<Uint8Array> {
  const pixels = new Uint8Array(await sharp(svg(picture)).ensureAlpha().raw().toBuffer())
  for (let pixel = 0; pixel < pixels.length / 4; pixel++) {
    const [x, y] = [pixel % picture.width, Math.floor(pixel / picture.width)]
    // The thresholds run from 8 to 248, so alpha 0 and 255 keep their meaning. An alpha of 128
    // passes for the pattern values 0 to 7, which leaves half of the pixels opaque.
    pixels[pixel * 4 + 3] = pixels[pixel * 4 + 3] > (DITHER_PATTERN[(y % 4) * 4 + (x % 4)] + 0.5) * 16 ? 255 : 0
  }
  return pixels
}

async function drawSoftAnimations() {
  for (const [path, { frames = 16, delay = 80, firstDelay = delay, scale = SOFT_SCALE, at }] of Object.entries(
    softAnimations,
  )) {
    // Moments stop short of 1, since that frame would repeat the first. With 16 frames the last is
    // at 0.9375.
    const pictures = Array.from({ length: frames }, (_, index) => at(index / frames))
    const drawn = await Promise.all(
      pictures.map((picture) =>
        sharp(svg(picture))
          .resize(Math.round(picture.width * scale))
          .png()
          .toBuffer(),
      ),
    )
    mkdirSync(dirname('public' + path), { recursive: true })
    await sharp(drawn, { join: { animated: true } })
      .webp({
        quality: 60,
        alphaQuality: 60,
        effort: 6,
        loop: 0,
        delay: pictures.map((_, index) => (index ? delay : firstDelay)),
      })
      .toFile('public' + path)
  }
}

export async function drawAnimations() {
  await drawSoftAnimations()
  // GIFs keep the size of their pictures, so `scale` and `firstDelay` have no effect on the
  // motions in this list.
  for (const [path, { frames = 16, delay = 80, at }] of Object.entries(motions)) {
    const pictures = Array.from({ length: frames }, (_, index) => at(index / frames))
    const drawn = await Promise.all(pictures.map(frame))
    const file = 'public' + path
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, gif(drawn, pictures[0].width, pictures[0].height, { delay, maxBytes: 160_000 }))
  }
}
