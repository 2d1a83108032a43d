/** The minimum distance and speed of a swipe. */
const FLICK = { pixels: 15, pixelsPerMs: 0.3 }

/** Tracks a finger on vertical content. */
export function fingerTrail() {
  let trail: { x: number; y: number; at: number }[] = []
  let isDown = false
  const follow = ({ touches: [{ screenX: x, screenY: y }], timeStamp: at }: TouchEvent) => void trail.push({ x, y, at })
  return {
    /** Whether a finger is still on the screen. */
    isDown: () => isDown,
    begin(touch: TouchEvent) {
      isDown = true
      trail = []
      follow(touch)
    },
    follow,
    /** The direction of the swipe: 1 next, -1 previous, 0 none. */
    end({ timeStamp, touches }: TouchEvent): number {
      isDown = touches.length > 0
      const [first] = trail
      const [before, last] = trail.slice(-2)
      if (!last) return 0
      const [right, up] = [last.x - first.x, first.y - last.y]
      const speed = (before.y - last.y) / (timeStamp - before.at)
      const isFlick = Math.abs(up) > Math.max(FLICK.pixels, Math.abs(right)) && Math.abs(speed) > FLICK.pixelsPerMs
      return isFlick ? Math.sign(speed) : 0
    },
  }
}
