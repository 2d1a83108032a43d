import type { BurnTime } from 'contract/kvr/rites'

/** Fractions of the burning time at which the next stage begins. */
const STAGE_STARTS = [0.02, 0.25, 0.5, 0.75, 1]

/** Returns how far a candle or incense has burnt, from 0 to 5, or `undefined` if it isn't lit. */
export function stageOf(times: BurnTime[] | null | undefined, now: number, loadedAt: number): number | undefined {
  const time = times?.at(-1)
  if (!time) return undefined
  const secondsSinceStart = (at: number) => Math.floor(at / 1000) - time.kaishiTime
  const duration = time.jieshuTime - time.kaishiTime
  // The times don't fit the phone's clock.
  if (secondsSinceStart(loadedAt) < 0 || secondsSinceStart(loadedAt) > duration) return 0
  if (secondsSinceStart(now) > duration) return undefined
  return STAGE_STARTS.filter((start) => secondsSinceStart(now) >= start * (duration || 1)).length
}
