import type { BurnTime } from 'contract/kvr/rites'

/** Fractions of the burning time at which the next stage begins. */
const STAGES = [0.02, 0.25, 0.5, 0.75, 1]

/**
 * Returns the stage of a candle or incense: 0 new, 5 burnt down, `undefined` if it isn't burning. Only the last entry
 * of `times` counts. `read` is when `times` were loaded. If that is outside the burning time, the phone's clock must be
 * wrong, and the stage is 0.
 */
export function stageOf(times: BurnTime[] | null | undefined, now: number, read: number): number | undefined {
  const time = times?.at(-1)
  if (!time) return undefined
  const secondsIn = (at: number) => Math.floor(at / 1000) - time.kaishiTime
  const length = time.jieshuTime - time.kaishiTime
  if (secondsIn(read) < 0 || secondsIn(read) > length) return 0
  if (secondsIn(now) > length) return undefined
  return STAGES.filter((from) => secondsIn(now) >= from * (length || 1)).length
}
