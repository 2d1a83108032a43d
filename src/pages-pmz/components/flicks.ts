/** A finger that has gone so far, and is so fast when it lets go, sends what it touched on. */
const FLICK = { pixels: 15, pixelsPerMs: 0.3 }

/** Follows a finger over something that goes up and down. */
export function fingerTrail() {
  let trail: { x: number; y: number; at: number }[] = []
  let isDown = false
  const follow = ({ touches: [{ screenX: x, screenY: y }], timeStamp: at }: TouchEvent) => void trail.push({ x, y, at })
  return {
    /** It still touches; or another one does. */
    isDown: () => isDown,
    begin(touch: TouchEvent) {
      isDown = true
      trail = []
      follow(touch)
    },
    follow,
    /** Where it sends things when it lets go: 1 to the next, -1 to the one before, 0 nowhere. */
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
