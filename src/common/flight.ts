interface Point {
  x: number
  y: number
}

const ease = (x: number) => (x < 0.5 ? 4 * x ** 3 : 1 - (2 - 2 * x) ** 3 / 2)

const onCurve = ([a, b, c, d]: Point[], t: number): Point => {
  const along = (key: keyof Point) =>
    (1 - t) ** 3 * a[key] + 3 * (1 - t) ** 2 * t * b[key] + 3 * (1 - t) * t ** 2 * c[key] + t ** 3 * d[key]
  return { x: along('x'), y: along('y') }
}

/** The home tab shows the mini-apps as planets. Returns the position of one that flies back to the centre. */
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

/**
 * Returns the path of a planet that flies back to the centre, as points in equal time steps. `eased` is the progress
 * from 0 to 1.
 */
export function flightPath(from: Point, width: number, height: number) {
  const steps = 132
  return Array.from({ length: steps + 1 }, (_, step) => {
    const eased = ease(step / steps)
    return { ...flightPoint(eased, from, width, height), eased }
  })
}
