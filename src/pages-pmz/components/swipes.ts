/**
 * Records the points of a touch from `begin` through `follow`, then judges them in `end`: the
 * movement must be mainly vertical and still fast when the finger lifts.
 */
const MIN_SWIPE = { pixels: 15, pixelsPerMs: 0.3 }

/** Detects vertical swipes. */
export function swipeTracker() {
  let points: { x: number; y: number; time: number }[] = []
  let isDown = false
  const follow = ({ touches: [{ screenX: x, screenY: y }], timeStamp: time }: TouchEvent) =>
    void points.push({ x, y, time })
  return {
    isDown: () => isDown,
    begin(touch: TouchEvent) {
      isDown = true
      points = []
      follow(touch)
    },
    follow,
    /** Returns 1 for a swipe to the next video, -1 to the previous one, 0 for none. */
    end({ timeStamp, touches }: TouchEvent): number {
      isDown = touches.length > 0
      const [first] = points
      const [previous, last] = points.slice(-2)
      if (!last) return 0
      const [deltaX, deltaY] = [last.x - first.x, first.y - last.y]
      // Upward movement is positive. If the finger moved 12 px up since the second to last point
      // and lifts 20 ms after it, the speed is 0.6, and a long enough swipe returns 1.
      const speed = (previous.y - last.y) / (timeStamp - previous.time)
      const isSwipe =
        Math.abs(deltaY) > Math.max(MIN_SWIPE.pixels, Math.abs(deltaX)) && Math.abs(speed) > MIN_SWIPE.pixelsPerMs
      return isSwipe ? Math.sign(speed) : 0
    },
  }
}
