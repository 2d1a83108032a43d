export interface Point {
  x: number
  y: number
}

/** Slow, fast, slow. */
export const smooth = (x: number) => (x < 0.5 ? 4 * x ** 3 : 1 - (2 - 2 * x) ** 3 / 2)

const onCurve = ([a, b, c, d]: Point[], t: number): Point => {
  const along = (key: keyof Point) =>
    (1 - t) ** 3 * a[key] + 3 * (1 - t) ** 2 * t * b[key] + 3 * (1 - t) * t ** 2 * c[key] + t ** 3 * d[key]
  return { x: along('x'), y: along('y') }
}

/** The way of a planet going home: over the top, down the left side, and one turn inward to the middle. */
export function flightPoint(progress: number, from: Point, width: number, height: number): Point {
  const at = (x: number, y: number): Point => ({ x: x * width, y: y * height })
  const radius = Math.min(width, height) * 0.22
  const corner = at(0.13, 0.255)
  const spiral: Point = { x: width / 2 - radius, y: height / 2 }
  if (progress < 0.42) {
    return onCurve([from, { x: 0.98 * width, y: from.y + 0.09 * height }, at(0.85, 0.255), corner], progress / 0.42)
  }
  if (progress < 0.62) return onCurve([corner, at(0.115, 0.34), at(0.19, 0.46), spiral], (progress - 0.42) / 0.2)
  const turn = (progress - 0.62) / 0.38
  const angle = Math.PI * (1 - 2 * turn)
  return { x: width / 2 + radius * (1 - turn) * Math.cos(angle), y: height / 2 + radius * (1 - turn) * Math.sin(angle) }
}

/** An easing from the control points of a cubic Bézier curve between (0, 0) and (1, 1). */
export function cubicBezier(x1: number, y1: number, x2: number, y2: number) {
  const along = (p1: number, p2: number, t: number) => 3 * (1 - t) ** 2 * t * p1 + 3 * (1 - t) * t ** 2 * p2 + t ** 3
  return (progress: number) => {
    let [low, high] = [0, 1]
    for (let step = 0; step < 32; step++) {
      const t = (low + high) / 2
      if (along(x1, x2, t) < progress) low = t
      else high = t
    }
    return along(y1, y2, (low + high) / 2)
  }
}
