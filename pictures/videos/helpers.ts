/*
 * Gives the films their shared tools: curves that turn a time into a number, and functions that
 * return SVG text. The icon cache is the shared state: picture draws an icon it has no image of as
 * a vector and queues it, and renderPendingIcons turns the queue into images, so a caller has to
 * await it between frames for later frames to gain from it. The path functions form a chain:
 * smoothCurve adds points, drawStrokes cuts them off by time and pathThrough writes them out.
 */
import sharp from 'sharp'
import { random, land, repeat } from '../scenes/landscape'
import { moods, type MoodName } from '../scenes/moods'
import { drawing, icon, svg, text } from '../shapes'

/**
 * Frames go to the encoder as raw pixels of this size. Both numbers have to stay even, because
 * yuv420p stores colour for blocks of 2 by 2 pixels.
 */
export const [WIDTH, HEIGHT] = [540, 960]

export interface Video {
  seconds: number
  /** Time of the cover frame, in seconds. Defaults to 1. */
  cover?: number
  /** Name of a tune in pictures/tunes.ts. */
  tune: string
  /**
   * SVG that is rendered once per film and lies under each frame, so nothing in it can move.
   */
  background: string
  /** Returns the moving parts at a time, in seconds. */
  play: (time: number) => string
}

/**
 * Swings between -1 and 1. One full swing takes 2π / pace seconds, about 1.26 for a pace of 5, and
 * `from` shifts it so that neighbours don't move in step.
 */
export const sway = (time: number, pace: number, from = 0) => Math.sin(time * pace + from)

/** Goes smoothly from 0 to 1 between two times. */
export function progress(time: number, from: number, to: number): number {
  // `from` has to be smaller than `to`, since equal times would divide by zero.
  const t = Math.min(1, Math.max(0, (time - from) / (to - from)))
  // The slope is 0 at both ends, so movements start and stop gently. A quarter of the way gives
  // 0.0625 * 2.5, about 0.16.
  return t * t * (3 - 2 * t)
}
/** Goes from 0 to 1 after a time, like a spring that overshoots. */
export const spring = (time: number, from: number) =>
  time <= from ? 0 : 1 - Math.exp(-6 * (time - from)) * Math.cos(12 * (time - from))
/**
 * `part` isn't clamped, so a spring that overshoots 1 also carries the value past `to`.
 */
export const mix = (from: number, to: number, part: number) => from + (to - from) * part

/** Places a drawing that is centred on the origin. */
export const placeDrawing = (content: string, x: number, y: number, scale = 1, turn = 0) =>
  scale < 0.01
    ? ''
    : `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${turn.toFixed(1)}) scale(${scale.toFixed(3)})">${content}</g>`

const renderedIcons = new Map<string, string>()
/**
 * Keyed like the finished images, so an icon that a frame shows several times is queued once for
 * each resolution.
 */
const pendingIcons = new Map<string, () => Promise<void>>()
/** Renders the icons of the last frame to images, which later frames use. */
export async function renderPendingIcons() {
  await Promise.all([...pendingIcons.values()].map((draw) => draw()))
  pendingIcons.clear()
}
function picture(name: string, size: number): string {
  // Two fixed resolutions keep the cache small: an icon that pulses between 144 and 156 uses the
  // same image of 200 pixels throughout.
  const resolution = size > 160 ? 560 : 200
  const key = `${name} ${resolution}`
  const half = -size / 2
  const ready = renderedIcons.get(key)
  if (ready) return `<image x="${half}" y="${half}" width="${size}" height="${size}" href="${ready}"/>`
  pendingIcons.set(key, async () => {
    const bytes = await sharp(svg(drawing(resolution, resolution, icon(name, resolution))))
      .png({ compressionLevel: 1 })
      .toBuffer()
    renderedIcons.set(key, `data:image/png;base64,${bytes.toString('base64')}`)
  })
  // Frames are built without waiting, so the first use returns the vector itself, at the same
  // place and size as the later image.
  return icon(name, size, '', half, half)
}

/**
 * Sizes below 1 draw nothing and queue nothing, which suits icons that grow from 0 with spring.
 */
export const iconAt = (name: string, x: number, y: number, size: number, turn = 0) =>
  size < 1 ? '' : placeDrawing(picture(name, size), x, y, 1, turn)
export const mirroredIcon = (name: string, x: number, y: number, size: number) =>
  `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(-1 1)">${picture(name, size)}</g>`
export const withOpacity = (content: string, opacity: number) =>
  opacity <= 0 ? '' : opacity >= 1 ? content : `<g opacity="${opacity.toFixed(2)}">${content}</g>`

