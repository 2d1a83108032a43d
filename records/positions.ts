export interface Position {
  latitude: number
  longitude: number
}

/**
 * Whether a position is only the centre of a region. These have at most two decimals, which exact positions never do.
 */
export const isRough = ({ latitude, longitude }: { latitude: unknown; longitude: unknown }) =>
  [latitude, longitude].every((degrees) => roundToCentre(Number(degrees)) === Number(degrees))

/** Rounds degrees, so that `isRough` recognises the position. */
export const roundToCentre = (degrees: number) => Math.round(degrees * 100) / 100

const EARTH = 6371
export function distanceInKm(from: Position, to: Position): number {
  const [lat1, lat2, lng1, lng2] = [from.latitude, to.latitude, from.longitude, to.longitude].map(
    (degrees) => (degrees * Math.PI) / 180,
  )
  const half = (angle: number) => Math.sin(angle / 2) ** 2
  return 2 * EARTH * Math.asin(Math.sqrt(half(lat1 - lat2) + Math.cos(lat1) * Math.cos(lat2) * half(lng1 - lng2)))
}
