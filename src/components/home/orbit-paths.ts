import { system } from '@/platform/system'

/** In rpx: the radius of the orbit, and the sizes of the planets on it and in its centre. */
const RADIUS = 320
const SIDE = 180
export const CENTRE_SIDE = 320
/** Duration of a full orbit. */
export const TURN_MS = 28_800
/** 30 steps a second to save energy. On iPhones, steps stutter. */
export const ORBIT_EASING = system.platform === 'iOS' ? 'linear' : `steps(${(30 * TURN_MS) / 1000})`
export const MOVE_EASING = 'cubic-bezier(0.25, 0.6, 0.25, 1)'

/** The circle is approximated by this many lines, with an error below a pixel. */
const ORBIT_STEPS = 72
const FADE_STEPS = 12
/** Half the width of a title, to keep titles inside the window. */
const TITLE_HALF = '40px'
const TITLE_BELOW = SIDE / 2 + 8

const keyframes = <Frame>(steps: number, frame: (progress: number) => Frame) =>
  Array.from({ length: steps + 1 }, (_, step) => frame(step / steps))
const rem = (length: number) => `${(length / 100).toFixed(4)}rem`
const shift = (x: number, y: number) => `translate(${rem(x)}, ${rem(y)})`
const point = (degrees: number, radius = RADIUS) => {
  const angle = (degrees * Math.PI) / 180
  return [radius * Math.cos(angle), radius * Math.sin(angle)] as const
}

/** Returns the CSS transform that places a planet on the orbit. 0° is on the right, 90° at the bottom. */
export const planetAt = (degrees: number, radius = RADIUS, side = SIDE) =>
  `${shift(...point(degrees, radius))} scale(${(side / CENTRE_SIDE).toFixed(4)})`
export function titleAt(degrees: number) {
  const [x, y] = point(degrees)
  return `translate(clamp(${TITLE_HALF} - 3.75rem, ${rem(x)}, 3.75rem - ${TITLE_HALF}), ${rem(y + TITLE_BELOW)})`
}
export const centreTitle = shift(0, CENTRE_SIDE / 2 + 8)

/** The movements of a planet and its title around the orbit. */
export const planetTurn = { transform: keyframes(ORBIT_STEPS, (progress) => planetAt(progress * 360)) }
export const titleTurn = { transform: keyframes(ORBIT_STEPS, (progress) => titleAt(progress * 360)) }

export function fromCentre(degrees: number) {
  const [x, y] = point(degrees)
  return { translate: [`${rem(-x / 2)} ${rem(-y / 2)}`, '0 0'], scale: [0.5, 1], opacity: [0, 1] }
}

/** Moves a planet out of the window on a curve, while it becomes smaller and fades. */
export const leaveWindow = (degrees: number) =>
  keyframes(FADE_STEPS, (progress) => ({
    transform: planetAt(degrees + 30 * progress, RADIUS + 450 * progress, SIDE * (1 - 0.55 * progress)),
    opacity: 1 - progress,
  }))
