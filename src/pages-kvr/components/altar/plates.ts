import { cachedImage } from '@/common/image-cache'

/** The order in which plates are filled: the middle of the upper row, its right and left, then the lower row. */
const SIX = [1, 2, 0, 4, 5, 3]
const THREE = [1, 2, 0]
const MAX = 3

/** Distributes offerings to the plates. Those that don't fit aren't shown. */
export function deal<T>(offerings: T[], plates: 6 | 3): T[][] {
  const order = plates === 6 ? SIX : THREE
  const dealt: T[][] = order.map(() => [])
  offerings.slice(0, plates * MAX).forEach((offering, index) => dealt[order[index % plates]].push(offering))
  return dealt
}

export const picturesOf = (offerings?: { icon: string }[] | null) =>
  (offerings ?? []).map(({ icon }) => cachedImage(icon))