export const falling = (time: number, count: number, draw: (x: number, y: number, index: number) => string) =>
  repeat(count, (index) => {
    const pace = 60 + random(index) * 70
    // Positions run from -70 to 1030 and then start again, so a drawing up to 140 pixels high
    // jumps back out of sight. With random values of 0.5 the pace is 95, and at 6 seconds (570 +
    // 550) % 1100 - 70 gives -50.
    const y = ((time * pace + random(index * 3) * 1100) % 1100) - 70
    return draw(random(index * 7) * WIDTH + sway(time, 1.2, index) * 26, y, index)
  })

/** Visible width on tall phones, which crop the sides. */
const VISIBLE_WIDTH = 0.75 * WIDTH
/** Draws centred text with an outline. Long texts are smaller. */
export function caption(content: string, y: number, maxSize: number, fill = '#3d3a52', edge = '#fffdf6') {
  // Counts each character as one size wide plus a sixteenth of spacing. Ten characters in 405
  // pixels give 405 / 10 / 1.0625, about 38.
  const size = Math.min(maxSize, VISIBLE_WIDTH / content.length / (1 + 1 / 16))
  return text(
    content,
    WIDTH / 2,
    y,
    size,
    fill,
    `text-anchor="middle" font-weight="700" letter-spacing="${size / 16}" stroke="${edge}" stroke-width="${size / 5}" stroke-linejoin="round" paint-order="stroke"`,
  )
}

/** Draws subtitles. Each is shown until the next one begins; an empty string hides them. */
export function subtitles(
  time: number,
  lines: [from: number, content: string][],
  { y = 210, size = 46, fill, edge }: { y?: number; size?: number; fill?: string; edge?: string } = {},
): string {
  // Needs the lines sorted by their start, as the last one that has begun wins.
  const now = lines.findLastIndex(([from]) => time >= from)
  if (now < 0 || !lines[now][1]) return ''
  const next = lines[now + 1]
  // Fades in for 0.3 seconds and out during the last 0.2 before the next line; the last line
  // stays. If the next begins at 2, opacity at 1.9 is 0.5 and the text sits 4 pixels lower.
  const opacity = Math.min(
    progress(time, lines[now][0], lines[now][0] + 0.3),
    next ? 1 - progress(time, next[0] - 0.2, next[0]) : 1,
  )
  return withOpacity(caption(lines[now][1], y + (1 - opacity) * 8, size, fill, edge), opacity)
}

/** Plays scenes one after the other. Each gets its own time, starting with 0. */
export function scenes(...all: [seconds: number, draw: (time: number) => string][]) {
  const starts = all.map((_, index) => all.slice(0, index).reduce((sum, [seconds]) => sum + seconds, 0))
  return (time: number) =>
    all
      .map(([seconds, draw], index) => {
        const sceneTime = time - starts[index]
        const last = index === all.length - 1
        // A scene lives 0.2 seconds past its end to fade out, while the last one has no end.
        if (sceneTime < 0 || (sceneTime >= seconds + 0.2 && !last)) return ''
        const fadeOut = last ? 0 : progress(sceneTime, seconds, seconds + 0.2)
        // The first scene is there at once. Later ones wait 0.15 seconds before they fade in, so
        // the old scene is nearly gone by then.
        return withOpacity(draw(sceneTime), Math.min(index ? progress(sceneTime, 0.15, 0.45) : 1, 1 - fadeOut))
      })
      .join('')
}

const gradient = (id: string, from: string, to: string) =>
  `<defs><linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`

export const gradientBackground = (from: string, to: string) =>
  `${gradient('plain', from, to)}<rect width="${WIDTH}" height="${HEIGHT}" fill="url(#plain)"/>`

const cloud = (x: number, y: number, size: number) =>
  placeDrawing(
    '<path d="M-64 20a22 22 0 0 1 18-36a40 40 0 0 1 72-6a30 30 0 0 1 40 42Z" fill="#fff" opacity=".75"/>',
    x,
    y,
    size,
  )

