/**
 * Parses, clamps and mixes colours as red, green and blue triples, and looks up colours on a
 * scale.
 */
export type Colour = [red: number, green: number, blue: number]

export const colour = (hex: string) => [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16)) as Colour
export const clamp = (value: number) => Math.min(1, Math.max(0, value))
export const blend = (a: Colour, b: Colour, t: number): Colour => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
]

/** Interpolates smoothly from 0 (at `from`) to 1 (at `to`). */
export function smoothStep(from: number, to: number, value: number): number {
  const t = clamp((value - from) / (to - from))
  return t * t * (3 - 2 * t)
}

export function colourOnScale(colours: Colour[], index: number): Colour {
  // The 1.001 keeps the upper neighbour in range: with 5 colours, index 1 gives 3.999, which
  // blends colours 3 and 4.
  const at = clamp(index) * (colours.length - 1.001)
  return blend(colours[Math.floor(at)], colours[Math.floor(at) + 1], at % 1)
}
