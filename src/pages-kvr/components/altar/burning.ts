import type { BurnTime } from 'contract/kvr/rites'

/** From how much of its time on a candle or incense is shown shorter. */
const STAGES = [0.02, 0.25, 0.5, 0.75, 1]

/** How far something has burnt: 0 just lit, 5 at its end; nothing while it doesn't burn. Of several times the last counts. */
export function stageOf(times: BurnTime[] | null | undefined, now: number): number | undefined {
  const time = times?.at(-1)
  const second = Math.floor(now / 1000)
  if (!time || second < time.kaishiTime || second > time.jieshuTime) return undefined
  const share = (second - time.kaishiTime) / (time.jieshuTime - time.kaishiTime || 1)
  return STAGES.filter((from) => share >= from).length
}
