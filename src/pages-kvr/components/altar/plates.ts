import { keptImage } from '@/common/image-cache'

/** Offerings go round: the middle of the upper row first, then its right and left, then the lower row likewise. */
const SIX = [1, 2, 0, 4, 5, 3]
const THREE = [1, 2, 0]
const MOST = 3

/** What lies on each plate, by its place in the rows. What no plate has room for isn't shown. */
export function deal<T>(offerings: T[], plates: 6 | 3): T[][] {
  const order = plates === 6 ? SIX : THREE
  const dealt: T[][] = order.map(() => [])
  offerings.slice(0, plates * MOST).forEach((offering, place) => dealt[order[place % plates]].push(offering))
  return dealt
}

export const picturesOf = (offerings?: { icon: string }[] | null) =>
  (offerings ?? []).map(({ icon }) => keptImage(icon))
