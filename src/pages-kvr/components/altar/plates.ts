import { cachedImage } from '@/common/image-cache'

/** The order in which the plates are filled: the middle of the upper row, its right and left, then the lower row. */
const ORDER_OF_SIX = [1, 2, 0, 4, 5, 3]
const ORDER_OF_THREE = [1, 2, 0]
const MAX_PER_PLATE = 3

/** Offerings that don't fit on the plates are left out. */
export function distribute<T>(offerings: T[], plateCount: 6 | 3): T[][] {
  const order = plateCount === 6 ? ORDER_OF_SIX : ORDER_OF_THREE
  const plates: T[][] = order.map(() => [])
  offerings
    .slice(0, plateCount * MAX_PER_PLATE)
    .forEach((offering, index) => plates[order[index % plateCount]].push(offering))
  return plates
}

export const picturesOf = (offerings?: { icon: string }[] | null) =>
  (offerings ?? []).map(({ icon }) => cachedImage(icon))
