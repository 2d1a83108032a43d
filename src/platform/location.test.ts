/*
 * Checks the map shift against known coordinates, and how long `getPosition` takes on a simulated
 * phone with fake timers.
 */
import { expect, test, vi } from 'vitest'
import { getPosition, toMapPosition } from './location'

test.each([
  // Known pairs of satellite and map positions, and a place that isn't shifted.
  ['Beijing', [39.908692, 116.397477], [39.910095, 116.403721]],
  ['Shanghai', [31.1774276, 121.5272106], [31.17530398364597, 121.531541859215]],
  ['Paris', [48.8584, 2.2945], [48.8584, 2.2945]],
])('%s', (_, [latitude, longitude], [north, east]) => {
  const shifted = toMapPosition({ latitude, longitude })
  // Four digits allow a difference below 0.00005 degrees, which is under 6 metres in latitude.
  expect(shifted.latitude).toBeCloseTo(north, 4)
  expect(shifted.longitude).toBeCloseTo(east, 4)
})

test('the position may take 8 seconds after the user has answered the question', async () => {
  vi.useFakeTimers()
  /** Simulates a phone whose user answers after `answerMs`, and which then needs `searchMs`. */
  async function secondsUntilResult(answerMs: number, searchMs: number) {
    const getCurrentPosition: Geolocation['getCurrentPosition'] = (
      onPosition,
      onError,
      { timeout = Infinity } = {},
    ) => {
      const coords = { latitude: 48.8584, longitude: 2.2945 }
      const end = () => (searchMs <= timeout ? onPosition({ coords } as GeolocationPosition) : onError?.(undefined!))
      // The search time starts at the answer and ends at the timeout, so 12 s + min(60 s, 8 s)
      // gives 20 s. Without an answer neither callback runs, and only the 30 s limit in
      // `getPosition` ends the wait.
      if (answerMs < Infinity) setTimeout(end, answerMs + Math.min(searchMs, timeout))
    }
    vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
    const start = Date.now()
    // The time is taken when the promise settles, because running all timers also runs the 30 s
    // one left over after an earlier result.
    const position = getPosition().then((position) => [Boolean(position), (Date.now() - start) / 1000])
    await vi.runAllTimersAsync()
    return position
  }
  expect(await secondsUntilResult(12_000, 5000)).toEqual([true, 17])
  expect(await secondsUntilResult(12_000, 60_000)).toEqual([false, 20])
  expect(await secondsUntilResult(Infinity, 0)).toEqual([false, 30])
  vi.unstubAllGlobals()
  vi.useRealTimers()
})
