/*
 * Checks the planet's flight on a 390 by 844 screen, both at chosen points and for jumps along the
 * path.
 */
import { expect, test } from 'vitest'
import { flightPath, flightPoint } from './flight'

test('a planet flies smoothly from its button over the left side to the centre', () => {
  const button = { x: 339, y: 63 }
  const at = (progress: number) => {
    const { x, y } = flightPoint(progress, button, 390, 844)
    return [Math.round(x), Math.round(y)]
  }
  // 0.42 and 0.62 are where the curves join; there x is 0.13 × 390 ≈ 51 and 195 − 85.8 ≈ 109.
  expect([0, 0.42, 0.62, 1].map(at)).toEqual([
    [339, 63],
    [51, 215],
    [109, 422],
    [195, 422],
  ])
  const path = flightPath(button, 390, 844)
  const steps = path.slice(1).map(({ x, y }, index) => Math.hypot(x - path[index].x, y - path[index].y))
  expect(Math.max(...steps)).toBeLessThan(40)
})
