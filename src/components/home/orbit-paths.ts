import { system } from '@/platform/system'

/** All lengths in rpx, from the middle of the orbit. */
const RADIUS = 320
const SIDE = 180
export const CENTRE_SIDE = 320
/** A full turn, in ms. */
export const TURN = 28_800
/**
 * Thirty times a second: a planet moves by a pixel then, and the phone has half the work. iPhones play only what is even
 * beside the page's own work.
 */
export const PACE = system.platform === 'iOS' ? 'linear' : `steps(${(30 * TURN) / 1000})`
/** Fast at first, slow at the end. */
export const EASE = 'cubic-bezier(0.25, 0.6, 0.25, 1)'

/** Between so many places the planets move straight: a sixth of a pixel beside the circle. */
const STEPS = 72
const OUTWARD = 12
/** Half of the longest title with its glow. It keeps its size on every phone, and stands whole in the window. */
const TITLE_HALF = '46px'
const TITLE_BELOW = SIDE / 2 + 8

const along = <Frame>(steps: number, frame: (part: number) => Frame) =>
  Array.from({ length: steps + 1 }, (_, step) => frame(step / steps))
const rem = (length: number) => `${(length / 100).toFixed(4)}rem`
const shift = (x: number, y: number) => `translate(${rem(x)}, ${rem(y)})`
const point = (degrees: number, radius = RADIUS) => {
  const angle = (degrees * Math.PI) / 180
  return [radius * Math.cos(angle), radius * Math.sin(angle)] as const
}

/** A planet's transform on the orbit; 0° lies right of the middle, 90° below it. Its box has the size of the middle one. */
export const ballAt = (degrees: number, radius = RADIUS, side = SIDE) =>
  `${shift(...point(degrees, radius))} scale(${(side / CENTRE_SIDE).toFixed(4)})`
export function titleAt(degrees: number) {
  const [x, y] = point(degrees)
  return `translate(clamp(${TITLE_HALF} - 3.75rem, ${rem(x)}, 3.75rem - ${TITLE_HALF}), ${rem(y + TITLE_BELOW)})`
}
export const centreTitle = shift(0, CENTRE_SIDE / 2 + 8)

/** As one list the browser reads them many times faster than as frames. */
export const ballTurn = { transform: along(STEPS, (part) => ballAt(part * 360)) }
export const titleTurn = { transform: along(STEPS, (part) => titleAt(part * 360)) }

/** To its place on the orbit, without a look at where that is on the screen. */
export function outOfMiddle(degrees: number) {
  const [x, y] = point(degrees)
  return { translate: [`${rem(-x / 2)} ${rem(-y / 2)}`, '0 0'], scale: [0.5, 1], opacity: [0, 1] }
}

/** Out of the window in a widening arc, smaller and fainter. */
export const swingOut = (degrees: number) =>
  along(OUTWARD, (part) => ({
    transform: ballAt(degrees + 30 * part, RADIUS + 450 * part, SIDE * (1 - 0.55 * part)),
    opacity: 1 - part,
  }))