/** Draws a meadow as background. Characters stand at about y 720. */
export const meadow = (above = '#a9dcf2', below = '#fdf6e0', far = '#b9dfa9', near = '#7fbf74') =>
  `${gradientBackground(above, below)}${gradient('far', far, near)}${gradient('near', near, '#5da263')}<circle cx="440" cy="120" r="90" fill="#fff8d8" opacity=".6"/><circle cx="440" cy="120" r="52" fill="#ffe58a"/>${cloud(120, 110, 1)}${cloud(330, 300, 0.7)}${cloud(60, 380, 0.5)}<path d="M0 600C120 520 260 640 400 570S540 560 540 560V960H0Z" fill="url(#far)"/><path d="M0 690C160 620 330 700 540 640V960H0Z" fill="url(#near)"/>${repeat(34, (blade) => `<path d="M${random(blade * 3) * WIDTH} ${730 + random(blade * 7) * 220}q4-14 0-22m0 22q-8-8-10-18" fill="none" stroke="#4b9158" stroke-width="3" stroke-linecap="round" opacity=".5"/>`)}`

export const room = (wall = '#fdeed7', floor = '#e2bb8d') =>
  `<rect width="${WIDTH}" height="${HEIGHT}" fill="${wall}"/>${repeat(9, (stripe) => `<path d="M${stripe * 68} 0V700" stroke="#fff" stroke-width="22" opacity=".28"/>`)}<rect y="700" width="${WIDTH}" height="260" fill="${floor}"/><path d="M0 700H540" stroke="#fff" stroke-width="14" opacity=".8"/>`

export const night = (above = '#16225a', below = '#5a6bb5') =>
  `${gradientBackground(above, below)}${repeat(80, (star) => `<circle cx="${random(star) * WIDTH}" cy="${random(star * 3) * 620}" r="${0.8 + random(star * 5) * 1.8}" fill="#fff" opacity="${0.3 + random(star * 7) * 0.6}"/>`)}`

/**
 * The 750 by 500 drawing is enlarged 1.44 times and shifted left, so the picture shows its x from
 * about 229 to 604. The plain sky colour fills the space above y 240.
 */
export const landscape = (mood: MoodName, seed: number, things: string) =>
  `<rect width="${WIDTH}" height="${HEIGHT}" fill="${moods[mood].sky[0]}"/><svg x="-330" y="240" width="1080" height="720" overflow="visible" viewBox="0 0 750 500">${land(mood, seed, things)}</svg>`

export type Point = [x: number, y: number]
/** Returns points of a smooth curve through the given points. */
export function smoothCurve(points: Point[]): Point[] {
  const around = (index: number) => points[Math.min(points.length - 1, Math.max(0, index))]
  return points.slice(1).flatMap((_, index) => {
    const [a, b, c, d] = [around(index - 1), around(index), around(index + 1), around(index + 2)]
    return Array.from({ length: 12 }, (_, step): Point => {
      // Each section yields its end but not its start, so the first given point is missing from
      // the result and drawStrokes puts it back.
      const t = (step + 1) / 12
      const along = (axis: 0 | 1) =>
        0.5 *
        (2 * b[axis] +
          (c[axis] - a[axis]) * t +
          (2 * a[axis] - 5 * b[axis] + 4 * c[axis] - d[axis]) * t * t +
          (3 * b[axis] - a[axis] - 3 * c[axis] + d[axis]) * t ** 3)
      return [along(0), along(1)]
    })
  })
}
export const pathThrough = (points: Point[]) => points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')

/** Draws strokes one by one, with a pencil at the tip. */
export function drawStrokes(time: number, strokes: { from: number; to: number; points: Point[]; colour?: string }[]) {
  let pencil = ''
  const paths = strokes.map(({ from, to, points, colour = '#4a4458' }) => {
    const line = smoothCurve(points)
    const part = Math.min(1, (time - from) / (to - from))
    if (part <= 0) return ''
    // Rounding up shows at least one curve point once a stroke has begun: 24 points at part 0.3
    // give 8, plus the first point.
    const visiblePoints = [points[0], ...line.slice(0, Math.ceil(line.length * part))]
    const [x, y] = visiblePoints[visiblePoints.length - 1]
    if (part < 1) pencil = iconAt('pencil', x + 40, y - 40, 110, 90)
    return `<path d="M${pathThrough(visiblePoints)}" fill="none" stroke="${colour}" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>`
  })
  return paths.join('') + pencil
}
/** Returns points of a closed ellipse or an arc. */
export const ellipsePoints = (
  x: number,
  y: number,
  radiusX: number,
  radiusY = radiusX,
  from = -90,
  sweep = 360,
): Point[] =>
  Array.from({ length: 33 }, (_, step) => {
    // The 33 points make 32 steps, so a full sweep ends where it began and closes the line.
    const angle = ((from + (sweep * step) / 32) * Math.PI) / 180
    return [x + Math.cos(angle) * radiusX, y + Math.sin(angle) * radiusY]
  })
