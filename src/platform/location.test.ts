import { expect, test } from 'vitest'
import { toMapPosition } from './location'

test.each([
  // Known pairs of satellite and map positions, and a place that isn't shifted.
  ['Beijing', [39.908692, 116.397477], [39.910095, 116.403721]],
  ['Shanghai', [31.1774276, 121.5272106], [31.17530398364597, 121.531541859215]],
  ['Paris', [48.8584, 2.2945], [48.8584, 2.2945]],
])('%s', (_, [latitude, longitude], [north, east]) => {
  const shifted = toMapPosition({ latitude, longitude })
  expect(shifted.latitude).toBeCloseTo(north, 4)
  expect(shifted.longitude).toBeCloseTo(east, 4)
})
