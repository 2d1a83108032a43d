import type { BurnTime } from 'contract/kvr/rites'

/** From how much of its time on a candle or incense is shown shorter. */
const STAGES = [0.02, 0.25, 0.5, 0.75, 1]

/**
 * How far something has burnt: 0 just lit, 5 at its end; nothing while it doesn't burn. Of several times the last counts.
 * The backend said that it burns when it was `read`: where the phone's clock says otherwise it is wrong.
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
